/*
 * Answers questions about the player's progress from CropsPlayed, a list of crops that each hold a
 * list of levels and one of glades, and makes missing records in it. Most answers about progress
 * start from the latest open level, which FindLatest seeks from the end of the list; maps, wheels
 * and unlocking derive from its crop. The TryGet functions give null for an address outside the
 * lists, the Get functions throw. ExpandCropsPlayed must run before a record behind the end of a
 * list is used, as EnableNextLevelIndex does.
 */
#include "common/player/queries/CropQueries.h"

#include "base/Errors.h"
#include "common/localization/Localization.h"
#include "common/player/records/LeagueRecords.h"

namespace Common {
namespace {
using LevelList = DirtyList<Ref<PlayerLevelProperty>>;

// Goes down from the last crop that counts, and from its last level; of the crop behind the last one that the player
// may reach only the first `levelsAfterLast` levels.
template <class F>
CropLevelIndex FindLatest(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData,
                          size_t levelsAfterLast, F fits) {
  int afterLast = GetMaxProgressCropIndex(playerData) + 1;
  // Starting at the smaller of the two keeps the index inside the list and passes over crops
  // further behind. An empty list starts at -1, so the loop does not run.
  for (int crop = std::min(int(cropData.CropsPlayed.size()) - 1, afterLast); crop >= 0; --crop) {
    auto& record = cropData.CropsPlayed[size_t(crop)];
    // Gaps and crops without a type do not end the search; it goes on with the crop before.
    if (!record || record->CropType == CropType::NONE) continue;
    size_t count = record->LevelsPlayed.size();
    if (crop == afterLast) count = std::min(count, levelsAfterLast);
    // Compares before it counts down, so the body sees count - 1 down to 0 and an empty list is
    // skipped, although size_t cannot go below 0.
    for (size_t level = count; level-- > 0;) {
      auto& played = record->LevelsPlayed[level];
      if (played && fits(*played)) return {crop, int(level)};
    }
  }
  // Nothing fits. Callers that subtract 1 from the crop get -2, which they must treat as no crop.
  return {-1, -1};
}

// Fills up with real records first, so that the resize below only ever cuts; growing by resize
// alone would leave null pointers. Surplus records at the end are dropped.
void SetSize(LevelList& levels, size_t count) {
  while (levels.size() < count) levels.Add(std::make_shared<PlayerLevelProperty>());
  levels.resize(count);
}

// Makes the records up to the address: all levels of earlier crops and this crop's up to this one.
void Expand(ICropDataPart& cropData, const CropArrayIndex& index, LevelList PlayerCropProperty::* levels,
            std::span<const int> levelsPerCrop) {
  // For the address crop 2, level 3 and an empty list, this makes three crops, fills crops 0 and 1
  // to their full number of levels and gives crop 2 four levels.
  auto& crops = cropData.CropsPlayed;
  auto crop = size_t(index.CropIndex);
  // Earlier crops are brought to their full number only when the list of crops grows. If the crop
  // is already there, they stay as they are.
  if (crop >= crops.size()) {
    while (crops.size() <= crop) crops.Add(std::make_shared<PlayerCropProperty>());
    // Crops behind the end of the table have no known number of levels and get none here.
    for (size_t earlier = 0; earlier < std::min(crop, levelsPerCrop.size()); ++earlier) {
      SetSize((*crops[earlier]).*levels, size_t(levelsPerCrop[earlier]));
    }
  }
  auto& own = (*crops[crop]).*levels;
  // Only grows: an address in the middle of the crop must not cut off the records behind it.
  if (size_t(index.Index) >= own.size()) SetSize(own, size_t(index.Index) + 1);
  // The very first level is open from the start, without a win before it. Crop 0 exists by now, as
  // the list reaches at least up to the address.
  auto& first = (*crops[0]).*levels;
  if (!first.empty() && !first[0]->IsEnabled) first[0]->IsEnabled = true;
}

// A crop for which the table gives 0 levels is not finished, and neither is one with fewer records
// than the table asks for. Records beyond that number are not looked at. The crop's record itself
// must not be null.
bool AreFinished(const ICropDataPart& cropData, int cropIndex, LevelList PlayerCropProperty::* levels,
                 std::span<const int> levelsPerCrop) {
  if (cropIndex < 0 || size_t(cropIndex) >= std::min(cropData.CropsPlayed.size(), levelsPerCrop.size())) return false;
  auto& played = (*cropData.CropsPlayed[size_t(cropIndex)]).*levels;
  auto count = levelsPerCrop[size_t(cropIndex)];
  return count > 0 && played.size() >= size_t(count) &&
         std::all_of(played.begin(), played.begin() + count, [](auto& level) { return level->NumWon != 0; });
}

MapIndex ShownMap(const IUnmappedPlayerDataPart& playerData) { return MapIndex(playerData.MapIndex); }

// Ends with the bracket that the callers' messages open.
std::string PlaceText(const CropArrayIndex& index) {
  return std::to_string(index.CropIndex) + ", Index: " + std::to_string(index.Index) + ")";
}
}  // namespace

// The 1 lets the first level behind the last crop count, for that one opens when the player has
// won everything. IsLastLevelFinished relies on it.
CropLevelIndex GetLatestLevelIndex(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData) {
  return FindLatest(cropData, playerData, 1, [](auto& level) { return bool(level.IsEnabled); });
}
MainMapLevelNumber GetLatestLevel(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData) {
  return GetLevelNumber(playerData, GetLatestLevelIndex(cropData, playerData));
}
// Unlike the search for the latest open level, this one sets no limit in the crop behind the last,
// and the level must also have been won.
CropLevelIndex GetLatestCompletedCropLevelIndex(const ICropDataPart& cropData,
                                                const IUnmappedPlayerDataPart& playerData) {
  return FindLatest(cropData, playerData, SIZE_MAX, [](auto& level) { return level.IsEnabled && level.NumWon > 0; });
}
MainMapLevelNumber GetLatestCompletedLevel(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData) {
  return GetLevelNumber(playerData, GetLatestCompletedCropLevelIndex(cropData, playerData));
}
// With N progress levels, the latest open level gets beyond N only when the first level of the
// next crop is open.
bool IsLastLevelFinished(const IUnmappedPlayerDataPart& playerData, const ICropDataPart& cropData) {
  return GetLatestLevel(cropData, playerData) > GetMaxNumberOfProgressLevels(playerData);
}
bool IsLatestOpenedCrop(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData) {
  return playerData.LevelIndex.CropIndex == GetLatestLevelIndex(cropData, playerData).CropIndex;
}

// Null means either that the address is outside the list or that the list holds a null there.
Ref<PlayerCropProperty> TryGetPlayerCropProperty(const ICropDataPart& cropData, const CropArrayIndex& index) {
  bool isThere = index.CropIndex >= 0 && size_t(index.CropIndex) < cropData.CropsPlayed.size();
  return isThere ? cropData.CropsPlayed[size_t(index.CropIndex)] : nullptr;
}
Ref<PlayerLevelProperty> TryGetPlayerLevelProperty(const LevelList& levels, int index) {
  return index >= 0 && size_t(index) < levels.size() ? levels[size_t(index)] : nullptr;
}
Ref<PlayerLevelProperty> TryGetPlayerLevelProperty(const ICropDataPart& cropData, const CropLevelIndex& index) {
  auto crop = TryGetPlayerCropProperty(cropData, index);
  return crop ? TryGetPlayerLevelProperty(crop->LevelsPlayed, index.Index) : nullptr;
}
Ref<PlayerLevelProperty> TryGetPlayerLevelProperty(const ICropDataPart& cropData, MainMapLevelNumber level) {
  return TryGetPlayerLevelProperty(cropData, GetCropLevelIndex(level));
}
Ref<PlayerLevelProperty> TryGetPlayerGladeLevelProperty(const ICropDataPart& cropData, const CropGladeIndex& index) {
  auto crop = TryGetPlayerCropProperty(cropData, index);
  return crop ? TryGetPlayerLevelProperty(crop->GladesPlayed, index.Index) : nullptr;
}
Ref<PlayerLevelProperty> GetPlayerLevelProperty(const ICropDataPart& cropData, const CropLevelIndex& index) {
  if (auto level = TryGetPlayerLevelProperty(cropData, index)) return level;
  throw ArgumentError("Unable to get progress level property for (LevelIndex: " + PlaceText(index), "cropArrayIndex");
}
Ref<PlayerLevelProperty> GetPlayerLevelProperty(const ICropDataPart& cropData, const CropGladeIndex& index) {
  if (auto level = TryGetPlayerGladeLevelProperty(cropData, index)) return level;
  throw ArgumentError("Unable to get glade level property for (LevelIndex: " + PlaceText(index), "cropArrayIndex");
}
// The kind stored in the address decides between the list of levels and that of glades, as both
// use the same pair of numbers. Any other kind throws.
Ref<PlayerLevelProperty> GetPlayerLevelProperty(const ICropDataPart& cropData, const CropArrayIndex& index) {
  using Kinds = CropArrayIndex::Kinds;
  if (index.Kind == Kinds::CropLevelIndex) return GetPlayerLevelProperty(cropData, GetCropLevelIndex(index));
  if (index.Kind == Kinds::CropGladeIndex) return GetPlayerLevelProperty(cropData, GetCropGladeIndex(index));
  throw ArgumentOutOfRange("cropArrayIndex", ToText(index.Kind),
                           "Expecting to receive CropLevelIndex or CropGladeIndex but found " + ToText(index.Kind));
}
// Finds the same record as the overload for CropGladeIndex, but a missing one throws
// InvalidOperation instead of ArgumentError.
Ref<PlayerLevelProperty> GetPlayerGladeLevelProperty(const ICropDataPart& cropData, const CropGladeIndex& index) {
  if (auto level = TryGetPlayerGladeLevelProperty(cropData, index)) return level;
  throw InvalidOperation("Unable to get player level property for (CropIndex: " + PlaceText(index));
}
// Must be asked after the start has been counted: NumStarted is 1 during the first try, while 0
// and 2 both give false. The league keeps a flag of its own, and without league data the answer is
// false.
bool IsFirstTry(GameLevelType played, const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData) {
  auto& league = playerData.LeagueInfo;
  if (played == GameLevelType::MastersLeague) return league && league->FirstStartPerLeague;
  auto record = TryGetPlayerLevelProperty(cropData, playerData.LevelIndex);
  return record && record->NumStarted == 1;
}
bool IsLevelEnabled(const ICropDataPart& cropData, const CropLevelIndex& index) {
  auto level = TryGetPlayerLevelProperty(cropData, index);
  return level && level->IsEnabled;
}

// An invalid address changes nothing. Otherwise all crops get their type from their place in the
// list, not just the new ones; those beyond the known types get NONE, which FindLatest passes
// over.
void ExpandCropsPlayed(ICropDataPart& cropData, const CropLevelIndex& index) {
  if (!index.IsValid()) return;
  Expand(cropData, index, &PlayerCropProperty::LevelsPlayed, GameConstants::ProgressLevelsPerCrop());
  int crop = 0;
  for (auto& record : cropData.CropsPlayed) {
    record->SetCropType(crop < static_cast<int>(CropType::NUM_CROP_TYPES) ? CropType(crop) : CropType::NONE);
    ++crop;
  }
}
// Makes glade records only and leaves the crop types to the overload for levels.
void ExpandCropsPlayed(ICropDataPart& cropData, const CropGladeIndex& index) {
  if (index.IsValid()) {
    Expand(cropData, index, &PlayerCropProperty::GladesPlayed, GameConstants::GladeLevelsPerCrop());
  }
}
void EnableNextLevelIndex(ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData,
                          const CropLevelIndex& index) {
  auto next = GetNextIndex(playerData, index);
  // Has to come first, because GetPlayerLevelProperty throws if the record does not exist.
  ExpandCropsPlayed(cropData, next);
  GetPlayerLevelProperty(cropData, next)->IsEnabled = true;
}

// Expects crops and levels without null entries, as ExpandCropsPlayed makes them.
std::int64_t GetNumberOfLevelStars(const ICropDataPart& cropData) {
  std::int64_t stars = 0;
  for (auto& crop : cropData.CropsPlayed) {
    for (auto& level : crop->LevelsPlayed) stars += level->NumStars;
  }
  return stars;
}
GladeLevelsInfo GetPlayerGoldenGladeLevelsInfo(const ICropDataPart& cropData) {
  GladeLevelsInfo info;
  for (auto& crop : cropData.CropsPlayed) {
    for (auto& level : crop->GladesPlayed) {
      // Counts a level once, however often it was won.
      if (level->NumWon > 0) ++info.Won;
      info.Stars += level->NumStars;
    }
  }
  return info;
}
bool AreCropLevelsFinished(const ICropDataPart& cropData, int cropIndex) {
  return AreFinished(cropData, cropIndex, &PlayerCropProperty::LevelsPlayed, GameConstants::ProgressLevelsPerCrop());
}
bool AreCropGladeFinished(const ICropDataPart& cropData, int cropIndex) {
  return AreFinished(cropData, cropIndex, &PlayerCropProperty::GladesPlayed, GameConstants::GladeLevelsPerCrop());
}
// Looks at the crop before the latest open one: with the latest level in crop 4, crop 3 must be
// finished and its unlocking not yet shown. In crop 0 this gives -1, for which
// AreCropLevelsFinished is false; that check must stay on the left, since it guards the list
// access on the right.
bool IsRequireCropToUnlock(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData) {
  int crop = GetLatestLevelIndex(cropData, playerData).CropIndex - 1;
  return AreCropLevelsFinished(cropData, crop) && !cropData.CropsPlayed[size_t(crop)]->CropUnlockedShown;
}
bool ShouldSkipLevelProposal(const ICropDataPart& cropData, const ITutorialDataPart& tutorialData,
                             const IUnmappedPlayerDataPart& playerData) {
  return tutorialData.TutorialLevel5HelpShown && IsRequireCropToUnlock(cropData, playerData);
}
int GetLeftMapsToShowCount(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData) {
  int map = playerData.MapIndex;
  int crop = GetLatestLevelIndex(cropData, playerData).CropIndex - 1;
  // The shown map may be at most two ahead of the map of the crop before the latest. With that
  // crop on map 3, map 5 gives 2, while map 6 gives 0.
  if (crop < 0 || map <= 0 || map - GetMapIndexByCropIndex(crop) >= 3) return 0;
  return map == 1 ? 1 : 2;
}
bool IsHarvestEnabled(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData) {
  constexpr MainMapLevelNumber kHarvestTutorialLevel{5};
  return GetLatestLevel(cropData, playerData) >= kHarvestTutorialLevel;
}
// A crop behind the last integrated one belongs to no map's range, so the player counts as being
// on whichever map is shown.
bool IsPlayerOnCurrentMap(const IUnmappedPlayerDataPart& playerData) {
  int crop = playerData.LevelIndex.CropIndex;
  auto map = ShownMap(playerData);
  return crop > GameConstants::GetLastIntegratedCrop() ||
         (GetStartCropIndex(map) <= crop && crop <= GetEndCropIndexFromAssets(map));
}
// Compares with the first level of the map's last crop. If that is level 100, the answer is true
// from level 90 on.
bool IsPlayerOnPreloadNextMapPosition(const IUnmappedPlayerDataPart& playerData, const ICropDataPart& cropData,
                                      MapIndex currentMap) {
  constexpr int kLevelsAhead = 10;
  auto lastCrop = GetLevelNumber(playerData, {GetEndCropIndexFromAssets(currentMap), 0});
  return GetLatestLevel(cropData, playerData) >= lastCrop - kLevelsAhead;
}

// Wheels of a map are numbered from 1: with a start index of 3, crop 5 has wheel 3. If the latest
// crop is on another map than the shown one, the result is -1, which GetWheelState takes as
// Closed.
int GetNextWheelNumber(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData) {
  int crop = GetLatestLevelIndex(cropData, playerData).CropIndex;
  if (GetMapIndexByCropIndex(crop) != playerData.MapIndex) return -1;
  return crop - GetWheelStartIndexForMap(ShownMap(playerData)) + 1;
}
WheelState GetWheelState(const IUnmappedPlayerDataPart& playerData, const ICropDataPart& cropData, int wheelNumber) {
  if (wheelNumber <= 0) return WheelState::Closed;
  // Reverses the reckoning of GetNextWheelNumber: wheel 3 with a start index of 3 leads back to
  // crop 5.
  int crop = wheelNumber + GetWheelStartIndexForMap(ShownMap(playerData)) - 1;
  auto before = TryGetPlayerLevelProperty(cropData, CropLevelIndex(crop, GetLevelIndexForWheelInCrop(crop)));
  if (!before) return WheelState::Closed;
  // The level was found in this crop, so the crop exists and needs no check. A wheel already
  // played stays Opened, whatever the level's record says.
  if (cropData.CropsPlayed[size_t(crop)]->WheelPlayed) return WheelState::Opened;
  return before->IsEnabled && before->NumWon > 0 ? WheelState::Opening : WheelState::Closed;
}
bool IsNextWheelStateOpening(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData) {
  return GetWheelState(playerData, cropData, GetNextWheelNumber(cropData, playerData)) == WheelState::Opening;
}

// Tables are numbered from 1, so a crop on map index 0 is looked up in Map1_Crops. The count goes
// along as an argument of the translation.
Task<std::string> GetCropName(int cropIndex, int count) {
  auto table = "Map" + std::to_string(GetMapIndexByCropIndex(cropIndex) + 1) + "_Crops";
  return GetTranslation(ToText(CropType(cropIndex)), table, {std::int64_t(count)});
}
// Both records are read before the task is returned, and only the crop's number is passed on.
// Later progress does not change which name comes back.
Task<std::string> GetCurrentCropPluralName(Ref<const ICropDataPart> cropData,
                                           Ref<const IUnmappedPlayerDataPart> playerData) {
  return GetCropPluralName(GetLatestLevelIndex(*cropData, *playerData).CropIndex);
}

}  // namespace Common
