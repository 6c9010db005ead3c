#pragma once
#include "common/player/repositories/IRepository.h"
#include "ecs/PlayField.h"
#include "framework/systems/ReactiveEcsSystemController.h"

namespace Features::Playfield {
namespace Views {
class PlayfieldCanvas;
}
using Common::Ecs::EntitySpan;
using Common::Ecs::IInitializeSystem;
using Common::Ecs::ITearDownSystem;
using Common::Ecs::Systems::Infrastructure::ReactiveEcsSystemController;

namespace Views {
/// When the stack is empty the player may buy more cards or end the level. Who would lose something with it is asked
/// first.
class ProposeFinishLevelViewSystem : public ReactiveEcsSystemController<PlayFieldEntity>,
                                     public IInitializeSystem,
                                     public ITearDownSystem {
 public:
  ProposeFinishLevelViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
  void Initialize() override;
  void TearDown() override { _quit.Dispose(); }

 protected:
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

 private:
  void OnLevelQuit();
  void RequestGameFinish();
  void HidePlayableUIElements();
  void ShowPlayableUIElements();

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  PlayFieldGroup _undoSteps;
  Subscription _quit;
};
}  // namespace Views

namespace Stars::Views {
class StarViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  StarViewSystem(Ref<PlayFieldContext> playField, Ref<Playfield::Views::PlayfieldCanvas> canvas);

 protected:
  bool Filter(PlayFieldEntity& entity) override { return entity.hasStarPointsVisual(); }
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Playfield::Views::PlayfieldCanvas> _canvas;
};
}  // namespace Stars::Views

}  // namespace Features::Playfield
