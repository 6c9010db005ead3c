/*
 * Turns the level tables into whole numbers for one level. `TryGetLevelCost` picks the tables of a
 * mode and reads each through `GetValueFromNodeRange`, which rounds with `ToWholeCost`. The other
 * functions read harvest rewards and find a map's tables in the cache.
 */
#include "map/level-start/api/LevelCostUtils.h"

#include "base/Log.h"

namespace Features::Map::Data::LevelCost {

using namespace Common;

// Entries must be sorted by rising level, because the loop stops at the first one above the
// target. With entries (1, 100) and (10, 250), level 9 gives 100, level 10 gives 250 and level 0
// gives 0.
int GetValueFromNodeRange(std::span<const LevelValueEntry> range, int target) {
  float value = 0;
  for (auto& entry : range) {
    if (entry.Level > target) break;
    value = entry.Value;
  }
  return ToWholeCost(value);
}

int ToWholeCost(float value) {
  using Limits = std::numeric_limits<int>;
  // Clamping comes before the cast, since converting an out-of-range value to `int` is undefined.
  // It is done in `double`, which holds both limits exactly, and NaN is caught first because
  // clamping would let it through. 99.9 becomes 99.
  return std::isnan(value) ? 0 : int(std::clamp<double>(value, Limits::min(), Limits::max()));
}

std::optional<LevelCostByMode> TryGetLevelCost(const LevelCostsBaseConfig<LevelValueEntry>& tables,
                                               MainMapLevelNumber level, GamePriceMode mode, bool isModeActive) {
  auto* ofMode = tables.GetLevelCostByModes(mode);
  if (!ofMode) return std::nullopt;
  return ReadLevelCost(*ofMode, level.Number(), mode, isModeActive,
                       [&](auto& table) { return GetValueFromNodeRange(table, level.Number()); });
}

int GetLevelCostInCredits(const ProgressLevelCostData* levelCostData, MainMapLevelNumber level) {
  if (!levelCostData) return DefaultLevelCostInCredits;
  auto costs = TryGetLevelCost(levelCostData->ProgressLevelCost, level, GamePriceMode::Mode1, false);
  // The default covers missing data or a missing first mode; an empty start-cost table still gives
  // 0.
  return costs ? costs->LevelStartCost : DefaultLevelCostInCredits;
}

int GetDefaultHarvestBaseReward(const HarvestCostConfig& harvest) {
  return harvest.Harvest.BaseConfig.HarvestBaseCredits;
}

int GetHarvestCropReward(const HarvestCostConfig& harvest, MainMapLevelNumber level) {
  if (harvest.Harvest.IsEmpty()) return DefaultCropHarvestPrize;
  return GetValueFromNodeRange(harvest.Harvest.BaseConfig.CropHarvestPrizes, level.Number());
}

const LevelCostsBaseConfig<LevelValueEntry>& GetLevelCostConfig(const ProgressLevelsCostConfig& cached, int mapIndex) {
  auto* map = cached.ProgressLevelCosts.Find(mapIndex);
  if (!map) throw LevelCostException("No level costs are cached for map index " + std::to_string(mapIndex));
  // The reference points into `cached` and lives no longer than it.
  return map->BaseConfig;
}

MapIndex GetNearestAvailableMap(const ProgressLevelsCostConfig& cached, MapIndex mapIndex) {
  int wanted = int(mapIndex), best = 0;
  for (auto& [map, tables] : cached.ProgressLevelCosts) {
    if (map == -1) {
      // An entry under -1 is only logged and passed over; the search goes on with the rest.
      GetLogger("LevelCost")->Error("Error ProgressLevelsCostConfig contains incorrect mapIndex -1. Please Check it");
    } else if (map - wanted < wanted - best) {
      best = map;
    }
  }
  return MapIndex(best);
}

}  // namespace Features::Map::Data::LevelCost
