#pragma once
#include "playfield/animals/presentation/AddOnSystems.h"
#include "playfield/views/power-ups/PowerUpViews.h"

// The sliced cards fly to the middle one after the other, and are cut there. The last cut ends the intro's step.

namespace Features::Playfield::PowerUps::SliceCards::Visual {

class PowerUpSliceCardInitializeViewSystem : public SetViewSystem<Views::PowerUps::SlicedCardView> {
 public:
  explicit PowerUpSliceCardInitializeViewSystem(BoosterViewNeeds needs);

 private:
  void SetView(PlayFieldEntity& card) override;
};

class PowerUpSliceCardViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit PowerUpSliceCardViewSystem(BoosterViewNeeds needs);
  void Execute() override;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> AnimateSliceCards(EntityRef<PlayFieldEntity> card);
  Task<> Fly(EntityRef<PlayFieldEntity> card);
  Task<> PlaySliceAnimation(EntityRef<PlayFieldEntity> card);

  BoosterViewNeeds _use;
  PlayFieldGroup _waiting;
  std::vector<Ref<LevelSound>> _sounds;  // one for each cut
  size_t _removeCardBoosterIndex = 0;
  bool _isAnimationProcess = false;  // a card is in flight
};

class FinishSliceCardAnimation : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit FinishSliceCardAnimation(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity&) override;
  void Execute(EntitySpan<PlayFieldEntity>) override;

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _uncut;
};

}  // namespace Features::Playfield::PowerUps::SliceCards::Visual
