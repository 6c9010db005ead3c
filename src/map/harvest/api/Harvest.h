#pragma once
#include "base/Event.h"
#include "common/finance/FeatureGoods.h"
#include "common/rewards/RewardRecords.h"

// Finished crops pay credits again and again, on a timer.

namespace Features::Map::Data::Harvest {
struct HarvestAnimationData {
  bool AnimateDailyHarvestReward = false;
};
}  // namespace Features::Map::Data::Harvest

namespace Features::Harvest {
using Map::Data::Harvest::HarvestAnimationData;

class IHarvestTimerController : public Common::IHarvestReadiness {
 public:
  bool IsHarvestReady() const { return GetHarvestTimeLeft() <= 0; }
  /// Seconds; below 0 once the wait is over.
  virtual double GetHarvestTimeLeft() const = 0;
  /// A full wait begins now.
  virtual void ResetHarvestTimer() = 0;
};

/// Turbo harvest halves the wait.
class ITurboHarvestTimer {
 public:
  virtual ~ITurboHarvestTimer() = default;
  /// Seconds, never below 0.
  virtual double GetTimeLeft() const = 0;
  /// Granted turbo time counts from here on; the animation of its arrival calls this at the right moment.
  virtual void UpdateStatus() = 0;
};

enum class HarvestRewardCalculationStrategy {
  Regular,
  TierBased,              ///< the same
  MyFarmMultiplierBonus,  ///< only what the daily harvest adds
};

class IHarvestRewardsController {
 public:
  virtual ~IHarvestRewardsController() = default;
  /// Nothing for a crop that isn't finished.
  virtual std::int64_t GetHarvestRewardForCrop(int cropIndex, HarvestRewardCalculationStrategy strategy) const = 0;
  /// The base credits and those of all crops before this one.
  virtual std::int64_t GetTotalHarvestReward(int untilCropIndex, HarvestRewardCalculationStrategy strategy) const = 0;
};

struct HarvestRequest {
  Harvest::HarvestAnimationData HarvestAnimationData;
  Ref<Common::RewardsDto> VideoAdRewards;  ///< none without a video
};

/// Asks the map to show a harvest that has been paid.
class IHarvestDispatcher : public Object {
 public:
  Event<const HarvestRequest&> BeginHarvest;
  void RequestBeginHarvest(const HarvestRequest& request) { BeginHarvest(request); }
};

/// Tells when the last fruit of a harvest has reached the meter.
class IHarvestNotifier : public Object {
 public:
  Event<> EndHarvest;
  void OnHarvestEnded() { EndHarvest(); }
};

}  // namespace Features::Harvest
