#pragma once
#include "base/Task.h"
#include "common/data/GameModes.h"
#include "common/player/queries/LevelNumbers.h"

// What the player has opened, won and finished on the map. Those that change a record leave storing it to the caller.

namespace Common {

enum class WheelState { Opened, Opening, Closed };

// ---- the latest levels; (-1, -1) is none
CropLevelIndex GetLatestLevelIndex(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData);
MainMapLevelNumber GetLatestLevel(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData);
CropLevelIndex GetLatestCompletedCropLevelIndex(const ICropDataPart& cropData,
                                                const IUnmappedPlayerDataPart& playerData);
MainMapLevelNumber GetLatestCompletedLevel(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData);
/// Everything that the player may reach is won.
bool IsLastLevelFinished(const IUnmappedPlayerDataPart& playerData, const ICropDataPart& cropData);
/// The player stands in the crop of the latest level.
bool IsLatestOpenedCrop(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData);

// ---- records; none where there isn't one
Ref<PlayerCropProperty> TryGetPlayerCropProperty(const ICropDataPart& cropData, const CropArrayIndex& index);
Ref<PlayerLevelProperty> TryGetPlayerLevelProperty(const ICropDataPart& cropData, const CropLevelIndex& index);
Ref<PlayerLevelProperty> TryGetPlayerLevelProperty(const ICropDataPart& cropData, MainMapLevelNumber level);
Ref<PlayerLevelProperty> TryGetPlayerLevelProperty(const DirtyList<Ref<PlayerLevelProperty>>& levels, int index);
Ref<PlayerLevelProperty> TryGetPlayerGladeLevelProperty(const ICropDataPart& cropData, const CropGladeIndex& index);
// The same where there must be one: they fail without.
Ref<PlayerLevelProperty> GetPlayerLevelProperty(const ICropDataPart& cropData, const CropLevelIndex& index);
Ref<PlayerLevelProperty> GetPlayerLevelProperty(const ICropDataPart& cropData, const CropGladeIndex& index);
/// The level lies on the main map or in a glade, by the class that the index was made as.
Ref<PlayerLevelProperty> GetPlayerLevelProperty(const ICropDataPart& cropData, const CropArrayIndex& index);
Ref<PlayerLevelProperty> GetPlayerGladeLevelProperty(const ICropDataPart& cropData, const CropGladeIndex& index);
/// The player's level on the map, or else the league's round, is in its first try.
bool IsFirstTry(GameLevelType played, const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData);
bool IsLevelEnabled(const ICropDataPart& cropData, const CropLevelIndex& index);

// ---- opening
/// Makes the records up to this level. Earlier crops get all of theirs.
void ExpandCropsPlayed(ICropDataPart& cropData, const CropLevelIndex& index);
void ExpandCropsPlayed(ICropDataPart& cropData, const CropGladeIndex& index);
void EnableNextLevelIndex(ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData,
                          const CropLevelIndex& index);

// ---- how far
std::int64_t GetNumberOfLevelStars(const ICropDataPart& cropData);
struct GladeLevelsInfo {
  int Won = 0;
  std::int64_t Stars = 0;
};
GladeLevelsInfo GetPlayerGoldenGladeLevelsInfo(const ICropDataPart& cropData);
bool AreCropLevelsFinished(const ICropDataPart& cropData, int cropIndex);
bool AreCropGladeFinished(const ICropDataPart& cropData, int cropIndex);
/// The last crop is finished, and nobody has shown that the next one opens.
bool IsRequireCropToUnlock(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData);
bool ShouldSkipLevelProposal(const ICropDataPart& cropData, const ITutorialDataPart& tutorialData,
                             const IUnmappedPlayerDataPart& playerData);
/// 0 to 2 earlier maps that still can be shown.
int GetLeftMapsToShowCount(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData);
bool IsHarvestEnabled(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData);
/// The level at which the player stands lies on the map that is shown.
bool IsPlayerOnCurrentMap(const IUnmappedPlayerDataPart& playerData);
/// The map ends so soon that the next one should be loaded.
bool IsPlayerOnPreloadNextMapPosition(const IUnmappedPlayerDataPart& playerData, const ICropDataPart& cropData,
                                      MapIndex currentMap);

// ---- lucky wheels, counted from 1 on each map
int GetNextWheelNumber(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData);  ///< -1: none
WheelState GetWheelState(const IUnmappedPlayerDataPart& playerData, const ICropDataPart& cropData, int wheelNumber);
bool IsNextWheelStateOpening(const ICropDataPart& cropData, const IUnmappedPlayerDataPart& playerData);

// ---- names in the selected language
Task<std::string> GetCropName(int cropIndex, int count);
inline Task<std::string> GetCropPluralName(int cropIndex) { return GetCropName(cropIndex, 0); }
inline Task<std::string> GetCropSingularName(int cropIndex) { return GetCropName(cropIndex, 1); }
Task<std::string> GetCurrentCropPluralName(Ref<const ICropDataPart> cropData,
                                           Ref<const IUnmappedPlayerDataPart> playerData);

}  // namespace Common
