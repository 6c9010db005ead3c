#pragma once
#include "common/player/world/MainMapLevelNumber.h"
#include "map/data/MapLevelData.h"
#include "map/data/TutorialExtension.h"

// Which deal a level plays for this player. A deal is the configuration's own, never a copy, and keeps the
// configuration alive. All answer none for a level that the configuration lacks.

namespace Features::Map::Data {

/// What a map's deals are chosen from. While a map is shown the container fills it: `MapLevelsNeeds Levels;`
struct MapLevelsNeeds {
  Ref<MapLevelData> Levels;
  Ref<TutorialLevelData> Tutorials;
  Ref<TutorialWinStreakLevelData> WinStreakTutorials;
};

/// The deal to play: a lesson's in place of a level with a new feature, the alternative of a level that is done with.
/// The dog's rewards that the player has collected there are restored into it.
Ref<Deal> TryGetLevelProperty(const MapLevelsNeeds& map, const PlayerProgress& progress, bool isWinStreakSupported,
                              const Common::CropLevelIndex& level);
/// The main deal, replaced only by a lesson of the win streak. `played` may be none.
Ref<Deal> TryGetOriginalLevelProperty(const MapLevelsNeeds& map, const PlayerProgress& progress,
                                      const Common::PlayerLevelProperty* played, bool isWinStreakSupported,
                                      const Common::CropLevelIndex& level);

/// The main deal and the alternatives. Only the crop's place on its own map counts, whichever map `levels` is of.
Ref<Playfield::Data::LevelProperty> TryGetLevelPropertyWithAlternatives(const Ref<MapLevelData>& levels,
                                                                        Common::MainMapLevelNumber level);
Ref<Deal> TryGetLevelPropertyOriginal(const Ref<MapLevelData>& levels, Common::MainMapLevelNumber level);

/// Glades have no lessons and none of the dog's rewards.
Ref<Deal> TryGetGoldenGladeLevel(const Ref<MapLevelData>& glade, const Common::IUnmappedPlayerDataPart& player,
                                 const Common::ICropDataPart& crops, const Common::CropGladeIndex& level);

/// The level was won, and none of the dog's rewards is left in its main deal.
bool ShouldUseAlternativeLevel(const Common::PlayerLevelProperty* played, const Playfield::Data::LevelProperty& level,
                               const Common::IUnmappedPlayerDataPart& player);
void TryRestoreBoneRewardsProperty(Deal& deal, const Common::PlayerLevelProperty* played, std::int64_t group);

}  // namespace Features::Map::Data
