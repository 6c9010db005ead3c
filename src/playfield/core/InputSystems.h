#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// These systems stand between the player's touches and the rules. A touch sets a flag, Tap on a card or
// RequiredNextStackCard; while the player may not act it is cleared at once, and the code that set it sees that.

namespace Features::Playfield {

namespace InputProcessors {
class ProcessTapCardInputViewSystem : public EcsSystemController, public IInitializeSystem, public ITearDownSystem {
 public:
  explicit ProcessTapCardInputViewSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;
  void TearDown() override { _subscriptions.clear(); }

 private:
  bool IsTapAllowed(const PlayFieldEntity& card) const;
  /// A code breaker on its way out still stops the cards that it covers, and those that would break one it covers.
  bool IsStoppedByLeavingCodeBreaker(const PlayFieldEntity& card) const;

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _codeBreakers, _leavingCodeBreakers;
  std::vector<Subscription> _subscriptions;
};

class ProcessNextStackCardInputViewSystem : public EcsSystemController,
                                            public IInitializeSystem,
                                            public ITearDownSystem {
 public:
  explicit ProcessNextStackCardInputViewSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;
  void TearDown() override { _requested.Dispose(); }

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _requests, _movingStack;
  Subscription _requested;
};

class RemoveTapPlayFieldSystem : public EcsSystemController, public ICleanupSystem {
 public:
  explicit RemoveTapPlayFieldSystem(Ref<PlayFieldContext> playField)
      : _tapped(playField->GetGroup(PlayFieldMatcher::Tap)) {}
  void Cleanup() override {
    for (auto& card : _tapped) card.isTap(false);
  }

 private:
  PlayFieldGroup _tapped;
};

/// Keeps DisallowPlayerInput: something is to be seen first.
class ProcessDisablePlayerInputSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit ProcessDisablePlayerInputSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  std::vector<PlayFieldGroup> _busy;  // any member in any of them
};
}  // namespace InputProcessors

namespace Stack {
/// Keeps DisallowPlayerStepByLogic: an automatic play is pending.
class DisallowPlayerDoStepSystem : public EcsSystemController, public IInitializeSystem, public ITearDownSystem {
 public:
  explicit DisallowPlayerDoStepSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;
  void TearDown() override { _changed.Dispose(); }

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _pending;
  Subscription _changed;
};
}  // namespace Stack

}  // namespace Features::Playfield
