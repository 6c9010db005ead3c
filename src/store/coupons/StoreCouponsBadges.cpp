#include "store/coupons/StoreCouponsBadges.h"

#include "framework/controllers/RunController.h"

namespace Features::StoreCoupons {

static constexpr auto kBadgeKey = "StoreCouponsBadge";

void StoreCouponsBadgeNeeds::CountUnseenOn(StoreCouponsBadgeView& badge, ControllerBase& controller) const {
  auto recount = [view = Engine::Link(badge), provider = Provider](auto&&...) {
    if (view) view->SetUnseenCount(provider->GetNotSeenStoreCouponsCount());
  };
  controller.Subscriptions().Attach(Notifier->StoreCouponsUpdated.Subscribe(recount));
  controller.Subscriptions().Attach(Notifier->CouponsWereShown.Subscribe(recount));
  recount();
}

// ---- on the map

Task<> StoreCouponsBadgeController::OnInitialize(CancellationToken token) {
  if (!_use.Coupons.Feature->IsFeatureAvailable() || !_use.Online->IsOnline()) co_return;
  auto badge = co_await Assets().LoadAsync<StoreCouponsBadgeView>(kBadgeKey, token);
  token.ThrowIfCancelled();
  if (!_use.Coupons.Feature->IsFeatureAvailable()) co_return;
  _view = _use.Aligner->AddBadge(badge, Common::BadgeType::PromoCode);
  Subscriptions().Attach([view = _view, aligner = _use.Aligner] {
    if (view) aligner->RemoveBadge(view->OwnerLink(), Common::BadgeType::PromoCode);
  });
}

Task<> StoreCouponsBadgeController::Running(CancellationToken token) {
  if (!_view) return {};
  Listen(_view->OnBadgeClick, &StoreCouponsBadgeController::OnClick);
  Listen(_use.Coupons.Feature->AvailabilityChanged, &StoreCouponsBadgeController::OnAvailabilityChanged);
  _use.Coupons.CountUnseenOn(*_view, *this);
  _view->Show(token).Forget();
  return {};
}

void StoreCouponsBadgeController::OnClick() {
  if (!_use.Online->IsOnline()) {
    return Children()
        .RunToDispose(_use.Alert, Common::NativeAlertConfig::NoInternet(), {.Token = GetCancellationToken()})
        .Forget();
  }
  _use.Coupons.Analytics->SendOpenPopupFromLobbyClickedEvent();
  _use.Coupons.Notifier->BadgeClicked();
}

Task<> StoreCouponsBadgeController::OnAvailabilityChanged() {
  if (_use.Coupons.Feature->IsFeatureAvailable()) co_return;
  co_await _view->Hide(GetCancellationToken());
  co_await TryStop(Self(this));
}

void StoreCouponsHubPart::Subscribe() {
  Listen(_notifier->BadgeClicked, [this] { Complete(StateMachineTools::GoTo(_popup).WithoutPayload()); });
}

// ---- in the shop

Task<> StoreCouponsInStoreBadgeController::OnInitialize(Ref<Store::StorePopupViewModel> shop, CancellationToken token) {
  if (_root->Current() != "Map" || !_coupons.Feature->IsFeatureAvailable()) co_return;
  auto shelf = co_await OpenView<StoreCouponsBadgeShelfView>("StoreCouponsStoreShelf", shop->ShelfParent, token);
  auto badge = co_await OpenView<StoreCouponsBadgeView>(kBadgeKey, shelf->BadgeParent, token);
  _coupons.CountUnseenOn(*badge, *this);
  Listen(badge->OnBadgeClick, [this, shop] {
    _coupons.Analytics->SendOpenPopupFromStoreClickedEvent();
    _coupons.Notifier->BadgeClicked();
    shop->LeaveRequested(StateMachineTools::GoTo(_popup).Forward().WithoutPayload());
  });
}

Task<> StoreCouponsBundleIconsController::OnInitialize(Ref<Store::StorePopupViewModel> shop, CancellationToken token) {
  auto& coupons = _provider->GetStoreCoupons();
  auto active = std::ranges::find_if(coupons, &StoreCouponItem::IsActive);
  shop->IsAfterPurchaseAnimationRequired = shop->IsProductUpdateAnimationRequired = active != coupons.end();
  if (active == coupons.end()) co_return;

  auto bonus = GetPercentBonusText(*active);
  Listen(shop->OpenStoreAnimationFinished, [this] { PlayAnimation("ActivateStoreCoupon"); });
  Listen(shop->PurchaseFinished, [this] { PlayAnimation("UseStoreCoupon"); });
  auto icon = co_await Assets().LoadAsync<StoreCouponsBundleBonusIconView>("StoreCouponBundleBonusIcon", token);
  token.ThrowIfCancelled();
  for (auto& parent : shop->IconParents) {
    _icons.emplace_back(icon.MakeUnder(*parent))->SetText(bonus);
    Resources().AttachGameObject(_icons.back()->Owner());
  }
  if (_state) PlayAnimation(_state);
}

void StoreCouponsBundleIconsController::PlayAnimation(const char* state) {
  _state = state;
  for (auto& icon : _icons) icon->PlayAnimation(state);
}

}  // namespace Features::StoreCoupons
