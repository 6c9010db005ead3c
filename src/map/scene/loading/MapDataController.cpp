/*
 * Prepares all data of a map before it is shown. It first settles the map's index, then loads the
 * configurations and level costs for that index, and last binds them to the holders, which the
 * controller keeps among its resources. The payload carries the decision: ProcessMapRequest writes
 * the index into it, and the later steps read it from there. The funnel nodes opened on the way
 * are nested in InstallMap, which finishes last.
 */
#include "map/scene/loading/MapDataController.h"

#include "base/Log.h"
#include "common/player/world/MapIndex.h"
#include "map/scene/loading/MapAssets.h"

namespace Features::Map {

namespace FunnelNodes = Common::LoadingFunnelNodeNames;

template <class T>
static Ref<T> OrEmpty(Ref<T> config) {
  return config ? config : std::make_shared<T>();
}

Task<> MapDataController::OnInitialize(Ref<Common::RootMapStatePayload> payload, CancellationToken token) {
  Resources().Attach(_use.Assets);
  _use.Funnel->StartNode(FunnelNodes::InstallMap, FunnelNodes::InitRootMapState);
  // This has to end before the loads below, because until then the payload's index may be -1 or a
  // map that can't be shown.
  co_await ProcessMapRequest(payload, token);

  _use.Funnel->StartNode(FunnelNodes::LoadingMapLevelConfig, FunnelNodes::InstallMap);
  auto configs = co_await Children().RunToDisposeForResult(_use.ConfigLoader, payload->MapIndex, {.Token = token});
  GetCancellationToken(token).ThrowIfCancelled();
  _use.Funnel->FinishNode(FunnelNodes::LoadingMapLevelConfig);
  auto costs = co_await LoadProgressLevelsCost(payload->MapIndex, token);

  Resources().Attach(_use.Levels->GetDisposableFromBindObject(configs.Levels));
  Resources().Attach(_use.Costs->GetDisposableFromBindObject(costs));
  // A broken file of lessons costs the lessons, not the map.
  Resources().Attach(_use.Tutorials->GetDisposableFromBindObject(OrEmpty(configs.Tutorials)));
  Resources().Attach(_use.WinStreakTutorials->GetDisposableFromBindObject(OrEmpty(configs.WinStreakTutorials)));
  _use.Funnel->FinishNode(FunnelNodes::InstallMap);
}

/// A player whose level lies on another map sees the end of this one that is nearest to it.
static Common::MapScrollAnchorType AnchorTowardsLevel(const Common::IUnmappedPlayerDataPart& player) {
  using enum Common::MapScrollAnchorType;
  auto map = Common::MapIndex(player.MapIndex);
  int crop = player.LevelIndex.CropIndex;
  // If the map held crops 10 to 19, a level on crop 5 would give Left, one on crop 25 Right, and
  // one on 10 or 19 PlayerMarker.
  return crop < GetStartCropIndex(map) ? Left : crop > GetEndCropIndexFromAssets(map) ? Right : PlayerMarker;
}

Task<> MapDataController::ProcessMapRequest(Ref<Common::RootMapStatePayload> payload, CancellationToken token) {
  _use.Funnel->StartNode(FunnelNodes::ProcessMapRequest, FunnelNodes::InstallMap);
  // An index of -1 asks for the map in the player's record. Only then can the anchor change, and
  // only if it is PlayerMarker; a Left or Right that the caller chose is kept.
  if (payload->MapIndex == -1) {
    auto player = _use.Player->Get();
    payload->MapIndex = player->MapIndex;
    if (payload->MapScrollAnchor == Common::MapScrollAnchorType::PlayerMarker) {
      payload->MapScrollAnchor = AnchorTowardsLevel(*player);
    }
  }
  // A map that can't be shown is replaced by the first one, and the player's record is written
  // after that, so it matches the payload.
  if (!co_await CanShowMap(payload->MapIndex, token)) payload->MapIndex = 0;
  Update(*_use.Player, [&](auto& player) { player.MapIndex = payload->MapIndex; });
  _use.Funnel->FinishNode(FunnelNodes::ProcessMapRequest);
}

Task<bool> MapDataController::CanShowMap(int mapIndex, CancellationToken token) {
  // The range is tested first, so that nothing is looked up or loaded for an index that has no
  // map.
  if (mapIndex < 0 || mapIndex > int(Common::kLastMapIndex)) co_return false;
  bool isDownloaded = co_await IsMapDownloaded(_use.Assets, mapIndex, token);
  // The costs are loaded even when the map's assets are absent. Absent assets only give false,
  // while absent costs also bring up an alert, and the answer waits until that has closed.
  if (co_await LoadProgressLevelsCost(mapIndex, token)) co_return isDownloaded;
  Logger().Error("LevelCost data not found.");
  co_await Children().RunToDispose(_use.Alert, Common::NativeAlertConfig::DownloadFailed(), {.Token = token});
  GetCancellationToken(token).ThrowIfCancelled();
  co_return false;
}

Task<Ref<LevelCost::ProgressLevelCostData>> MapDataController::LoadProgressLevelsCost(int mapIndex,
                                                                                      CancellationToken token) {
  _use.Funnel->StartNode(FunnelNodes::UpdateProgressLevelCost, FunnelNodes::InstallMap);
  auto costs = co_await LevelCost::UpdateProgressLevelCost(Children(), _use.CostLoader, mapIndex, token);
  GetCancellationToken(token).ThrowIfCancelled();  // or a player who quits now would be moved to the first map
  _use.Funnel->FinishNode(FunnelNodes::UpdateProgressLevelCost);
  co_return costs;
}

}  // namespace Features::Map
