/*
 * Binds the shop and Mpp into the container. InstallStore makes the views known, prepares their
 * prefabs and downloads, and binds the services and states that a visit is built from; InstallMpp
 * does the smaller part for Mpp. Each state then joins a chain together with a function that turns
 * the chain's own data into the state's payload.
 */
#include "store/shop/StoreInstaller.h"

#include "assets/pools/GlobalPrewarmPrefabsController.h"
#include "engine/scene/ComponentType.h"
#include "map/hub/api/MapChain.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "store/shop/StorePopupState.h"
#include "store/shop/StoreRootState.h"
#include "store/shop/promo/MppState.h"

namespace Features::Store {

static void SetUpDownloads(Container& container) {
  using Common::AssetService::SetupDynamicFeature;
  container.Bind<StoreAssetNameResolver>().Single();
  container.Bind<StoreBadgesAssetsNameResolver>().Single();
  container.Bind<MonetizationAreaAssetNameResolver>().Single();
  // The three features with a fixed key name their asset here. The two set up after them preload
  // through a resolver instead, as their asset names come from the server.
  SetupDynamicFeature<StoreSkinAssets>(container).WithOfflineMode().WithPreload(StoreSkinAssets::AssetKey).Install();
  SetupDynamicFeature<StoreBundleAssets>(container)
      .WithOfflineMode()
      .WithPreload(StoreBundleAssets::AssetKey)
      .Install();
  SetupDynamicFeature<StoreCustomBundleAssets>(container)
      .WithOfflineMode()
      .WithPreload(StoreCustomBundleAssets::AssetKey)
      .Install();
  SetupDynamicFeature<MonetizationAreaAssets>(container).WithPreload<MonetizationAreaAssetNameResolver>().Install();
  SetupDynamicFeature<StoreProductBadgeAssets>(container)
      .WithPreload<StoreBadgesAssetsNameResolver>()
      .DownloadAssetsOnLoad()
      .Install();
}

void InstallStore(Container& container) {
  Engine::RegisterComponents<StorePopupView, StoreStripView, StoreProductView, BundleIconView, BenefitsView, SaleView,
                             MonetizationAreaView, StoreSuccessView>();
  // Each opening makes its own copies: only the templates are kept.
  Common::BindPrewarm<StorePopupView>(container, StorePopupState::StorePopupKey, 0);
  // Packs and bundles share one view class, so only the key tells their prefabs apart.
  Common::BindPrewarm<StoreProductView>(container, StorePopupState::StoreCreditsKey, 0);
  Common::BindPrewarm<StoreProductView>(container, StorePopupState::StoreBundleKey, 0);
  SetUpDownloads(container);
  container.Bind<StoreSkins>().Transient();
  // Transient, because the object holds the id and opening time of one visit; a shared one would
  // let visits overwrite each other.
  container.Bind<StoreAnalytics>().Transient();
  // The area's data loader and its asset name resolver both take this module, and so share one
  // instance.
  container.Bind<MonetizationAreaNetworkModule>().Single();
  container.Bind<MonetizationAreaDataLoaderController>();
  container.Bind<StoreSuccessPopupController>();
  container.Bind<StoreStateMachine>();
  container.Bind<StoreRootStateImplementation>().As<Common::StoreRootState>();
  container.Bind<StorePopupState>();
  JoinStoreChain<StorePopupState>(container, "StorePopupState", [](auto& visit) { return visit.Request; });
}

void InstallMpp(Container& container) {
  container.Bind<MppAnalytics>().Single();
  container.Bind<MppService>().Single();
  container.Bind<MppState>();
  // Mpp can be reached from the map and from the shop. Both ways give the same payload type, and
  // only the parent for its view comes from a different place.
  Hub::JoinMapChain<MppState>(container, "MppState", [](auto& arrival) { return MppStatePayload{arrival.Canvas}; });
  JoinStoreChain<MppState>(container, "MppState",
                           [](auto& visit) { return MppStatePayload{visit.Request.TargetTransform}; });
}

}  // namespace Features::Store
