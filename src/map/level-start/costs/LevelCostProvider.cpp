/*
 * Gives the start cost in credits of the player's latest level, read from the cached tables
 * nearest to it.
 */
#include "map/level-start/costs/LevelCostProvider.h"

#include "common/player/queries/LevelNumbers.h"
#include "map/level-start/api/LevelCostUtils.h"

namespace Features::Map::Data::LevelCost {

using namespace Common;

const LevelCostsBaseConfig<LevelValueEntry>& GetTablesNearLevel(const ProgressLevelsCostConfig& cached,
                                                                MainMapLevelNumber level) {
  // A level without a map is treated as one on the last map, before the nearest cached map is
  // sought.
  int map = TryGetMapIndex(level).value_or(int(kLastMapIndex));
  if (!cached.ProgressLevelCosts.Contains(map)) map = int(GetNearestAvailableMap(cached, MapIndex(map)));
  return GetLevelCostConfig(cached, map);
}

std::int32_t LevelCostProvider::GetLastLevelCostInCredits() {
  if (_cache->Config().ProgressLevelCosts.empty()) return DefaultLevelCostInCredits;  // the seed hasn't run yet
  auto level = _progress.LatestLevel();
  auto costs = TryGetLevelCost(GetTablesNearLevel(_cache->Config(), level), level, GamePriceMode::Mode1, false);
  // No cost in this mode gives 0, unlike the default for an empty cache.
  return costs ? costs->LevelStartCost : 0;
}

}  // namespace Features::Map::Data::LevelCost
