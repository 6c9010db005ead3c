#pragma once
#include <span>

#include "common/player/world/MainMapLevelNumber.h"
#include "common/player/world/MapIndex.h"

/// The shape of the world, built into the client.
namespace Common::GameConstants {

/// Levels by crop. One more crop of one level stands behind the last that can be played.
std::span<const int> ProgressLevelsPerCrop();
std::span<const int> GladeLevelsPerCrop();

inline constexpr std::string_view TestGroups[] = {"G"};
inline constexpr int VipTierPts[] = {100, 300, 1500, 5000, 15000};

/// A harvest pays more where the glade is finished. In single precision, as servers reckon it.
inline constexpr double kGladePaysMoreFactor = 1.2f;

int GetLastIntegratedCrop();
/// The last crop that a player may reach. A `MaxCropIndex` below 1 is no limit.
int GetMaxProgressCropIndex(int playerDataMaxCropIndex);
MainMapLevelNumber GetMaxNumberOfProgressLevels(int playerDataMaxCropIndex);
/// How many levels a map has.
int CalculateProgressPerMap(MapIndex map);

}  // namespace Common::GameConstants
