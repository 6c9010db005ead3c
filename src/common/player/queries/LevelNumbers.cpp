/*
 * Converts between level numbers, which run from 1 over all crops, and addresses of crop and
 * place, which both count from 0. Both directions walk the same table of levels per crop. The crop
 * that the player may reach limits GetLevelNumber and GetNextIndex, but not GetCropLevelIndex, nor
 * the map lookups built on it.
 */
#include "common/player/queries/LevelNumbers.h"

#include "base/Errors.h"

namespace Common {

static std::span<const int> Levels() { return GameConstants::ProgressLevelsPerCrop(); }

MainMapLevelNumber GetLevelNumber(const IUnmappedPlayerDataPart& playerData, const CropArrayIndex& levelIndex) {
  if (!levelIndex.IsValid()) return MainMapLevelNumber::NoProgress;
  // This comes before the table is read, so that a crop beyond the player's reach isn't looked up.
  if (levelIndex.CropIndex > GetMaxProgressCropIndex(playerData)) return GetMaxNumberOfProgressLevels(playerData) + 1;
  int before = 0;
  for (int crop = 0; crop < levelIndex.CropIndex; ++crop) before += Levels()[size_t(crop)];
  // A place behind the crop's end counts as its last level: in crop 1, which has 7 levels after
  // the 4 of crop 0, place 99 gives 4 + 6 + 1 = 11.
  return MainMapLevelNumber(before + std::min(levelIndex.Index, Levels()[size_t(levelIndex.CropIndex)] - 1) + 1);
}

CropLevelIndex GetCropLevelIndex(MainMapLevelNumber level) {
  // Number 12 has the index 11. Taking off 4 and then 7 leaves 0, which fits into crop 2: (2, 0).
  int index = level.Index();
  for (int crop = 0; crop < int(Levels().size()); ++crop) {
    if (index < Levels()[size_t(crop)]) return {crop, index};
    index -= Levels()[size_t(crop)];
  }
  return {int(Levels().size()), 0};
}

int GetMaxProgressCropIndex(const IUnmappedPlayerDataPart& playerData) {
  return GameConstants::GetMaxProgressCropIndex(playerData.MaxCropIndex);
}
MainMapLevelNumber GetMaxNumberOfProgressLevels(const IUnmappedPlayerDataPart& playerData) {
  return GameConstants::GetMaxNumberOfProgressLevels(playerData.MaxCropIndex);
}

bool IsIndexValid(const CropLevelIndex& index) {
  return index.CropIndex < int(Levels().size()) && index.Index < Levels()[size_t(index.CropIndex)];
}

CropLevelIndex GetNextIndex(const IUnmappedPlayerDataPart& playerData, const CropLevelIndex& index) {
  CropLevelIndex next(index.CropIndex, index.Index + 1);
  if (IsIndexValid(next)) return next;
  int crop = index.CropIndex + 1;
  // With 3 as the last crop in reach, (3, 19) leads to (4, 0), but the end of crop 4 leads to (0,
  // 0).
  return crop > GetMaxProgressCropIndex(playerData) + 1 ? CropLevelIndex(0, 0) : CropLevelIndex(crop, 0);
}

MainMapLevelNumber GetCurrentLevel(const IUnmappedPlayerDataPart& playerData) {
  return GetLevelNumber(playerData, playerData.LevelIndex);
}

std::optional<int> TryGetMapIndex(MainMapLevelNumber level) {
  // Level 0 has the address (0, -1), which would pass for the first map.
  if (level < MainMapLevelNumber::First) return std::nullopt;
  int map = GetMapIndexByCropIndex(GetCropLevelIndex(level).CropIndex);
  return map < 0 ? std::nullopt : std::optional(map);
}
int GetMapIndex(MainMapLevelNumber level) {
  if (auto map = TryGetMapIndex(level)) return *map;
  auto number = std::to_string(level.Number());
  throw ArgumentOutOfRange("levelNumber", number, "Map index is unknown for levelNumber = " + number);
}
CropType GetCropType(MainMapLevelNumber level) { return CropType(GetCropLevelIndex(level).CropIndex); }

// On the first map, crops 0 and 1 are skipped.
int GetWheelStartIndexForMap(MapIndex map) { return GetStartCropIndex(map) + (map == MapIndex(0) ? 2 : 0); }
// The place is counted from 0: a crop of 15 levels gives 15 / 2 - 1 = 6, its seventh level.
int GetLevelIndexForWheelInCrop(int cropIndex) {
  return cropIndex < int(Levels().size()) ? Levels()[size_t(cropIndex)] / 2 - 1 : -1;
}

}  // namespace Common
