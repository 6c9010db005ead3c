#pragma once
#include "base/Random.h"
#include "common/options/Options.h"
#include "ecs/PlayField.h"
#include "framework/systems/ReactiveEcsSystemController.h"

namespace Common {
class IFinanceProcessor;
}
namespace Features::Map::Data::LevelCost {
struct LevelCostByMode;
}
namespace Features::Playfield::Data {
struct StartLevelConfig;
}

namespace Features::Playfield::Finish {

/// Pays what the end of a level brings. What play has paid already lowers the reward for winning, so the order counts.
class FinishLevelRewardSystem
    : public Common::Ecs::Systems::Infrastructure::ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  using Costs = Map::Data::LevelCost::LevelCostByMode;

  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Common::IOptionsMonitor<Costs>> Costs;
    Ref<Data::StartLevelConfig> Config;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<IRandom> Random;
  };
  explicit FinishLevelRewardSystem(Needs needs);

 protected:
  bool Filter(PlayFieldEntity& entity) override { return entity.isRequestFinish(); }
  void Execute(Common::Ecs::EntitySpan<PlayFieldEntity> entities) override;

 private:
  void PayUnplayedStackCards();
  void PayBoneRewards();
  void PayForEnd();
  void PayForGladeEnd();
  void PayMultiplier();
  /// Another draw each time.
  int DrawWonReward();
  void Pay(int credits);

  Needs _use;
  Ref<const Costs> _costs;
  PlayFieldGroup _unplayed, _boneRewards;
};

}  // namespace Features::Playfield::Finish
