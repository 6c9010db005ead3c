/*
 * Leads the player from the map into the glade and fetches what that needs. A request seen by the
 * idle map's part completes it towards the status state, which either enters the glade at once or
 * goes through the download state first. The preload controller works earlier in the background on
 * the same asset list, so that less is missing by then.
 */
#include "farm/glade/entrance/GladeEntrance.h"

#include "farm/glade/rules/GladeAssets.h"
#include "map/hub/api/MapMachine.h"

namespace Features::GoldenGlade {

Task<> GladeAssetStatusState::OnInitialize(Common::RootGladeStatePayload payload, CancellationToken token) {
  constexpr int kLevelCostPackagesCount = 1;
  Resources().Attach(_use.Assets);
  int latest = GetLatestGladeMapIndex(_use.Progress.LatestLevel());
  auto missing = co_await GetAssetList(_use.Assets, latest, token);
  // The payload is bound to the transition here, so the glade gets the same one whether or not a
  // download comes between.
  auto enter = StateMachineTools::Exit(_use.Glade).WithPayload(payload);
  if (missing.empty() && HasActualLevelCostConfigs(latest)) co_return Complete(enter);
  // This is reached with an empty asset list too, when only the level costs are lacking. The costs
  // count as one more package: two missing assets give a maximum of 3.
  Complete(GoTo(_use.Download)
               .Forward()
               .WithPayload({.TargetTransform = _use.Canvas->OwnerLink(),
                             .StateAfterClose = GoBackTo<Common::CoreMapState>(),
                             .StateAfterSuccess = enter,
                             .DownloadData = missing,
                             .MaxPackages = int(missing.size()) + kLevelCostPackagesCount}));
}

bool GladeAssetStatusState::HasActualLevelCostConfigs(int latestMapIndex) const {
  auto& costs = _use.Costs->Config();
  // The range includes the latest map, so 1 checks maps 0 and 1. An entry in either table is
  // enough for a map.
  return std::ranges::all_of(std::views::iota(0, latestMapIndex + 1), [&](int map) {
    return costs.GladeLevelCosts.Contains(map) || costs.GladeRowPrizes.Contains(map);
  });
}

void GladeMapHubPart::Subscribe() {
  Listen(_observer->LoadGladeStateOperationCalled, [this](const Common::RootGladeStatePayload& payload) {
    Complete(StateMachineTools::GoTo(_entrance).WithPayload(payload));
  });
}

Task<> GladeAssetsShadowPreloadController::Running(CancellationToken token) {
  if (!_use.Status->IsFeatureFlagEnabled()) co_return;
  auto level = _use.Progress.LatestLevel();
  bool isNear = level.Index() >= MinLevelIndexForGladeDownloadProcess;
  // At level index 6 only the costs of map 0 are requested and no assets; from index 7 on, both
  // are fetched up to the latest map.
  int latest = isNear ? GetLatestGladeMapIndex(level) : 0;
  Map::Data::LevelCost::UpdateGladeLevelCost(Children(), _use.CostLoader, latest, token).Forget();
  if (!isNear) co_return;
  auto missing = co_await GetAssetList(_use.Assets, latest, token);
  for (auto& package : missing) _use.Preloader->PreloadAsset(package.AssetName, token).Forget();
}

}  // namespace Features::GoldenGlade
