#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// Board cards played one after the other, without a draw, make a streak.

namespace Features::Playfield {

namespace Data {
struct LevelPropertyBase;
}

namespace Streak {

class InitializeStreakPropertiesSystem : public EcsSystemController, public IInitializeSystem {
 public:
  InitializeStreakPropertiesSystem(Ref<PlayFieldContext> playField, Ref<Data::LevelPropertyBase> deal)
      : _playField(std::move(playField)), _deal(std::move(deal)) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Data::LevelPropertyBase> _deal;
};

/// Counts anew from all played cards whenever one is played or taken back, so that undo needs nothing of its own.
class UpdateStreakSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit UpdateStreakSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override { return card.isPlayfieldCard() || card.hasStackCard(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  void CalculateStreak();
  void CleanUpStreakCards(int streak);
  int CardsNeeded(int streak) const;

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _played;
  std::vector<PlayFieldEntity*> _inOrder;  // kept for its memory
  int _completed = 0;                      // streaks
  int _inARow = 0;                         // board cards since the last draw
  bool _isLastCompleting = false;          // the last card played completed a streak
};

class CleanUpRequestStreakCompletedSystem : public EcsSystemController, public ICleanupSystem {
 public:
  explicit CleanUpRequestStreakCompletedSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Cleanup() override { _playField->isRequestStreakCompleted(false); }

 private:
  Ref<PlayFieldContext> _playField;
};

}  // namespace Streak
}  // namespace Features::Playfield
