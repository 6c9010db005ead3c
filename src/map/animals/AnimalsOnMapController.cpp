#include "map/animals/AnimalsOnMapController.h"

#include <algorithm>
#include <limits>
#include <vector>

#include "common/player/queries/CropQueries.h"
#include "common/player/queries/LevelNumbers.h"
#include "common/player/records/CropRecords.h"
#include "common/player/world/MapIndex.h"
#include "engine/scene/Link.h"
#include "net/platform/TaggedLog.h"

namespace Features::AnimalsOnMap {

namespace FunnelNodes = Common::LoadingFunnelNodeNames;
using Holders = std::vector<Engine::Link<Map::Views::BaseOnTheMapHolder>>;

static std::vector<Engine::vec2> PositionsOf(const Holders& holders) {
  std::vector<Engine::vec2> positions;
  for (auto& holder : holders) positions.emplace_back(holder->Owner().WorldPosition());
  return positions;
}

Task<> AnimalsOnMapController::OnInitialize(CancellationToken) {
  _use.Funnel->StartNode(FunnelNodes::InitializationAnimalsOnMap, FunnelNodes::InitRootMapState);
  return {};
}

Task<> AnimalsOnMapController::Running(CancellationToken token) {
  auto player = _use.Player->Get();
  if (IsPlayerOnCurrentMap(*player)) {
    AnimalSpots spots(GetStonePosition(GetLevelOfMarker()), _use.MapObject->ZavOnTheMapHolders.size(), *_use.Random);
    RunPiggyOnMap(spots);
    co_await RunZavOnMap(spots, token);
  }
  _use.Funnel->FinishNode(FunnelNodes::InitializationAnimalsOnMap);
}

void AnimalsOnMapController::RunPiggyOnMap(AnimalSpots& spots) {
  if (!_use.PiggyBank || !_use.PiggyBank->ShouldPiggyAppearOnMap()) return;
  auto player = _use.Player->Get();
  auto holders = _use.MapObject->ZavOnTheMapHolders;
  // The piggy's own spots lie beside the road, where the marker of a player who replays levels would pass.
  bool shouldUseOnlySafeHolders = GetLatestCompletedLevel(*_use.Crops->Get(), *player) > GetCurrentLevel(*player);
  if (!shouldUseOnlySafeHolders) {
    FillBusyPointsList(spots);
    std::ranges::copy(_use.MapObject->PiggyOnTheMapHolders, std::back_inserter(holders));
  }
  if (holders.empty()) return Logger().Warning("Holders for Piggy are not valid");

  using enum AnimalLocationStrategy;
  auto index =
      spots.GetAnimalHolder(PositionsOf(holders), _use.PiggyBank->IsPiggyActive() ? ClosestToPlayer : FirstOnMap);
  Children().Run(_use.Piggy, holders[*index]->OwnerLink()).Forget();
}

Task<> AnimalsOnMapController::RunZavOnMap(AnimalSpots& spots, CancellationToken token) {
  if (GetLatestLevelIndex(*_use.Crops->Get(), *_use.Player->Get()).CropIndex < MinimumZavCropIndex) co_return;
  auto& holders = _use.MapObject->ZavOnTheMapHolders;
  if (holders.empty()) co_return Logger().Warning("Holders for Zav are not valid");
  auto index = spots.GetAnimalHolder(PositionsOf(holders), AnimalLocationStrategy::Random);
  if (!index) co_return;
  co_await Children().Run(_use.Zav, holders[*index]->OwnerLink(), {.Token = token});
#ifndef NDEBUG
  token.ThrowIfCancelled();
  Children().Run(_use.MoveZav, *index).Forget();
#endif
}

void AnimalsOnMapController::FillBusyPointsList(AnimalSpots& spots) {
  auto player = _use.Player->Get();
  auto current = GetLevelOfMarker();
  int firstCrop = Common::GetStartCropIndex(Common::MapIndex(player->MapIndex));
  auto first =
      std::max(GetLevelNumber(*player, Common::CropLevelIndex(firstCrop, 0)), current - BusyLevelsForCheckCount);
  for (auto level = current; level >= first; --level) spots.AddBusyPoint(GetStonePosition(level));
}

Common::MainMapLevelNumber AnimalsOnMapController::GetLevelOfMarker() const {
  auto player = _use.Player->Get();
  int lastCrop = GetEndCropIndexFromAssets(Common::MapIndex(player->MapIndex));
  auto lastOfMap = GetLevelNumber(*player, {lastCrop, std::numeric_limits<int>::max()});
  return std::min(GetCurrentLevel(*player), lastOfMap);
}

Engine::vec2 AnimalsOnMapController::GetStonePosition(Common::MainMapLevelNumber level) {
  auto* stone = GetLevelViewDataByIndex(*_use.View, int(_use.Player->Get()->MapIndex), GetCropLevelIndex(level));
  if (!stone) Logger().Error("Map view data doesn't contain target crop or level data");
  return stone ? stone->Position() : Engine::vec2(0);
}

}  // namespace Features::AnimalsOnMap
