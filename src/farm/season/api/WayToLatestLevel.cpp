/*
 * Stores the latest level and its map in the player's data before building the exit, so that both
 * name the same level.
 */
#include "farm/season/api/WayToLatestLevel.h"

#include "common/player/queries/CropQueries.h"
#include "common/player/world/MapIndex.h"

namespace Features::Farm {

StackEntry WayToLatestLevel::Take(Common::GoToMapFlowType flow) {
  auto level = Common::GetLatestLevelIndex(*_crops->Get(), *_player->Get());
  // A crop index below 0 cannot name a map, so crop 0, level 0 is used.
  if (level.CropIndex < 0) level = Common::CropLevelIndex(0, 0);
  Update(*_player, [&](auto& player) {
    player.LevelIndex = level;
    player.MapIndex = Common::GetMapIndexByCropIndex(level.CropIndex);
  });
  auto payload = Common::RootMapStatePayload::ExitToCurrentMap(level, level, -1, flow);
  return StateMachineTools::Exit(_map).WithPayload(std::make_shared<Common::RootMapStatePayload>(payload));
}

}  // namespace Features::Farm
