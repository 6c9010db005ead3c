#pragma once
#include "playfield/simulator/MoveSystems.h"

// Where several cards come into question, the strategy marks the best of them and one of these is played.

namespace Features::Playfield::Simulator::Systems::PlayCard::BestFromPriority {

/// Does nothing while an automatic play is pending.
class BestCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  void Execute() final;

 protected:
  BestCardSystem(Ref<PlayFieldContext> playField, Ref<SimulatorStrategy> strategy);
  virtual void ChooseBest() = 0;

  const Ref<PlayFieldContext> PlayField;
  const Ref<const SimulatorStrategy> Strategy;
  const PlayFieldGroup Priority, Best;
};

namespace UpdateBest {
/// Those with which the longest run could begin, as far as the strategy looks. It does not see what the run would open.
class UpdateBestCardsByStreaksSystem : public BestCardSystem {
 public:
  UpdateBestCardsByStreaksSystem(Ref<SimulatorStrategy> strategy, Ref<PlayFieldContext> playField);

  using Cards = std::vector<PlayFieldEntity*>;
  /// How many cards were looked at before it, the run's length, the card, and the cards that could belong to the run.
  Event<int, int, PlayFieldEntity&, const Cards&> OnGetMaxStreakLength;

 protected:
  void ChooseBest() override;

 private:
  void GetPossibleItemsByDeltaLength(const PlayFieldEntity& first);
  int GetNextLength(const PlayFieldEntity& top, int length);
  void AddBestCardsWithSameFaceAndDepth(const PlayFieldEntity& best);

  PlayFieldGroup _possible;
  Cards _inReach;  // kept for its memory; a card that the run has taken is null
};

class UpdateBestCardsByOnlyDepthSystem : public BestCardSystem {
 public:
  UpdateBestCardsByOnlyDepthSystem(Ref<SimulatorStrategy> strategy, Ref<PlayFieldContext> playField)
      : BestCardSystem(std::move(playField), std::move(strategy)) {}

 protected:
  void ChooseBest() override;
};
}  // namespace UpdateBest

class RemoveBestCardsByDepthSystem : public BestCardSystem {
 public:
  RemoveBestCardsByDepthSystem(Ref<SimulatorStrategy> strategy, Ref<PlayFieldContext> playField)
      : BestCardSystem(std::move(playField), std::move(strategy)) {}

 protected:
  void ChooseBest() override;
};

class RemoveBestCardsByColorSystem : public BestCardSystem {
 public:
  RemoveBestCardsByColorSystem(Ref<SimulatorStrategy> strategy, Ref<PlayFieldContext> playField)
      : BestCardSystem(std::move(playField), std::move(strategy)) {}

 protected:
  void ChooseBest() override;
};

/// Bombs come first.
class RemoveBestCardsByNotSuicideSystem : public BestCardSystem {
 public:
  RemoveBestCardsByNotSuicideSystem(Ref<SimulatorStrategy> strategy, Ref<PlayFieldContext> playField);

 protected:
  void ChooseBest() override;

 private:
  PlayFieldGroup _bombs;
};

/// Plays one of the best cards by chance. The last of them is never played while there are others: the one that was
/// marked last, or, where the strategy checks the tree's depth, a card of the greatest depth.
class PlayRandomFromBestCardsSystem : public BasePlayAvailableCardSystem {
 public:
  PlayRandomFromBestCardsSystem(Ref<IRandom> random, Ref<SimulatorStrategy> strategy, Ref<PlayFieldContext> playField);
  void Execute() override;

  /// The candidates.
  Event<const std::vector<PlayFieldEntity*>&> OnBeforeGroupCleanUp;

 private:
  Ref<IRandom> _random;
  Ref<const SimulatorStrategy> _strategy;
  PlayFieldGroup _best;
  std::vector<PlayFieldEntity*> _candidates;  // kept for its memory
};

class CleanUpAllBestCardsSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit CleanUpAllBestCardsSystem(Ref<PlayFieldContext> playField)
      : _best(playField->GetGroup(PlayFieldMatcher::BestCard)) {}
  void Execute() override {
    for (auto& card : _best) card.isBestCard(false);
  }

 private:
  PlayFieldGroup _best;
};

}  // namespace Features::Playfield::Simulator::Systems::PlayCard::BestFromPriority
