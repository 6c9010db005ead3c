#include "map/scene/loading/MapPreloadControllers.h"

#include "common/player/queries/CropQueries.h"
#include "map/data/MapAssetKeys.h"
#include "map/scene/loading/MapEntrySteps.h"

namespace Features::Map {

Task<> MapPrewarmController::OnInitialize(CancellationToken token) {
  using namespace Common::LoadingFunnelNodeNames;
  _use.Funnel->StartNode(InitPopupPools, LoadingMap);
  co_await Children().InitAndRun(_use.LevelStart, _use.Canvas->OwnerLink(), token);
  try {
    co_await Children().InitAndRun(_use.Inventory, {}, token);
  } catch (const std::exception&) {  // its windows are loaded when they open
    token.ThrowIfCancelled();
  }
  co_await RunMapEntry(*this, _use.Features, MapEntryPlace::Prewarm, token);
  _use.Funnel->FinishNode(InitPopupPools);
  _use.Progress->FinishSegment(Common::LoadingSegment::InitializePools);
}

Task<> MapAssetsShadowPreloadController::OnInitialize(int mapIndex, CancellationToken) {
  _mapIndex = mapIndex;
  return {};
}

Task<> MapAssetsShadowPreloadController::Running(CancellationToken token) {
  auto map = Common::MapIndex(_mapIndex);
  if (map == Common::kLastMapIndex) return {};
  if (!IsPlayerOnPreloadNextMapPosition(*_use.Player->Get(), *_use.Crops->Get(), map)) return {};
  _use.Preloader->PreloadAsset(Data::GetMapLabel(_mapIndex + 1), token).Forget();
  LevelCost::UpdateProgressLevelCost(Children(), _use.CostLoader, _mapIndex + 1, token).Forget();
  return {};
}

}  // namespace Features::Map
