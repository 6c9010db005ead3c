#pragma once
#include "base/Random.h"
#include "playfield/animals/presentation/AddOnSystems.h"
#include "playfield/presentation/intro/UnfoldSystems.h"
#include "playfield/views/power-ups/PowerUpViews.h"

// The windmill drops into the stack in the intro. Drawn, it flies to the tray and whirls off; then the cards that it
// has played are blown off the board. From the draw until the last of them has gone the world has
// PowerUpAnimationProcess.

namespace Features::Playfield::PowerUps::Windmill::Visual {

class PowerUpWindmillInitializeViewSystem : public SetViewSystem<Views::PowerUps::WindmillAnimatedCardView> {
 public:
  explicit PowerUpWindmillInitializeViewSystem(BoosterViewNeeds needs);

 private:
  void SetView(PlayFieldEntity& card) override;
};

class PowerUpWindmillAddCardInStackViewSystem : public Unfold::UnfoldStepSystem {
 public:
  explicit PowerUpWindmillAddCardInStackViewSystem(BoosterViewNeeds needs)
      : UnfoldStepSystem(needs.PlayField, {Data::PlayFieldUnfoldState::Windmill}), _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Perform(CancellationToken token) override;
  Task<> DropIntoStack(PlayFieldEntity& card);

  BoosterViewNeeds _use;
  Ref<LevelSound> _sound;
};

class MoveWindmillFromStackToTrayViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit MoveWindmillFromStackToTrayViewSystem(BoosterViewNeeds needs);
  void Execute() override;

 private:
  Task<> OnInitialize(CancellationToken token) override;

  BoosterViewNeeds _use;
  PlayFieldGroup _drawn;
  Ref<LevelSound> _sound;
};

/// On the tray the animated view takes the card's place.
class PowerUpWindmillPlayCardViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  PowerUpWindmillPlayCardViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  PlayFieldGroup _landed;
};

/// The wind rises when the timer of the spent windmill has run out.
class RequestToSetupPlayedByWindmillSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit RequestToSetupPlayedByWindmillSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& card) override {
    return card.isHiddenCard() && !card.isVisibleCardView() && !card.hasTimer();
  }
  void Execute(EntitySpan<PlayFieldEntity>) override { _playField->isRequestToSetupPlayedByWindmillAnimation(true); }
  Ref<PlayFieldContext> _playField;
};

/// One card takes off in each tick.
class PowerUpWindmillPlayedCardsViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  PowerUpWindmillPlayedCardsViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas,
                                       Ref<IRandom> random);
  void Execute() override;

 private:
  Task<> FlyOff(EntityRef<PlayFieldEntity> card);

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  Ref<IRandom> _random;
  PlayFieldGroup _inSight, _waiting;
};

class PowerUpWindmillRemoveCodeBreaker : public EcsSystemController, public IExecuteSystem {
 public:
  explicit PowerUpWindmillRemoveCodeBreaker(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _removed;
};

/// A rope fades when the windmill has taken both of its cards.
class PowerUpWindmillHideRopesAndPinsSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit PowerUpWindmillHideRopesAndPinsSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& card) override { return card.isPlayedByWindmillCard(); }
  void Execute(EntitySpan<PlayFieldEntity>) override;
  Ref<PlayFieldContext> _playField;
};

}  // namespace Features::Playfield::PowerUps::Windmill::Visual
