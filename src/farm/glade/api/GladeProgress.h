#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/world/MainMapLevelNumber.h"
#include "farm/glade/api/GladeLayout.h"

namespace Common {
struct RootGladeStatePayload;
}
namespace Features::Map::Data {
struct MapLevelData;
}
namespace Features::Playfield::Data {
struct LevelPropertyBase;
}

// What the player has opened and won in the glades.

namespace Features::GoldenGlade {

// ---- rows
/// Also true when the player has no record of the crop.
bool IsGladeRowCompleted(const Common::ICropDataPart& crops, int cropIndex, int rowIndex);
bool IsGladeRowUnlocked(const Common::ICropDataPart& crops, int cropIndex, int rowIndex);
/// The last row when all are completed; -1 when the first unfinished one is locked.
int GetUnlockedButNotCompletedRowIndex(const Common::ICropDataPart& crops, int cropIndex);
/// The caller stores the record.
void SetGladeRowEnabled(Common::PlayerCropProperty& crop, int cropIndex, int rowIndex);
/// For the win that finishes the glade. Pyramids that were finished elsewhere have no such mark, and their chests are
/// paid. The caller stores the record.
void SetGoldenChestDue(const Common::ICropDataPart& crops, int cropIndex);

// ---- levels
int GetNumberOfWonLevels(const Common::PlayerCropProperty& crop);
int GetNumberOfWonLevelsInGlade(const Common::ICropDataPart& crops, int cropIndex);
bool DidPlayerWinLevelForTheFirstTime(const Common::ICropDataPart& crops, const Common::CropGladeIndex& index);
/// The crop whose open glade lacks the fewest wins; without one, the last that is finished.
int GetClosestToFinishGladeIndex(const Common::ICropDataPart& crops);
/// Looks into the levels of the glade's map, which may lack it.
const Playfield::Data::LevelPropertyBase* GetOriginalGladeLevelProperty(const Map::Data::MapLevelData& levels,
                                                                        const Common::CropGladeIndex& index);

// ---- maps
/// Glade maps up to this one, which lies one beyond the player's, get their downloads and costs.
int GetLatestGladeMapIndex(Common::MainMapLevelNumber latestLevel);

/// A glade map and a page of it.
struct GladeIndexesData {
  std::int32_t GladeMapIndex = 0, GladeScreenIndex = 0;
};
/// Where the player looked last.
GladeIndexesData GetDefaultGladeIndexesData(const Common::IUnmappedPlayerDataPart& player);
/// What the payload asks for, else the default.
GladeIndexesData GetGladeIndexesData(const Common::RootGladeStatePayload& payload,
                                     const Common::IUnmappedPlayerDataPart& player);
void UpdateGladePlayerData(Common::IRepository<Common::IUnmappedPlayerDataPart>& player, GladeIndexesData indexes);
int GetCurrentGladeCropIndex(const Common::IUnmappedPlayerDataPart& player);

}  // namespace Features::GoldenGlade
