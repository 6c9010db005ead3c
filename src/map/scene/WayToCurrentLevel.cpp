/*
 * Chooses the entry behind "play" from the player's record: the asset check of another map, a step
 * back, or the popup of the level. The map is tested first, so the other two answers are only
 * reached when the player is on the map shown.
 */
#include "map/scene/WayToCurrentLevel.h"

#include "common/player/queries/CropQueries.h"
#include "common/player/world/MapIndex.h"
#include "engine/graphics/Camera.h"

namespace Features::Map {

StackEntry WayToCurrentLevel::Take() const {
  using StateMachineTools::GoTo;
  auto& player = *_use.Player->Get();
  auto& level = player.LevelIndex;
  if (!IsPlayerOnCurrentMap(player)) {
    using Common::RootMapStatePayload;
    // Old and new level are the same and the star count is the default -1. ExitToCurrentMap leaves
    // MapIndex at -1, so it is filled in afterwards from the level's crop.
    auto map = std::make_shared<RootMapStatePayload>(
        RootMapStatePayload::ExitToCurrentMap(level, level, -1, Common::GoToMapFlowType::Retry));
    map->MapIndex = Common::GetMapIndexByCropIndex(level.CropIndex);
    return GoTo(_use.OtherMap).WithPayload({Common::MapSwitchType::PlayerMarker, std::move(map)});
  }
  if (GetCurrentLevel(player) > GetMaxNumberOfProgressLevels(player)) return StateMachineTools::GoBack();
  // Without a record for the level the popup gets 0 stars.
  auto played = TryGetPlayerLevelProperty(*_use.Crops->Get(), level);
  return GoTo(_use.Proposal)
      .WithPayload(std::make_shared<LevelProposal::MainMapLevelProposalStateEvent>(
          level, played ? int(played->NumStars) : 0, Engine::vec2(0), _use.Canvas->OwnerLink(),
          _use.Canvas->UICamera()));
}

}  // namespace Features::Map
