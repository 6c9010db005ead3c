/*
 * Reads and changes the player's progress in the glades, and works out which glade, row or map to
 * show. The row questions build on each other: a row is completed when its levels are won, and a
 * completed row unlocks the one above. Most functions only read the records; SetGladeRowEnabled,
 * SetGoldenChestDue and UpdateGladePlayerData change them.
 */
#include "farm/glade/api/GladeProgress.h"

#include "common/player/queries/CropQueries.h"
#include "common/player/queries/LevelNumbers.h"
#include "farm/glade/api/RootGladeState.h"
#include "map/data/MapLevelData.h"

namespace Features::GoldenGlade {

using namespace Common;

static Ref<PlayerCropProperty> RecordOf(const ICropDataPart& crops, int cropIndex) {
  return TryGetPlayerCropProperty(crops, {cropIndex, 0});
}

bool IsGladeRowCompleted(const ICropDataPart& crops, int cropIndex, int rowIndex) {
  if (rowIndex < 0) return false;
  auto crop = RecordOf(crops, cropIndex);
  if (!crop) return true;
  auto row = GetGladeRow(cropIndex, rowIndex);
  for (int index = row.First; index <= row.Last; ++index) {
    auto level = TryGetPlayerLevelProperty(crop->GladesPlayed, index);
    if (!level || !level->IsEnabled || level->NumWon <= 0) return false;
  }
  return true;
}

bool IsGladeRowUnlocked(const ICropDataPart& crops, int cropIndex, int rowIndex) {
  // Row 0 is open as soon as the crop has a record; any other row needs the row before it
  // completed.
  return RecordOf(crops, cropIndex) && (rowIndex == 0 || IsGladeRowCompleted(crops, cropIndex, rowIndex - 1));
}

int GetUnlockedButNotCompletedRowIndex(const ICropDataPart& crops, int cropIndex) {
  int rows = GetGladeNumberOfRows(cropIndex);
  for (int row = 0; row < rows; ++row) {
    if (!IsGladeRowCompleted(crops, cropIndex, row)) return IsGladeRowUnlocked(crops, cropIndex, row) ? row : -1;
  }
  // When all is won this is the top row, 4 in a pyramid of five; a glade without rows gives -1.
  return rows - 1;
}

// The list is first grown to reach the row's last level, so row 1, levels 5 to 8, needs at least
// nine entries. Only the row's own levels are enabled.
void SetGladeRowEnabled(PlayerCropProperty& crop, int cropIndex, int rowIndex) {
  auto row = GetGladeRow(cropIndex, rowIndex);
  while (int(crop.GladesPlayed.size()) <= row.Last) crop.GladesPlayed.Add(std::make_shared<PlayerLevelProperty>());
  for (int index = row.First; index <= row.Last; ++index) crop.GladesPlayed[size_t(index)]->IsEnabled = true;
}

// The crop must have a record. The flags grow to one more than the rows, so with five rows the
// entry at index 5 stands for the chest, and false means that it is due. Flags that exist already
// are left alone.
void SetGoldenChestDue(const ICropDataPart& crops, int cropIndex) {
  auto& flags = RecordOf(crops, cropIndex)->GladeRowAwarded;
  while (std::ssize(flags) <= GetGladeNumberOfRows(cropIndex)) flags.Add(false);
}

int GetNumberOfWonLevels(const PlayerCropProperty& crop) {
  return int(std::ranges::count_if(crop.GladesPlayed, [](auto& level) { return level && level->NumWon > 0; }));
}

int GetNumberOfWonLevelsInGlade(const ICropDataPart& crops, int cropIndex) {
  auto crop = RecordOf(crops, cropIndex);
  return crop ? GetNumberOfWonLevels(*crop) : 0;
}

bool DidPlayerWinLevelForTheFirstTime(const ICropDataPart& crops, const CropGladeIndex& index) {
  auto level = TryGetPlayerGladeLevelProperty(crops, index);
  // Holds only after the first win has been recorded and until the second one.
  return level && level->NumWon == 1;
}

int GetClosestToFinishGladeIndex(const ICropDataPart& crops) {
  std::optional<int> closest;
  int fewest = 0, lastFinished = 1;
  for (int crop = 1; crop <= MaxGladeCropIndex && crop < int(crops.CropsPlayed.size()); ++crop) {
    if (!AreCropLevelsFinished(crops, crop)) continue;
    // If crop 2 has 12 of 15 levels won and crop 3 has 14, crop 3 is chosen with 1 remaining. On a
    // tie the lower crop stays. A crop without a glade comes out negative and is passed over.
    int remaining = GetNumberOfLevelsInGlade(crop) - GetNumberOfWonLevelsInGlade(crops, crop);
    if (remaining == 0) lastFinished = crop;
    if (remaining > 0 && (!closest || remaining < fewest)) {
      closest = crop;
      fewest = remaining;
    }
  }
  return closest.value_or(lastFinished);
}

const Playfield::Data::LevelPropertyBase* GetOriginalGladeLevelProperty(const Map::Data::MapLevelData& levels,
                                                                        const CropGladeIndex& index) {
  // The index counts from the first crop of the main map, so levels must belong to that crop's
  // map. A negative difference turns into a huge size_t and fails the range check. The pointer
  // returned is valid only as long as levels is.
  auto crop = size_t(index.CropIndex - GetStartCropIndex(MapIndex(GetMapIndexByCropIndex(index.CropIndex))));
  if (crop >= levels.CropFields.size() || size_t(index.Index) >= levels.CropFields[crop].Levels.size()) return nullptr;
  return &levels.CropFields[crop].Levels[size_t(index.Index)].Original;
}

int GetLatestGladeMapIndex(MainMapLevelNumber latestLevel) {
  // A level that has no map counts as being on map 0.
  auto mainMap = MapIndex(TryGetMapIndex(latestLevel).value_or(0));
  return GetGladeMapIndexByCropIndex(GetEndCropIndexFromAssets(mainMap)) + 1;
}

GladeIndexesData GetDefaultGladeIndexesData(const IUnmappedPlayerDataPart& player) {
  return {player.GladeMapIndex, player.GladeScreenIndex};
}

GladeIndexesData GetGladeIndexesData(const RootGladeStatePayload& payload, const IUnmappedPlayerDataPart& player) {
  // The payload counts only as a pair: if either index is -1, both come from the player's data, so
  // map and screen never get mixed.
  if (payload.GladeMapIndex == -1 || payload.GladeScreenIndex == -1) return GetDefaultGladeIndexesData(player);
  return {payload.GladeMapIndex, payload.GladeScreenIndex};
}

void UpdateGladePlayerData(IRepository<IUnmappedPlayerDataPart>& player, GladeIndexesData indexes) {
  Update(player, [&](IUnmappedPlayerDataPart& data) {
    data.GladeMapIndex = indexes.GladeMapIndex;
    data.GladeScreenIndex = indexes.GladeScreenIndex;
  });
}

int GetCurrentGladeCropIndex(const IUnmappedPlayerDataPart& player) {
  // Each screen shows one crop, so map 2 and screen 3 give 20 + 3 = 23. The saved map has to be a
  // glade map, as the start is -1 otherwise.
  return GetStartGladeCropIndex(player.GladeMapIndex) + player.GladeScreenIndex;
}

}  // namespace Features::GoldenGlade
