#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/world/GameConstants.h"

// Levels of the main map are counted from 1 over all crops, or addressed by crop and place.

namespace Common {

/// 0 for an address that is none. Beyond the last crop that the player may reach: one more than there are levels.
MainMapLevelNumber GetLevelNumber(const IUnmappedPlayerDataPart& playerData, const CropArrayIndex& levelIndex);
/// Doesn't ask what the player may reach. Beyond all levels: the place behind the last crop.
CropLevelIndex GetCropLevelIndex(MainMapLevelNumber level);
inline CropLevelIndex GetLevelIndexFromLinearIndex(int index) {
  return GetCropLevelIndex(MainMapLevelNumber(index + 1));
}

int GetMaxProgressCropIndex(const IUnmappedPlayerDataPart& playerData);
MainMapLevelNumber GetMaxNumberOfProgressLevels(const IUnmappedPlayerDataPart& playerData);
/// The address, not negative, is one of a level.
bool IsIndexValid(const CropLevelIndex& index);
/// The crop behind the last one that the player may reach still counts. After it comes the very first level.
CropLevelIndex GetNextIndex(const IUnmappedPlayerDataPart& playerData, const CropLevelIndex& index);
/// Where the player stands on the map.
MainMapLevelNumber GetCurrentLevel(const IUnmappedPlayerDataPart& playerData);

std::optional<int> TryGetMapIndex(MainMapLevelNumber level);
/// Fails with ArgumentOutOfRange for a level of no map.
int GetMapIndex(MainMapLevelNumber level);
CropType GetCropType(MainMapLevelNumber level);

// Each crop with a lucky wheel has it after one of its levels.
/// The first crop of the map that has one.
int GetWheelStartIndexForMap(MapIndex map);
/// -1: no such crop.
int GetLevelIndexForWheelInCrop(int cropIndex);

}  // namespace Common
