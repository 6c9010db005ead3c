#include "store/coupons/StoreCouponsInstaller.h"

#include "assets/features/FeatureSetup.h"
#include "engine/scene/ComponentType.h"
#include "store/coupons/StoreCouponsBadges.h"

namespace Features::StoreCoupons {

void InstallStoreCoupons(Container& container) {
  using namespace Common;
  Engine::RegisterComponents<StoreCouponsPopupView, StoreCouponItemView, StoreCouponsBadgeView,
                             StoreCouponsBadgeShelfView, StoreCouponsBundleBonusIconView>();
  container.Bind<StoreCouponsFeature>().As<IFeature, IFeatureInitialize>().Single();
  container.Bind<StoreCouponsNetworkModule>().Single();
  container.Bind<StoreCouponsProvider>().As<IBootstrapInitialize, Compliance::IPlayerTraces>().Single();
  container.Bind<StoreCouponsRepository>().Single();
  container.Bind<StoreCouponsNotifier>().Single();
  container.Bind<StoreCouponsAnalytics>().Single();

  container.Bind<StoreCouponsLooks>().Transient();
  container.Bind<StoreCouponsPopupState>();
  BindBadgeController<StoreCouponsBadgeController>(container, {{BadgeType::PromoCode, BadgeRegion::MapTopLeft, 1}});
  container.Bind<StoreCouponsHubPart>().Transient().Joins<Hub::MapHub>();
  container.Bind<StoreCouponsInStoreBadgeController>().Joins<Store::StorePopupParts>();
  container.Bind<StoreCouponsBundleIconsController>().Joins<Store::StorePopupParts>();

  constexpr AssetService::CacheCleanupOptions kCleanup{std::chrono::days(10)};
  AssetService::SetupDynamicFeature<StoreCouponsHeaderAssets>(container).SetCacheCleanupOptions(kCleanup).Install();
  AssetService::SetupDynamicFeature<StoreCouponAssets>(container).SetCacheCleanupOptions(kCleanup).Install();
}

}  // namespace Features::StoreCoupons
