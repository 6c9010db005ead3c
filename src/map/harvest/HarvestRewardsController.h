/*
 * Declares the calculator of harvest rewards and the repository and cost aliases it depends on. It
 * holds no state beyond its references, so results follow the current player data.
 */
#pragma once
#include "map/harvest/HarvestTimers.h"
#include "map/level-start/api/ICostOptionProvider.h"

namespace Features::Harvest {
using MultiplierRepository = Common::IRepository<Common::FarmHarvestMultiplierData>;
using HarvestCosts = Map::Data::LevelCost::ICostOptionProvider<Map::Data::LevelCost::HarvestCostConfig>;

class HarvestRewardsController : public Object, public IHarvestRewardsController {
 public:
  struct Needs {
    Ref<PlayerRepository> Player;
    Ref<CropRepository> Crops;
    Ref<MultiplierRepository> Multiplier;
    Ref<HarvestCosts> Costs;
  };
  explicit HarvestRewardsController(Needs needs) : _use(std::move(needs)) {}
  std::int64_t GetHarvestRewardForCrop(int cropIndex, HarvestRewardCalculationStrategy strategy) const override;
  // Sums crops below untilCropIndex plus a base reward; -1 means up to the last integrated crop.
  std::int64_t GetTotalHarvestReward(int untilCropIndex, HarvestRewardCalculationStrategy strategy) const override;

 private:
  // The plain prize before any strategy, and 0 while the crop has unfinished levels.
  std::int64_t CalculateHarvestRewardForCrop(int cropIndex) const;
  // Gives back the plain amount unless the farm multiplier bonus is asked for.
  std::int64_t ByStrategy(std::int64_t plain, HarvestRewardCalculationStrategy strategy) const;

  Needs _use;
};

}  // namespace Features::Harvest
