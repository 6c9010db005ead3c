#pragma once
#include "assets/features/IFeatureAssetsFacade.h"
#include "presentation/skins/DynamicAssetConfig.h"
#include "presentation/skins/IDynamicAssetsFacade.h"
#include "store/coupons/StoreCouponItem.h"
#include "store/coupons/StoreCouponsViews.h"

namespace Features::StoreCoupons {

struct StoreCouponsHeaderAssets : Common::AssetService::FeatureAssets {
  static constexpr auto kFeatureKey = "STORE_COUPONS_HEADER";
  Ref<const Common::DynamicAssets::DynamicAssetConfig> HeaderConfig;
  static void Declare(Common::AssetService::BundleItems<StoreCouponsHeaderAssets>& items) {
    items.From("tarnu_bundle").Item("skin", &StoreCouponsHeaderAssets::HeaderConfig);
  }
};

/// Its key is the coupon's asset id.
struct StoreCouponAssets : Common::AssetService::FeatureAssets {
  Ref<const Common::DynamicAssets::DynamicAssetConfig> CouponConfig;
  static void Declare(Common::AssetService::BundleItems<StoreCouponAssets>& items) {
    items.From("tarnu_bundle").Item("skin", &StoreCouponAssets::CouponConfig);
  }
};

/// The downloaded looks of one popup, held as long as this is. A view whose look doesn't come keeps its own.
class StoreCouponsLooks : public Object {
 public:
  StoreCouponsLooks(Ref<Common::AssetService::IFeatureAssetsFacade> assets,
                    Ref<Common::DynamicAssets::IDynamicAssetsFacade> skins)
      : _assets(std::move(assets)), _skins(std::move(skins)) {}

  /// A look that several coupons share is loaded once.
  Task<> Load(StoreCouponList coupons, CancellationToken token);
  void PutOn(StoreCouponsPopupView& popup) const;
  void PutOn(StoreCouponItemView& card) const;

 private:
  Task<> LoadHeaderAssets(CancellationToken token);
  Task<> LoadCouponAssets(std::int64_t assetId, CancellationToken token);

  Ref<Common::AssetService::IFeatureAssetsFacade> _assets;
  Ref<Common::DynamicAssets::IDynamicAssetsFacade> _skins;
  Ref<StoreCouponsHeaderAssets> _header;
  std::map<std::int64_t, Ref<StoreCouponAssets>> _coupons;  // those that have come
};

}  // namespace Features::StoreCoupons
