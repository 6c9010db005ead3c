/*
 * Rewrites a player's crop records so that a chosen level becomes the latest one. The records are
 * put in order first, by opening the first level for a player without progress and cutting surplus
 * entries, because both directions start from the latest level that the records give. Progress
 * then wins its way forward level by level, or erases levels from the end back to the target. The
 * player's index and the crops' flags come last, as they depend on the finished list.
 */
#include "common/player/queries/SetToLevel.h"

#include "base/Errors.h"

namespace Common {
namespace {

void RemoveUnknownCrops(ICropDataPart& cropData) {
  auto& crops = cropData.CropsPlayed;
  auto playable = size_t(GameConstants::GetLastIntegratedCrop()) + 1;
  if (crops.size() > playable + 1) crops.resize(playable);
}

// A crop that holds more levels than it has keeps the last one: it may be the latest.
void TrimCrowdedCrops(ICropDataPart& cropData) {
  auto levelsPerCrop = GameConstants::ProgressLevelsPerCrop();
  for (size_t crop = 0; crop < std::min(cropData.CropsPlayed.size(), levelsPerCrop.size()); ++crop) {
    auto& levels = cropData.CropsPlayed[crop]->LevelsPlayed;
    auto count = levelsPerCrop[crop];
    // With 5 levels allowed and 7 held, places 4 and 5 are erased, and the record from place 6
    // moves down to place 4.
    if (levels.size() > size_t(count)) levels.erase(levels.begin() + count - 1, levels.end() - 1);
  }
}

// High score, bone rewards and the enabled flag stay as they were.
void SetCounters(PlayerLevelProperty& level, int won, int stars) {
  level.NumStarted = won;
  level.NumWon = won;
  level.NumStars = stars;
  level.NumLost = 0;
}

// Crops before the wheel start of their map keep their flag. With the wheel at index 4, index 4
// still counts as not played, index 5 as played.
void UpdateWheelPlayedStatus(ICropDataPart& cropData, const CropLevelIndex& index) {
  auto map = MapIndex(GetMapIndexByCropIndex(index.CropIndex));
  if (index.CropIndex >= GetWheelStartIndexForMap(map)) {
    cropData.CropsPlayed[size_t(index.CropIndex)]->WheelPlayed =
        GetLevelIndexForWheelInCrop(index.CropIndex) < index.Index;
  }
}

void PlayForward(ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData, MainMapLevelNumber target,
                 int stars) {
  for (auto level = GetLatestLevel(cropData, playerData); level < target; ++level) {
    auto index = GetCropLevelIndex(level);
    SetCounters(*GetPlayerLevelProperty(cropData, index), 1, stars);
    auto next = GetNextIndex(playerData, index);
    if (!IsLevelEnabled(cropData, next)) {
      EnableNextLevelIndex(cropData, playerData, index);
      UpdateWheelPlayedStatus(cropData, next);
    } else if (next == index) {
      // GetNextIndex can return the index it was given, which is enabled already, so the wheel is
      // updated here without opening a level.
      UpdateWheelPlayedStatus(cropData, next);
    }
  }
}

void PlayBackward(ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData, MainMapLevelNumber target) {
  auto& crops = cropData.CropsPlayed;
  // Erasing from the back keeps the indexes of the levels still to be erased valid.
  for (auto level = GetLatestLevel(cropData, playerData); level > target; --level) {
    auto index = GetCropLevelIndex(level);
    if (TryGetPlayerLevelProperty(cropData, index)) {
      auto& levels = crops[size_t(index.CropIndex)]->LevelsPlayed;
      levels.erase(levels.begin() + index.Index);
    }
  }
  // An emptied crop must not stay, or the list would still reach past the target's crop.
  std::erase_if(crops, [](auto& crop) { return crop->LevelsPlayed.empty(); });

  auto index = GetCropLevelIndex(target);
  auto level = TryGetPlayerLevelProperty(cropData, index);
  if (!level) throw InvalidOperation("Unable to receive level property for level " + std::to_string(target.Number()));
  // This also resets a target that was the latest level already, for which the loop above does
  // nothing.
  SetCounters(*level, 0, 0);
  UpdateWheelPlayedStatus(cropData, index);
}
}  // namespace

void SetProgressToLevel(ICropDataPart& cropData, IUnmappedPlayerDataPart& playerData, MainMapLevelNumber targetLevel,
                        int starsPerLevel) {
  if (targetLevel < MainMapLevelNumber::First) {
    auto number = std::to_string(targetLevel.Number());
    throw ArgumentOutOfRange("targetLevel", number, "Should be at least first level. Current = " + number);
  }
  if (GetLatestLevel(cropData, playerData) == MainMapLevelNumber::NoProgress) {
    ExpandCropsPlayed(cropData, CropLevelIndex(0, 0));
  }
  RemoveUnknownCrops(cropData);
  TrimCrowdedCrops(cropData);
  if (targetLevel > GetLatestLevel(cropData, playerData)) {
    PlayForward(cropData, playerData, targetLevel, starsPerLevel);
  } else {
    PlayBackward(cropData, playerData, targetLevel);
  }
  playerData.LevelIndex = GetCropLevelIndex(targetLevel);

  int latestCrop = GetLatestLevelIndex(cropData, playerData).CropIndex;
  int crop = 0;
  for (auto& record : cropData.CropsPlayed) {
    // With 3 as the latest crop, crops 0 to 2 get true and crop 3 gets false.
    record->CropUnlockedShown = crop < latestCrop;
    record->StarChaseCollected = crop < latestCrop;
    if (crop == latestCrop) record->StarChaseCrateReady = false;
    ++crop;
  }
}

}  // namespace Common
