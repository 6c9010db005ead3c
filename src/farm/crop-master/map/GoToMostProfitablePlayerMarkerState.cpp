/*
 * Picks a level in the player's latest crop, stores it as the player's level and scrolls the map
 * to it. Then it puts the level's popup and the marker state in its own place, both told of the
 * same level.
 */
#include "farm/crop-master/map/GoToMostProfitablePlayerMarkerState.h"

#include "common/player/queries/CropQueries.h"
#include "common/player/world/GameConstants.h"
#include "engine/graphics/Camera.h"

namespace Features::CropMaster {

Common::CropLevelIndex GetMostProfitableLevelInLatestCrop(const Common::ICropDataPart& crops,
                                                          const Common::IUnmappedPlayerDataPart& player) {
  int crop = Common::GetLatestLevelIndex(crops, player).CropIndex;
  auto& levels = Common::TryGetPlayerCropProperty(crops, Common::CropLevelIndex{crop, 0})->LevelsPlayed;
  int opened = int(levels.size());
  // Some levels are still closed, so the newest open one is taken: with 7 open of 10 that is index
  // 6.
  if (opened < Common::GameConstants::ProgressLevelsPerCrop()[size_t(crop)]) return {crop, opened - 1};
  // The first of equals wins: stars of 3, 1, 2, 1 give index 1.
  auto poorest = std::ranges::min_element(levels, {}, [](auto& level) { return int(level->NumStars); });
  return {crop, int(poorest - levels.begin())};
}

Task<StackInstruction> GoToMostProfitablePlayerMarkerState::RunningForResult(CancellationToken token) {
  auto level = GetMostProfitableLevelInLatestCrop(*_use.Crops->Get(), *_use.Player->Get());
  auto* stone = Map::Data::GetLevelViewDataByIndex(*_use.View, int(_use.Player->Get()->MapIndex), level);
  // Without view data for the level there is no place to scroll to. Leaving here keeps the
  // player's record as it was.
  if (!stone) co_return GoBack();
  // Stored before the scroll, so a cancelled scroll doesn't undo the choice.
  Update(*_use.Player, [&](auto& player) { player.LevelIndex = level; }, Common::UpdateReasonType::Common);
  co_await Children().Run(_use.Scroll, {stone->Position(), CrateToLevelTransitionDuration}, {.Token = token});
  token.ThrowIfCancelled();

  // A level without a record is proposed with 0 stars.
  auto played = Common::TryGetPlayerLevelProperty(*_use.Crops->Get(), level);
  LevelProposal::MainMapLevelProposalStateEvent request(level, played ? int(played->NumStars) : 0, stone->Position(),
                                                        _use.Canvas->OwnerLink(), _use.Canvas->UICamera());
  // The popup takes this state's place: one that fails goes back, and would be asked for again for ever.
  StackInstruction steps;
  steps.Many = {GoTo(_use.Proposal).Forward().WithPayload(request.Copy()), GoTo(_use.Marker).WithPayload(request)};
  co_return steps;
}

}  // namespace Features::CropMaster
