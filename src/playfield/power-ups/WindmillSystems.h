#pragma once
#include "base/Random.h"
#include "playfield/power-ups/PlayAway.h"

// The windmill is a card in the stack. When it is drawn the tray card comes back, and all cards that lie open then are
// played away, one in each tick. One undo takes all of it back.

namespace Features::Playfield::PowerUps::Windmill {

/// Early places in the stack are more likely.
class PowerUpWindmillAddCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  PowerUpWindmillAddCardSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random);
  void Execute() override;

 private:
  int GetRandomStackPosition();

  Ref<PlayFieldContext> _playField;
  Ref<IRandom> _random;
  PlayFieldGroup _windmills, _stack;
};

class PowerUpWindmillPlayCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit PowerUpWindmillPlayCardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  void ChangeTrayCard(PlayFieldEntity& windmill);

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _drawn, _underTray;
};

/// Code breakers go only together with a card.
class PowerUpMarkCardsAsPlayedByWindmill : public EcsSystemController, public IExecuteSystem {
 public:
  explicit PowerUpMarkCardsAsPlayedByWindmill(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _open, _codeBreakers;
};

class RequestAutoplayForPlayCardByWindmillSystem : public RequestAutoplayForMarkedCardsSystem {
 public:
  explicit RequestAutoplayForPlayCardByWindmillSystem(Ref<PlayFieldContext> playField)
      : RequestAutoplayForMarkedCardsSystem(playField, PlayFieldMatcher::PlayedByWindmillCard) {}
};

class PowerUpWindmillPlayOpenCardsSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit PowerUpWindmillPlayOpenCardsSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _requested;
};

class CleanUpRequestToPlayCardsByWindmillSystem : public EcsSystemController, public ICleanupSystem {
 public:
  explicit CleanUpRequestToPlayCardsByWindmillSystem(Ref<PlayFieldContext> playField)
      : _playField(std::move(playField)) {}
  void Cleanup() override { _playField->isRequestToPlayCardsByWindmill(false); }

 private:
  Ref<PlayFieldContext> _playField;
};

}  // namespace Features::Playfield::PowerUps::Windmill
