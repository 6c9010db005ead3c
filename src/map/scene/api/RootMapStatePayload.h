#pragma once
#include "common/player/records/CropRecords.h"

namespace Common {

/// Why the map is entered; it chooses the states that come first there.
enum class GoToMapFlowType {
  Default,
  ExitFromPlayfield,
  Retry,
  Next,
  GoToMap,
  SignIn,
  ExitFromFarmOutOfGems,
  ExitFromDecoStoreInfo,
  ExitFromAlbumToStore
};
/// Where the map scrolls to first.
enum class MapScrollAnchorType { PlayerMarker, Left, Right };
enum class MapSwitchType { Default, Button, PlayerMarker, MoveAfterMapFinish };

/// The map's root state takes it as a Ref: it writes the map back that it has loaded.
struct RootMapStatePayload {
  std::int32_t MapIndex = -1;  ///< -1: the one that the player record knows
  GoToMapFlowType GoToMapType = GoToMapFlowType::Default;
  MapScrollAnchorType MapScrollAnchor = MapScrollAnchorType::PlayerMarker;
  CropLevelIndex OldCropLevelIndex{-1, -1};  ///< where the player comes from
  std::int32_t OldStarsCount = -1;           ///< that level's, before it was played
  Common::CropLevelIndex CropLevelIndex{0, 0};
  bool ShouldBeSavedCurrentLevelIndexInPlayerData = false;

  static RootMapStatePayload Entering(GoToMapFlowType type) { return {.GoToMapType = type}; }
  static RootMapStatePayload ToPlayerMarkerMap(std::int32_t mapIndex) { return {.MapIndex = mapIndex}; }
  static RootMapStatePayload ToNextMap(std::int32_t mapIndex, GoToMapFlowType type) {
    return {.MapIndex = mapIndex, .GoToMapType = type, .MapScrollAnchor = MapScrollAnchorType::Left};
  }
  static RootMapStatePayload ToPrevMap(std::int32_t mapIndex, GoToMapFlowType type) {
    return {.MapIndex = mapIndex, .GoToMapType = type, .MapScrollAnchor = MapScrollAnchorType::Right};
  }
  static RootMapStatePayload ExitToCurrentMap(const Common::CropLevelIndex& from, const Common::CropLevelIndex& to,
                                              std::int32_t fromStarsCount, GoToMapFlowType type) {
    return {.GoToMapType = type,
            .OldCropLevelIndex = from,
            .OldStarsCount = fromStarsCount,
            .CropLevelIndex = to,
            .ShouldBeSavedCurrentLevelIndexInPlayerData = true};
  }
};
/// What a door to the map takes.
inline Ref<RootMapStatePayload> EnteringMap(GoToMapFlowType type) {
  return std::make_shared<RootMapStatePayload>(RootMapStatePayload::Entering(type));
}

}  // namespace Common
