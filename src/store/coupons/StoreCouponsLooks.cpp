#include "store/coupons/StoreCouponsLooks.h"

#include <fmt/format.h>

#include <set>

#include "base/EnumNames.h"
#include "base/Log.h"
#include "base/WhenAll.h"

namespace Features::StoreCoupons {

Task<> StoreCouponsLooks::Load(StoreCouponList coupons, CancellationToken token) {
  auto loads = TaskList(LoadHeaderAssets(token));
  for (std::set<std::int64_t> asked; auto& coupon : coupons) {
    if (asked.insert(coupon.AssetId).second) loads.push_back(LoadCouponAssets(coupon.AssetId, token));
  }
  co_await WhenAll(std::move(loads));
}

Task<> StoreCouponsLooks::LoadHeaderAssets(CancellationToken token) {
  auto loaded =
      co_await _assets->LoadFeatureInTime<StoreCouponsHeaderAssets>(StoreCouponsHeaderAssets::kFeatureKey, token);
  _header = loaded.Feature;
  if (_header) co_return;
  GetLogger<StoreCouponsLooks>()->Information("Store Coupons Header assets not loaded. Loading status: " +
                                              ToText(loaded.Status));
}

Task<> StoreCouponsLooks::LoadCouponAssets(std::int64_t assetId, CancellationToken token) {
  auto loaded = co_await _assets->LoadFeatureInTime<StoreCouponAssets>(std::to_string(assetId), token);
  if (loaded.Feature) {
    _coupons[assetId] = loaded.Feature;
  } else {
    GetLogger<StoreCouponsLooks>()->Information(
        fmt::format("Store Coupon [{}] assets not loaded. Loading status: {}", assetId, ToText(loaded.Status)));
  }
}

void StoreCouponsLooks::PutOn(StoreCouponsPopupView& popup) const {
  if (_header) _skins->ApplyDynamicView(_header->HeaderConfig.get(), popup.DynamicView());
}

void StoreCouponsLooks::PutOn(StoreCouponItemView& card) const {
  auto look = _coupons.find(card.AssetId);
  if (look != _coupons.end()) _skins->ApplyDynamicView(look->second->CouponConfig.get(), card.DynamicView());
}

}  // namespace Features::StoreCoupons
