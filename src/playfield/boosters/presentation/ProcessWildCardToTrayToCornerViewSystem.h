#pragma once
#include "playfield/boosters/presentation/BoosterViews.h"

namespace Features::Playfield::Cards::WildCard::View {

/// A wild card that the tray can't take bounces off it into the corner. Several fly one after the other.
class ProcessWildCardToTrayToCornerViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  ProcessWildCardToTrayToCornerViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
  void Execute() override;

 private:
  Task<> PlayQueue();
  Task<> Fly(EntityRef<PlayFieldEntity> card);
  void StartTimelines(PlayFieldEntity& card, const CancellationToken& token);
  void Shine(PlayFieldEntity* wild);

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  PlayFieldGroup _queue, _onTray, _inHolder;
  bool _isAnimationPlay = false;
};

}  // namespace Features::Playfield::Cards::WildCard::View
