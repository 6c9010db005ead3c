#pragma once
#include "common/finance/RewardConversion.h"
#include "map/level-start/api/ICostOptionProvider.h"
#include "map/level-start/costs/PlayerProgressNeeds.h"

namespace Features::Map::Data::LevelCost {

/// The tables of the level's map, or of the nearest map that is cached. Fails when nothing is cached.
const LevelCostsBaseConfig<LevelValueEntry>& GetTablesNearLevel(const ProgressLevelsCostConfig& cached,
                                                                Common::MainMapLevelNumber level);

class LevelCostProvider : public Object, public Common::ILevelCostProvider {
 public:
  LevelCostProvider(PlayerProgressNeeds progress, Ref<ICostOptionProvider<ProgressLevelsCostConfig>> cache)
      : _progress(std::move(progress)), _cache(std::move(cache)) {}
  std::int32_t GetLastLevelCostInCredits() override;

 private:
  PlayerProgressNeeds _progress;
  Ref<ICostOptionProvider<ProgressLevelsCostConfig>> _cache;
};

}  // namespace Features::Map::Data::LevelCost
