#include "store/coupons/StoreCouponsProvider.h"

namespace Features::StoreCoupons {

std::vector<std::int64_t> StoreCouponsRepository::ViewedCouponsIds() const {
  auto viewed = _device->Get()->ViewedStoreCouponsData;
  return viewed ? viewed->ViewedCouponsIds : std::vector<std::int64_t>();
}

void StoreCouponsRepository::SetViewedCouponsIds(std::vector<std::int64_t> ids) {
  if (ids == ViewedCouponsIds()) return;
  Common::Update(*_device, [&](Common::UnsyncedData& device) {
    auto& viewed = device.ViewedStoreCouponsData;
    if (!viewed) viewed = std::make_shared<Common::ViewedStoreCouponsData>();
    viewed->ViewedCouponsIds = std::move(ids);
  });
}

Task<> StoreCouponsProvider::Initialize() {
  using T = StoreCouponsProvider;
  Dispose();
  _userId = _use.Device->Get()->UserID;
  auto listen = [this](auto& event, auto handler) { _subscriptions.push_back(event.Subscribe(this, handler)); };
  listen(_use.Notifier->StoreCouponExpired, &T::OnExpired);
  listen(_use.Notifier->CouponsWereShown, &T::SaveViewedIds);
  listen(_use.Feature->StateChanged, &T::Refresh);
  listen(_use.Notifier->BadgeClicked, &T::Refresh);
  listen(_use.Levels->PlayfieldStateEnded, &T::Refresh);
  listen(_use.Purchases->ProductPurchaseFinalized, &T::OnPurchase);
  listen(_use.Bonuses->OnBonusesUpdated, &T::OnBonuses);
  listen(_use.PlayerChange->Happened, &T::OnPlayerChanged);
  listen(_use.Ticker->TickElapsed, &T::CountDown);
  Refresh();
  return {};
}

void StoreCouponsProvider::Dispose() {
  _subscriptions.clear();
  std::exchange(_calls, {}).Cancel();
}

void StoreCouponsProvider::Erase() {
  std::exchange(_calls, {}).Cancel();
  _coupons.clear();
  _use.Viewed->SetViewedCouponsIds({});
  _use.Notifier->StoreCouponsUpdated(_coupons);
}

int StoreCouponsProvider::GetNotSeenStoreCouponsCount() const {
  return int(std::ranges::count_if(_coupons, [this](auto& coupon) { return !_use.Viewed->IsViewed(coupon); }));
}

Task<bool> StoreCouponsProvider::ActivateStoreCoupon(std::int64_t couponId) {
  auto activated = co_await _use.Network->ActivateStoreCoupon(couponId, _calls.Token());
  if (!activated) co_return false;
  std::erase_if(_coupons, [&](auto& coupon) { return coupon.CouponId == activated->CouponId; });
  _coupons.push_back(*activated);
  co_return true;
}

void StoreCouponsProvider::Refresh() { _use.Feature->IsFeatureFlagEnabled() ? Fetch().Forget() : _coupons.clear(); }

Task<> StoreCouponsProvider::Fetch() {
  auto received = co_await _use.Network->GetStoreCoupons(_calls.Token());
  if (!received) co_return;
  if (std::exchange(_areOfFormerFarm, false)) _coupons.clear();
  MergeCoupons(_coupons, *received);
  _use.Notifier->StoreCouponsUpdated(_coupons);
}

void StoreCouponsProvider::CountDown() {
  for (auto& coupon : _coupons) --coupon.TimeToFinish;
  for (auto& coupon : auto(_coupons)) {
    if (coupon.TimeToFinish <= 0) _use.Notifier->StoreCouponExpired(coupon.CouponId);
    _use.Notifier->TimerUpdated(coupon);
  }
}

void StoreCouponsProvider::OnExpired(std::int64_t couponId) {
  std::erase_if(_coupons, [=](auto& coupon) { return coupon.CouponId == couponId; });
  auto viewed = _use.Viewed->ViewedCouponsIds();
  std::erase(viewed, couponId);
  _use.Viewed->SetViewedCouponsIds(std::move(viewed));
  _use.Notifier->StoreCouponsUpdated(_coupons);
}

void StoreCouponsProvider::SaveViewedIds() {
  auto viewed = _use.Viewed->ViewedCouponsIds();
  for (auto& coupon : _coupons) {
    if (!_use.Viewed->IsViewed(coupon)) viewed.push_back(coupon.CouponId);
  }
  _use.Viewed->SetViewedCouponsIds(std::move(viewed));
}

void StoreCouponsProvider::OnPurchase(const Payments::FinalizedPurchaseInfo& purchase) {
  auto product = purchase.LocalPurchaseDataEntry ? purchase.LocalPurchaseDataEntry->Product : nullptr;
  bool isFromShop = product && product->GroupType == Common::ShopProductsGroupType::DYNAMIC_SHOP;
  if (isFromShop && purchase.ProductInfo.IsSuccessful) Refresh();
}

void StoreCouponsProvider::OnBonuses() {
  using enum Common::BonusType;
  if (_use.Bonuses->HasBonusesByType(InAppBonus) || _use.Bonuses->HasBonusesByType(Journey)) Refresh();
}

/// A farm that the device brings to another user's account brings its coupons along. Those of the same user's former
/// farm stay until the answer: the badge of the map doesn't come back.
void StoreCouponsProvider::OnPlayerChanged() {
  std::exchange(_calls, {}).Cancel();
  auto userId = _use.Device->Get()->UserID;
  if (std::exchange(_userId, userId) != userId) Erase();
  _areOfFormerFarm = true;
  Refresh();
}

}  // namespace Features::StoreCoupons
