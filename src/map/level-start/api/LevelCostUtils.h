#pragma once
#include "common/player/world/MainMapLevelNumber.h"
#include "common/player/world/MapIndex.h"
#include "map/level-start/api/LevelCostRecords.h"
#include "playfield/data/LevelCostByMode.h"

// Reads the values of one level from the tables.

namespace Features::Map::Data::LevelCost {

inline constexpr int DefaultLevelCostInCredits = 5000, DefaultCropHarvestPrize = 50;

/// A table's value without its fraction, kept within 32 bits.
int ToWholeCost(float value);
/// The value of the last entry that is not above the level, without its fraction; 0 below the first entry.
int GetValueFromNodeRange(std::span<const LevelValueEntry> range, int target);

/// Fills every cost with what `read` finds in the cost's table.
template <class T, class Read>
LevelCostByMode ReadLevelCost(const LevelCostsModeConfig<T>& from, int level, Common::GamePriceMode mode,
                              bool isModeActive, Read read) {
  return {.Level = level,
          .Mode = mode,
          .IsModeActive = isModeActive,
          .LevelStartCost = read(from.LevelStartCosts),
          .LevelWonReward = read(from.LevelWonPrizes),
          .WildCost = read(from.WildCosts),
          .UndoCost = read(from.UndoCosts),
          .Plus5Cost = read(from.Plus5Costs),
          .RemoveCardsCost = read(from.RemoveCardsCosts),
          .ClearPlayablesCost = read(from.ClearPlayablesCosts),
          .WildDropCost = read(from.WildDropCosts),
          .RemoveBombsCost = read(from.RemoveBombsCosts),
          .RemoveValueChangersCost = read(from.RemoveValueChangersCosts),
          .RemoveCodeBreakersCost = read(from.RemoveCodeBreakersCosts),
          .TriggerProbability = float(read(from.TriggerProbabilities)),
          .LevelCostWithFreeRoundDiscounts = read(from.LevelCostWithFreeRoundDiscounts)};
}

/// None where the mode has no tables.
std::optional<LevelCostByMode> TryGetLevelCost(const LevelCostsBaseConfig<LevelValueEntry>& tables,
                                               Common::MainMapLevelNumber level, Common::GamePriceMode mode,
                                               bool isModeActive);
/// What starting the level costs in the first mode; the default without data.
int GetLevelCostInCredits(const ProgressLevelCostData* levelCostData, Common::MainMapLevelNumber level);

int GetDefaultHarvestBaseReward(const HarvestCostConfig& harvest);
int GetHarvestCropReward(const HarvestCostConfig& harvest, Common::MainMapLevelNumber level);

/// Fails with LevelCostException for a map that isn't cached.
const LevelCostsBaseConfig<LevelValueEntry>& GetLevelCostConfig(const ProgressLevelsCostConfig& cached, int mapIndex);
/// The cached map whose tables stand in for a map that isn't cached; the first map when there is none.
Common::MapIndex GetNearestAvailableMap(const ProgressLevelsCostConfig& cached, Common::MapIndex mapIndex);

/// Costs that are needed aren't there.
class LevelCostException : public Error {
  using Error::Error;
};

}  // namespace Features::Map::Data::LevelCost
