#pragma once
#include <map>

#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// The simulated player's first thought in a tick: which cards come into question. Special cards speak first; when none
// does, everything playable is a PriorityCard. The marks of several rules add up.

namespace Features::Playfield::Simulator::Systems::PlayCard::Priority {

/// Does nothing while an automatic play is pending, or when nothing of its kind can be played.
class UpdatePrioritySystem : public EcsSystemController, public IExecuteSystem {
 public:
  void Execute() final;

 protected:
  /// `kinds` besides AvailableToPlay.
  UpdatePrioritySystem(Ref<PlayFieldContext> playField, const Common::Ecs::Matcher& kinds);
  virtual void UpdatePriority() = 0;
  /// Marks the card; nobody else but these rules does in this tick.
  void SetSpecialPriority(PlayFieldEntity& card);

  const Ref<PlayFieldContext> PlayField;
  const PlayFieldGroup Playable;
};

/// The bombs that explode first.
class UpdatePriorityForBombSystem : public UpdatePrioritySystem {
 public:
  explicit UpdatePriorityForBombSystem(Ref<PlayFieldContext> playField);

 protected:
  void UpdatePriority() override;
};

/// On a board that scrolls, of equal faces the one that is left behind first.
class UpdatePriorityForScrollingSystem : public UpdatePrioritySystem {
 public:
  explicit UpdatePriorityForScrollingSystem(Ref<PlayFieldContext> playField);

 protected:
  void UpdatePriority() override;
};

/// Cards that break a code; else everything but the value changers, as long as a plain card is there.
class UpdatePriorityForValueChangerAndCodeBreakerCardSystem : public UpdatePrioritySystem {
 public:
  explicit UpdatePriorityForValueChangerAndCodeBreakerCardSystem(Ref<PlayFieldContext> playField);

 protected:
  void UpdatePriority() override;

 private:
  bool BreaksCode(const PlayFieldEntity& card) const;
  PlayFieldGroup _valueChangers, _normal, _codeBreakers, _activeCodeBreakers;
};

/// The nuts of a squirrel that sits on a pile.
class UpdatePriorityForSquirrelSystem : public UpdatePrioritySystem {
 public:
  explicit UpdatePriorityForSquirrelSystem(Ref<PlayFieldContext> playField);

 protected:
  void UpdatePriority() override;

 private:
  PlayFieldGroup _squirrels;
};

class UpdatePriorityForFrogSystem : public UpdatePrioritySystem {
 public:
  explicit UpdatePriorityForFrogSystem(Ref<PlayFieldContext> playField);

 protected:
  void UpdatePriority() override;
};

class UpdatePriorityForBaseCardsSystem : public UpdatePrioritySystem {
 public:
  explicit UpdatePriorityForBaseCardsSystem(Ref<PlayFieldContext> playField);

 protected:
  void UpdatePriority() override;
};

class CleanUpPresentSpecialPlayableCardSystem : public EcsSystemController, public ICleanupSystem {
 public:
  explicit CleanUpPresentSpecialPlayableCardSystem(Ref<PlayFieldContext> playField)
      : _playField(std::move(playField)) {}
  void Cleanup() override { _playField->isPresentSpecialPlayableCard(false); }

 private:
  Ref<PlayFieldContext> _playField;
};

class CleanUpPriorityCardsSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit CleanUpPriorityCardsSystem(Ref<PlayFieldContext> playField)
      : _priority(playField->GetGroup(PlayFieldMatcher::PriorityCard)) {}
  void Execute() override {
    for (auto& card : _priority) card.isPriorityCard(false);
  }

 private:
  PlayFieldGroup _priority;
};

}  // namespace Features::Playfield::Simulator::Systems::PlayCard::Priority
