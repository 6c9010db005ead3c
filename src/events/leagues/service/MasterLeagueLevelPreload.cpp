#include "events/leagues/service/MasterLeagueLevelPreload.h"

#include "map/data/MapAssetKeys.h"

namespace Features::MasterLeagues {

using Map::Data::GetMapConfigKey;

Task<bool> MasterLeaguePreloadMapConfigsController::ShouldPreloadMapConfig(int mapIndex,
                                                                           CancellationToken token) const {
  bool isMissing = co_await _preloader->NeedToPreloadAsset(GetMapConfigKey(mapIndex), token);
  co_return isMissing && !_preloader->IsPreloadInProcess(GetMapConfigKey(mapIndex));
}

Task<bool> MasterLeaguePreloadMapConfigsController::IsConfigLoaded(int mapIndex, CancellationToken token) const {
  co_return !co_await _preloader->NeedToPreloadAsset(GetMapConfigKey(mapIndex), token);
}

void MasterLeaguePreloadMapConfigsController::PreloadMapConfig(int mapIndex, CancellationToken token) const {
  _preloader->PreloadAsset(GetMapConfigKey(mapIndex), std::move(token)).Forget();
}

Task<> MasterLeagueLevelConfigsPreloadController::OnInitialize(CancellationToken token) {
  Listen(_leagues->LeagueDataUpdated, [this, token = GetCancellationToken(token)](ContestTag tag) {
    if (tag == ContestTag::MastersLeague && _leagues->GetLeagueData(tag)->IsActive()) TryPreload(token).Forget();
  });
  return {};
}

Task<> MasterLeagueLevelConfigsPreloadController::TryPreload(CancellationToken token) {
  auto level = _levels->GetLevelOfRound();
  auto map = Common::TryGetMapIndex(level);
  if (!map || !co_await _maps->ShouldPreloadMapConfig(*map, token)) co_return;
  Logger().Information("Try preload map " + std::to_string(*map) + " config for Master league level " +
                       std::to_string(level.Number()));
  _maps->PreloadMapConfig(*map, token);
}

Task<> MasterLeagueConfigsPreloadController::OnInitialize(CancellationToken token) {
  using namespace Map::Data;
  token = GetCancellationToken(token);
  auto tutorials = Children().RunForQuickResult(_use.TutorialLoader, {}, token);
  auto winStreak = Children().RunForQuickResult(_use.WinStreakTutorialLoader, {}, token);
  auto costs = LevelCost::UpdateProgressLevelCost(Children(), _use.CostLoader, int(Common::kLastMapIndex), token);
  auto share = [this](auto& holder, auto object) {
    using T = typename decltype(object)::element_type;
    Resources().Attach(holder->GetDisposableFromBindObject(object ? object : std::make_shared<T>()));
  };
  share(_use.Tutorials, co_await std::move(tutorials));
  share(_use.WinStreakTutorials, co_await std::move(winStreak));
  auto loaded = co_await std::move(costs);
  if (!loaded) LevelCost::ThrowUpdateLevelCostException(token);  // without costs the levels would be free
  share(_use.Costs, loaded);
  share(_use.Levels, std::make_shared<MapLevelData>());
}

}  // namespace Features::MasterLeagues
