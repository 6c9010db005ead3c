#pragma once
#include "common/player/records/CropRecords.h"
#include "map/level-start/api/LevelCostUtils.h"

// Reads the values of one glade level from the tables: by the range of its crop, then by its row. Rows beyond an
// entry's values get its last one.

namespace Features::Map::Data::LevelCost {

/// The default cost for an empty table or entry; fails with LevelCostException when no entry reaches the crop.
int GetGladeValueFromNodeRange(std::span<const GladeLevelValueEntry> range, const Common::CropGladeIndex& index);

// These take the tables of the level's glade map, and fail with LevelCostException when that isn't cached.
/// None where the mode has no tables.
std::optional<LevelCostByMode> TryGetGladeLevelCost(const GladeLevelsCostConfig& cached,
                                                    const Common::CropGladeIndex& index, Common::GamePriceMode mode,
                                                    bool isModeActive);
/// Empty where no entry has prizes for the crop.
std::vector<Sku> GetGladeRowCompletedPrizes(const GladeLevelsCostConfig& cached, const Common::CropGladeIndex& index);

}  // namespace Features::Map::Data::LevelCost
