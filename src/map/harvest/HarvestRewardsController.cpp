/*
 * Works out what a harvest pays, for one crop or for a run of crops. Both public methods compute a
 * plain amount first and then pass it through ByStrategy, which leaves it alone or turns it into
 * the daily bonus. Nothing is cached: crops, player and multiplier are read at each call.
 */
#include "map/harvest/HarvestRewardsController.h"

#include "common/player/queries/CropQueries.h"
#include "map/level-start/api/LevelCostUtils.h"

namespace Features::Harvest {

std::int64_t HarvestRewardsController::GetHarvestRewardForCrop(int cropIndex,
                                                               HarvestRewardCalculationStrategy strategy) const {
  return ByStrategy(CalculateHarvestRewardForCrop(cropIndex), strategy);
}

std::int64_t HarvestRewardsController::GetTotalHarvestReward(int untilCropIndex,
                                                             HarvestRewardCalculationStrategy strategy) const {
  int last = Common::GameConstants::GetLastIntegratedCrop();
  // Here -1 stands for as far as possible, and larger values are cut to the last crop.
  if (untilCropIndex == -1 || untilCropIndex > last) untilCropIndex = last;
  std::int64_t total = GetDefaultHarvestBaseReward(_use.Costs->Config());
  // The upper index is exclusive: 3 adds crops 0, 1 and 2 to the base reward, and 0 leaves the
  // base alone.
  for (int crop = 0; crop < untilCropIndex; ++crop) total += CalculateHarvestRewardForCrop(crop);
  return ByStrategy(total, strategy);
}

std::int64_t HarvestRewardsController::CalculateHarvestRewardForCrop(int cropIndex) const {
  auto crops = _use.Crops->Get();
  // Unfinished crops pay nothing, which lets the total loop over them without a check.
  if (!Common::AreCropLevelsFinished(*crops, cropIndex)) return 0;
  // A crop's price is looked up by the overall number of the first level of the crop after it.
  auto nextCropsLevel = Common::GetLevelNumber(*_use.Player->Get(), Common::CropLevelIndex{cropIndex + 1, 0});
  std::int64_t prize = GetHarvestCropReward(_use.Costs->Config(), nextCropsLevel);
  if (!Common::AreCropGladeFinished(*crops, cropIndex)) return prize;
  return std::llrint(double(prize) * Common::GameConstants::kGladePaysMoreFactor);
}

std::int64_t HarvestRewardsController::ByStrategy(std::int64_t plain, HarvestRewardCalculationStrategy strategy) const {
  if (strategy != HarvestRewardCalculationStrategy::MyFarmMultiplierBonus) return plain;
  // Rounds up to a multiple of 10, and a negative multiplier counts as 0. With 1.5 and 1234: 1851
  // / 10 = 185.1, up to 186, so 1860. Applied to a total it rounds once, so bonuses of single
  // crops may add up to more.
  return 10 * std::int64_t(std::ceil(std::max(0., _use.Multiplier->Get()->Multiplier) * double(plain) / 10));
}

}  // namespace Features::Harvest
