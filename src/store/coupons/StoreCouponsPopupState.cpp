#include "store/coupons/StoreCouponsPopupState.h"

#include "base/WhenAll.h"

namespace Features::StoreCoupons {
using Common::PurchaseSourceType;
using Offer = StoreCouponItemView::Offer;

Task<> StoreCouponsPopupState::OnInitialize(CancellationToken token) {
  co_await WhenAll(TaskList(_timeFormat->UpdateLocales(), _use.Looks->Load(_use.Provider->GetStoreCoupons(), token)));
  token.ThrowIfCancelled();
  co_await CreateViews(token);
  _use.Notifier->CouponsWereShown();
}

Task<> StoreCouponsPopupState::CreateViews(CancellationToken token) {
  auto cardTemplate = co_await Assets().LoadAsync<StoreCouponItemView>("StoreCouponItem", token);
  _view = co_await OpenView<StoreCouponsPopupView>("StoreCouponsPopup", _use.Canvas->OwnerLink(), token);
  _use.Looks->PutOn(*_view);

  auto& coupons = _use.Provider->GetStoreCoupons();
  bool isAnyActive = std::ranges::any_of(coupons, &StoreCouponItem::IsActive);
  for (auto& coupon : coupons) {
    if (coupon.TimeToFinish <= 0) continue;  // it leaves the list with the next second
    auto& card = cardTemplate.MakeUnder(*_view->CouponsParent());
    _cards.emplace_back(card);
    card.CouponId = coupon.CouponId;
    card.AssetId = coupon.AssetId;
    card.SetButton(coupon.IsActive ? Offer::GoToStore : isAnyActive ? Offer::Greyed : Offer::Activate);
    card.SetAnimationBundleIconText(GetPercentBonusText(coupon));
    UpdateCouponTimerView(coupon);
    _use.Looks->PutOn(card);
  }
}

Task<StackInstruction> StoreCouponsPopupState::RunningForResult(CancellationToken token) {
  constexpr double kSecondsBetweenCards = 0.1;
  for (int index = 0; auto& card : _cards) {
    ShowCoupon(card, kSecondsBetweenCards * index++, token).Forget();
    Listen(card->ActivateClicked, &StoreCouponsPopupState::OnStoreCouponActivate);
    Listen(card->GoToStoreClicked, [this] {
      _use.Analytics->AddPopupClosedSource(PopupCloseSource::GoToStore);
      GoToStoreState(PurchaseSourceType::PROMO_CODE_ACTIVE_IN_CENTER);
    });
  }
  _view->PlayShowPopupAnimation(token).Forget();
  Listen(_view->CloseClicked, [this] {
    _use.Analytics->SendClosePopupClickedEvent();
    GoToPreviousState();
  });
  Listen(_view->InfoClicked, [this] { Logger().Information("Store Coupons Info button clicked"); });
  Listen(_use.Notifier->TimerUpdated, &StoreCouponsPopupState::UpdateCouponTimerView);
  Listen(_use.Notifier->StoreCouponExpired, [this](std::int64_t couponId) {
    if (auto card = CardOf(couponId)) card->SetButton(Offer::Greyed);
  });
  _use.Analytics->UpdatePopupOpenTimeStamp();
  return State::RunningForResult(std::move(token));
}

Task<> StoreCouponsPopupState::OnStop(bool isForced) {
  _use.Analytics->SendClosePopupEvent();
  return isForced || !_view ? Task<>() : HidePopup(nullptr, _view->Destroyed());
}

auto StoreCouponsPopupState::CardOf(std::int64_t couponId) const -> Card {
  auto found = std::ranges::find_if(_cards, [=](auto& card) { return card && card->CouponId == couponId; });
  return found == _cards.end() ? nullptr : *found;
}

void StoreCouponsPopupState::UpdateCouponTimerView(const StoreCouponItem& coupon) {
  auto left = coupon.TimeToFinish;
  if (auto card = CardOf(coupon.CouponId)) {
    card->SetTimer(_timeFormat->FormatTime(double(left)), left <= SecondsToMakeTimerRed);
  }
}

Task<> StoreCouponsPopupState::ShowCoupon(Card card, double delay, CancellationToken token) {
  co_await Delay(delay, token);
  co_await card->PlayShowCouponAnimation(token);
}

Task<> StoreCouponsPopupState::HidePopup(Card activated, CancellationToken token) {
  auto motions = TaskList(_view->PlayHidePopupAnimation(token));
  for (auto& card : _cards) {
    motions.push_back(card == activated ? card->PlayActivateCouponAnimation(token)
                                        : card->PlayHideCouponAnimation(token));
  }
  return WhenAll(std::move(motions));
}

void StoreCouponsPopupState::OnStoreCouponActivate(std::int64_t couponId) {
  if (!_use.Online->IsOnline()) {
    return Children()
        .RunToDispose(_use.Alert, Common::NativeAlertConfig::NoInternet(), {.Token = GetCancellationToken()})
        .Forget();
  }
  if (std::exchange(_isActivating, true)) return;
  ActivateStoreCoupon(couponId).Forget();
  _use.Analytics->SendActivateCouponClickedEvent();
}

Task<> StoreCouponsPopupState::ActivateStoreCoupon(std::int64_t couponId) {
  auto token = GetCancellationToken();
  _isActivating = co_await _use.Provider->ActivateStoreCoupon(couponId);
  if (!_isActivating || token.IsCancelled()) co_return;
  for (auto& card : _cards) card->SetButton(card->CouponId == couponId ? Offer::Activate : Offer::Greyed);
  co_await HidePopup(CardOf(couponId), token);
  GoToStoreState(PurchaseSourceType::PROMO_CODE_ACTIVATION);
}

void StoreCouponsPopupState::GoToStoreState(PurchaseSourceType source) {
  Complete(GoTo(_use.Store).Forward().WithPayload({source, _use.Canvas->OwnerLink(), GoBack(), GoBack()}));
}

}  // namespace Features::StoreCoupons
