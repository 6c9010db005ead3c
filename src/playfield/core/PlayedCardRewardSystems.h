/*
 * Declares two reactive systems that know nothing of each other: one leaves a reward request on a
 * card, the other reacts to it and pays. Both work on the same playfield context, which also keeps
 * the level's total, so neither has a sum of its own.
 */
#pragma once
#include "common/options/Options.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

namespace Common {
// Declared only, so that whoever includes this header doesn't pull in finance.
class IFinanceProcessor;
}
namespace Features::Map::Data::LevelCost {
struct LevelCostByMode;
}

// Credits for every board card that is played, the more the longer the run. An undo takes none of them back.

namespace Features::Playfield::Rewards {

using Map::Data::LevelCost::LevelCostByMode;

class RequestPlayedCardRewardSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  RequestPlayedCardRewardSystem(Ref<PlayFieldContext> playField, Ref<Common::IOptionsMonitor<LevelCostByMode>> costs);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Ref<PlayFieldContext> _playField;
  // Const, since the costs are shared with others and only read here.
  Ref<const LevelCostByMode> _costs;
};

class CalculatePlayedCardsRewardSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  CalculatePlayedCardsRewardSystem(Ref<PlayFieldContext> playField, Ref<Common::IFinanceProcessor> finance);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Common::IFinanceProcessor> _finance;
};

}  // namespace Features::Playfield::Rewards
