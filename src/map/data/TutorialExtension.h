#pragma once
#include "common/player/records/PlayerData.h"
#include "map/data/TutorialLevelData.h"

// Whether a level teaches something, and which deal it is replaced by then.

namespace Features::Map::Data {

using Deal = Playfield::Data::LevelPropertyBase;

/// The parts of the player's record that decide about a level's deal.
struct PlayerProgress {
  const Common::IUnmappedPlayerDataPart& Player;
  const Common::ICropDataPart& Crops;
  const Common::ITutorialDataPart& Tutorials;
};

/// The first feature of the deal whose lesson has not been shown.
TutorialType GetTutorialLevelTypeByLevelProperty(const Deal& deal, const Common::ITutorialDataPart& shown);
inline bool IsFeatureBasedTutorialLevel(const Deal& deal, const Common::ITutorialDataPart& shown) {
  return GetTutorialLevelTypeByLevelProperty(deal, shown) != TutorialType::None;
}
/// The player stands on a level that teaches with its own deal, and has never won it.
bool IsIndexBasedTutorialLevel(const PlayerProgress& progress, const TutorialLevelData& tutorials);
bool IsTutorialLevel(const Deal& deal, const PlayerProgress& progress, const TutorialLevelData& tutorials);

/// None for a level that teaches something else.
TutorialType GetWinStreakTutorialType(const Deal& deal, const PlayerProgress& progress,
                                      const TutorialLevelData& tutorials);
TutorialType GetTutorialLevelType(const Deal& deal, const PlayerProgress& progress, const TutorialLevelData& tutorials,
                                  bool isWinStreakSupported);

// None when the configuration lacks the lesson's deal.
Ref<Deal> TryGetTutorialLevelProperty(const TutorialLevelData& tutorials, TutorialType type);
/// Marks the deal as the replacement of a level.
Ref<Deal> TryGetTutorialLevelProperty(const TutorialWinStreakLevelData& tutorials, TutorialType type);

}  // namespace Features::Map::Data
