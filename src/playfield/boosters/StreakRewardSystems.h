#pragma once
#include "base/Random.h"
#include "common/options/Options.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

namespace Common {
class IFinanceProcessor;
}
namespace Features::Map::Data::LevelCost {
struct LevelCostByMode;
}

// What a streak brings in the tick in which it is completed, twice when all its cards have one colour. The streak's
// place in the level's list says what that is.

namespace Features::Playfield {

namespace CardGenerator {
struct ICardGenerator;
}
namespace Data {
struct LevelPropertyBase;
namespace Cards {
struct CardProperty;
}
}  // namespace Data

namespace Streak {

/// Cards, somewhere among the next ones of the stack.
class CardStreakRewardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Data::LevelPropertyBase> Deal;
    Ref<CardGenerator::ICardGenerator> Generator;
    Ref<IRandom> Random;
  };
  explicit CardStreakRewardSystem(Needs needs);
  void Execute() override;

 private:
  void AddCards(const std::function<Data::Cards::CardProperty&()>& getNext, int streak, int count);
  /// Stays after an undo: the same streak brings the same cards again.
  PlayFieldEntity& GetOrCreateReward(int streak);

  Needs _use;
  PlayFieldGroup _rewards;
};

/// An undo leaves the credits with the player, so a streak that is completed again pays only what it has not paid yet.
class CreditsStreakRewardSystem : public EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  using Costs = Map::Data::LevelCost::LevelCostByMode;

  CreditsStreakRewardSystem(Ref<PlayFieldContext> playField, Ref<Common::IFinanceProcessor> finance,
                            Ref<Common::IOptionsMonitor<Costs>> costs);
  void Initialize() override { _paid.clear(); }
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Common::IFinanceProcessor> _finance;
  Ref<const Costs> _costs;
  std::vector<int> _paid;  // by streak
};

/// Bones for the dog.
class ZavAndBonesRewardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit ZavAndBonesRewardSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
};

}  // namespace Streak
}  // namespace Features::Playfield
