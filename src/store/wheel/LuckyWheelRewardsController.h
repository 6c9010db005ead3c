#pragma once
#include <optional>
#include <vector>

#include "base/Cancellation.h"
#include "base/Random.h"
#include "common/finance/FinanceProcessor.h"
#include "common/finance/RewardConversion.h"
#include "common/finance/meters/TransactionAnimation.h"
#include "common/player/configs/LuckyWheelConfig.h"
#include "common/rewards/RewardRecords.h"
#include "common/rewards/Rounding.h"
#include "map/harvest/api/Harvest.h"
#include "map/level-start/api/PowerUps.h"
#include "store/wheel/RewardsDescription.h"

namespace Features::LuckyWheel {

/// The prizes of one wheel, reckoned for the player's latest level, and the wedge that wins. Each wheel has one of its
/// own, so a configuration that arrives between the draw and the grant changes nothing.
class LuckyWheelRewardsController : public Object {
 public:
  static constexpr Common::RoundingDescription Rounding{30'000, 1000, 5000};

  struct Needs {
    Ref<IRandom> Random;
    Ref<Common::ILevelCostProvider> LevelCost;
    Ref<PowerUps::IPowerUpsController> PowerUps;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::ITransactionAnimationController> Meters;
    Ref<Harvest::IHarvestTimerController> HarvestTimer;
  };
  explicit LuckyWheelRewardsController(Needs needs) : _use(std::move(needs)) {}

  /// Takes a valid configuration. The winning wedge is drawn, unless it is given.
  void UpdateData(const Common::LuckyWheelConfigDataBase& config, std::optional<int> winIndex = {});

  const std::vector<RewardsDescription>& GetRewards() const { return _descriptions; }
  int WinIndex() const { return _winIndex; }
  std::vector<Common::RewardListData> GetLastRewardData() const;

  /// Pays the winning wedge; turbo harvest begins with a ready harvest. The credits meter waits for the token.
  void CollectReward(CancellationToken coinsWait) const;

 private:
  Needs _use;
  std::vector<RewardsDescription> _descriptions;
  int _winIndex = 0;
  Common::RewardsData _prize;
};

}  // namespace Features::LuckyWheel
