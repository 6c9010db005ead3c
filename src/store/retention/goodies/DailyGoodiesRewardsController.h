#pragma once
#include <vector>

#include "base/Event.h"
#include "base/Random.h"
#include "common/finance/RewardConversion.h"
#include "common/options/Options.h"
#include "common/rewards/RewardRecords.h"
#include "map/level-start/api/PowerUps.h"
#include "store/retention/goodies/DailyGoodiesConfigs.h"

namespace Features::DailyGoodies {

struct IDailyGoodiesRewardsController {
  virtual ~IDailyGoodiesRewardsController() = default;
  Event<> ConfigsUpdated;
  /// All three configurations are valid.
  virtual bool CanGetRewards() const = 0;
  virtual int Tolerance() const = 0;
  /// A new draw for the day, which is counted from 1. Credits stay a factor on the level's cost.
  virtual Common::RewardsData GetRewardsForDay(int day) = 0;
};

struct DailyGoodiesConfigNeeds {
  Ref<Common::IOptionsMonitor<DailyGoodiesConfigData>> Days;
  Ref<Common::IOptionsMonitor<DailyGoodiesLevelCostConfigData>> LevelCosts;
  Ref<Common::IOptionsMonitor<DailyGoodiesMultiplierConfigData>> Multipliers;
};

/// Different gifts by their weights, each with another multiplier.
Common::RewardsData DrawGifts(const DailyGoodiesDailyData& day, const DailyGoodiesLevelCostConfigData& levelCosts,
                              const DailyGoodiesMultiplierConfigData& multipliers, IRandom& random);

class DailyGoodiesRewardsController : public Object, public IDailyGoodiesRewardsController {
 public:
  struct Needs {
    DailyGoodiesConfigNeeds Configs;
    Ref<IRandom> Random;
    Ref<PowerUps::IPowerUpsController> PowerUps;
    Ref<Common::ILevelCostProvider> LevelCost;
  };
  explicit DailyGoodiesRewardsController(Needs needs);

  bool CanGetRewards() const override;
  int Tolerance() const override { return _use.Configs.Days->CurrentValue()->Tolerance; }
  Common::RewardsData GetRewardsForDay(int day) override;

 private:
  Needs _use;
  std::vector<Subscription> _changes;
};

}  // namespace Features::DailyGoodies
