/*
 * Does work ahead of need: one controller readies the popups during the loading, the other fetches
 * the next map while this one is played. The first waits for what it starts, the second for
 * nothing.
 */
#include "map/scene/loading/MapPreloadControllers.h"

#include "common/player/queries/CropQueries.h"
#include "map/data/MapAssetKeys.h"
#include "map/scene/loading/MapEntrySteps.h"

namespace Features::Map {

Task<> MapPrewarmController::OnInitialize(CancellationToken token) {
  using namespace Common::LoadingFunnelNodeNames;
  _use.Funnel->StartNode(InitPopupPools, LoadingMap);
  auto levelStart = Children().InitAndRun(_use.LevelStart, _use.Canvas->OwnerLink(), token);
  auto inventory = Children().InitAndRun(_use.Inventory, {}, token);
  auto features = RunMapEntry(*this, _use.Features, MapEntryPlace::Prewarm, token);
  // All three runs have been started by now. A popup that fails is passed over here, but a failure
  // in the features' run goes up to the caller.
  co_await TryPart(std::move(levelStart));
  co_await TryPart(std::move(inventory));
  // TryPart hides how its child ended, so the token itself is asked whether to go on.
  token.ThrowIfCancelled();
  co_await std::move(features);
  _use.Funnel->FinishNode(InitPopupPools);
  _use.Progress->FinishSegment(Common::LoadingSegment::InitializePools);
}

Task<> MapAssetsShadowPreloadController::Running(CancellationToken token) {
  int mapIndex = Payload();
  auto map = Common::MapIndex(mapIndex);
  // The last map has no next one to fetch.
  if (map == Common::kLastMapIndex) return {};
  if (!IsPlayerOnPreloadNextMapPosition(*_use.Player->Get(), *_use.Crops->Get(), map)) return {};
  _use.Preloader->PreloadAsset(Data::GetMapLabel(mapIndex + 1), token).Forget();
  LevelCost::UpdateProgressLevelCost(Children(), _use.CostLoader, mapIndex + 1, token).Forget();
  return {};
}

}  // namespace Features::Map
