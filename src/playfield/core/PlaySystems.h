#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// How a touch becomes a move: taps and automatic plays ask for one, then at most one card is drawn and one is played in
// a tick. Requests live until the tick's cleanup.

namespace Features::Playfield {

namespace Cards::AutoPlayCards {
/// Starts one pending automatic play; what isn't served stays pending. Each kind of card has its own system that does
/// it.
class AutoplayCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit AutoplayCardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _pending;
};

class CleanupAutoplayedCardAnimationTriggerSystem : public EcsSystemController, public ICleanupSystem {
 public:
  explicit CleanupAutoplayedCardAnimationTriggerSystem(Ref<PlayFieldContext> playField)
      : _playField(std::move(playField)) {}
  void Cleanup() override { _playField->isAutoplayedCardAnimationRequired(false); }

 private:
  Ref<PlayFieldContext> _playField;
};
}  // namespace Cards::AutoPlayCards

namespace Stack {
class TapToRequestPlayCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit TapToRequestPlayCardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _tapped;
};

/// Turns the next stack card onto the tray and names the cards that could have been played instead.
class NextStackCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit NextStackCardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  PlayFieldEntity* GetStackCard(int order) const;
  void ChooseNextStackCard(PlayFieldEntity& card, int order);

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _stack, _missed;
};

/// Plays one available card, and one that a rope pulls along.
class PlayCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit PlayCardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  void PlayCard(PlayFieldEntity& card);

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _requested, _pulled;
};

class RemoveRequiredNextStackCardSystem : public EcsSystemController, public ICleanupSystem {
 public:
  explicit RemoveRequiredNextStackCardSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Cleanup() override { _playField->isRequiredNextStackCard(false); }

 private:
  Ref<PlayFieldContext> _playField;
};

class RemoveRequestPlayCardSystem : public EcsSystemController, public ICleanupSystem {
 public:
  explicit RemoveRequestPlayCardSystem(Ref<PlayFieldContext> playField)
      : _requested(playField->GetGroup(PlayFieldMatcher::RequestPlayCard)) {}
  void Cleanup() override {
    for (auto& card : _requested) card.isRequestPlayCard(false);
  }

 private:
  PlayFieldGroup _requested;
};
}  // namespace Stack

namespace Cards {
class RemoveRegularCardPlayedSystem : public EcsSystemController, public ICleanupSystem {
 public:
  explicit RemoveRegularCardPlayedSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Cleanup() override { _playField->isRegularCardPlayed(false); }

 private:
  Ref<PlayFieldContext> _playField;
};
}  // namespace Cards

}  // namespace Features::Playfield
