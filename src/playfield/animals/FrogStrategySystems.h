#pragma once
#include "base/Random.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/Cards.h"
#include "playfield/data/SpecialCards.h"

// Where the frog jumps. The one system whose strategy the level names answers RequestFrogJumpCard.

namespace Features::Playfield::Frog::Strategies {

using Lilies = std::vector<PlayFieldEntity*>;

/// Has the last word on the lily that a random strategy has drawn.
struct ILilyCardSelector {
  virtual ~ILilyCardSelector() = default;
  virtual PlayFieldEntity& GetLilyCardEntityFromRandom(const Lilies& lilies, int index) = 0;
};

struct LilyCardSelector : Object, ILilyCardSelector {
  PlayFieldEntity& GetLilyCardEntityFromRandom(const Lilies& lilies, int index) override {
    return *lilies[size_t(index)];
  }
};

/// Replays the jumps of a recorded game as far as they fit.
class SimulatorLogLilyCardSelector : public Object, public ILilyCardSelector {
 public:
  void SetFrogLillyCardsToJump(std::vector<Data::Cards::CardProperty> cards) {
    _record = std::move(cards);
    _position = 0;
  }
  PlayFieldEntity& GetLilyCardEntityFromRandom(const Lilies& lilies, int index) override;

 private:
  std::vector<Data::Cards::CardProperty> _record;
  size_t _position = 0;
};

class BaseFrogStrategySystem : public ReactiveEcsSystemController<PlayFieldEntity>, public IInitializeSystem {
 public:
  void Initialize() override;

 protected:
  BaseFrogStrategySystem(Ref<PlayFieldContext> playField, Data::Frog::FrogStrategyType strategy);
  /// There is at least one free lily. The attractiveness is 0 while the frog sits on none.
  virtual PlayFieldEntity& GetLilyCard(Lilies freeLilyCards, int currentLilyFrogAttractiveness) = 0;
  PlayFieldEntity& FrogEntity() const { return *_playField->frogEntity(); }

 private:
  bool Filter(PlayFieldEntity& frog) final;
  void Execute(EntitySpan<PlayFieldEntity> frogs) final { PickNewLily(frogs[0]); }
  void PickNewLily(PlayFieldEntity& frog);

  Ref<PlayFieldContext> _playField;
  Data::Frog::FrogStrategyType _strategy;
  PlayFieldGroup _free, _seat;
};

/// The lilies' attractiveness numbers them, and the frog goes up the numbers.
class SequenceFrogStrategySystem : public BaseFrogStrategySystem {
 public:
  explicit SequenceFrogStrategySystem(Ref<PlayFieldContext> playField)
      : BaseFrogStrategySystem(std::move(playField), Data::Frog::FrogStrategyType::SEQUENCE) {}

 private:
  PlayFieldEntity& GetLilyCard(Lilies freeLilyCards, int currentLilyFrogAttractiveness) override;
};

/// The frog's FrogJumpTargets outlast an undo: a player who repeats a move doesn't get the same jump for ever.
class BaseRandomFrogStrategySystem : public BaseFrogStrategySystem {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<IRandom> Random;
    Ref<ILilyCardSelector> Selector;
  };

 protected:
  BaseRandomFrogStrategySystem(Needs needs, Data::Frog::FrogStrategyType strategy)
      : BaseFrogStrategySystem(needs.PlayField, strategy), _use(std::move(needs)) {}
  void RemovePreviousJumpTarget(Lilies& lilyCards);
  /// Asks the selector, and notes the jump.
  PlayFieldEntity& Choose(const Lilies& lilyCards, int index);
  IRandom& Random() const { return *_use.Random; }

 private:
  Needs _use;
};

class RandomFrogStrategySystem : public BaseRandomFrogStrategySystem {
 public:
  explicit RandomFrogStrategySystem(Needs needs)
      : BaseRandomFrogStrategySystem(std::move(needs), Data::Frog::FrogStrategyType::RANDOM) {}

 private:
  PlayFieldEntity& GetLilyCard(Lilies freeLilyCards, int) override;
};

/// A lily is as likely as it is attractive.
class RandomWeightFrogStrategySystem : public BaseRandomFrogStrategySystem {
 public:
  explicit RandomWeightFrogStrategySystem(Needs needs)
      : BaseRandomFrogStrategySystem(std::move(needs), Data::Frog::FrogStrategyType::RANDOM_WEIGHT) {}

 private:
  PlayFieldEntity& GetLilyCard(Lilies freeLilyCards, int) override;
};

}  // namespace Features::Playfield::Frog::Strategies
