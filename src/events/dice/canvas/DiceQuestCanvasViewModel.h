#pragma once
#include "events/dice/canvas/DiceQuestCanvasView.h"
#include "events/dice/service/DiceQuestPrizes.h"

namespace Features::DiceQuest {

/// Keeps the panels of the open board in step with the record.
class DiceQuestCanvasViewModel : public Object {
 public:
  DiceQuestCanvasViewModel(Ref<DiceQuestDataProviderService> data, Ref<DiceQuestPrizes> prizes)
      : _data(std::move(data)), _prizes(std::move(prizes)) {}

  /// The canvas is the one until what this returns is disposed.
  Ref<IDisposable> SetView(DiceQuestCanvasView& canvas);
  DiceQuestCanvasView& Canvas() const { return *_canvas; }
  Engine::Link<Engine::Node> CanvasTransform() const { return _canvas->OwnerLink(); }

  void ProcessNewLap();
  void ProcessNewTask();
  void UpdateJackpotPanel(bool shouldUpdateJPKeys);
  /// The place of the key that was found last.
  int LatestKey() const { return std::max(_data->UserProgress().JpKeysBalance - 1, 0); }

 private:
  Ref<DiceQuestDataProviderService> _data;
  Ref<DiceQuestPrizes> _prizes;
  Engine::Link<DiceQuestCanvasView> _canvas;
};

}  // namespace Features::DiceQuest
