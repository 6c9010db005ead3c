#include "store/coupons/StoreCouponsViews.h"

#include "engine/scene/LinkFields.h"
#include "engine/scene/VectorFields.h"
#include "store/coupons/AnimatorExtensions.h"

namespace Features::StoreCoupons {

// ---- the popup

void StoreCouponsPopupView::Describe(Fields<StoreCouponsPopupView>& f) {
  using T = StoreCouponsPopupView;
  f("_dynamicView", &T::_dynamicView);
  f("_couponsParent", &T::_couponsParent);
  f("_infoButton", &T::_infoButton);
  f("_closeButton", &T::_closeButton);
  f("_animator", &T::_animator);
}

void StoreCouponsPopupView::OnCreated() {
  Bind(_infoButton, InfoClicked);
  Bind(_closeButton, CloseClicked);
}

Task<> StoreCouponsPopupView::PlayShowPopupAnimation(CancellationToken token) {
  return AnimatorExtensions::TriggerAsync(_animator, "Show", std::move(token));
}

Task<> StoreCouponsPopupView::PlayHidePopupAnimation(CancellationToken token) {
  if (std::exchange(_isHidden, true)) return {};
  return AnimatorExtensions::TriggerAsync(_animator, "Hide", std::move(token));
}

// ---- a card

void StoreCouponItemView::Describe(Fields<StoreCouponItemView>& f) {
  using T = StoreCouponItemView;
  f("_dynamicView", &T::_dynamicView);
  f("_activateButtonObject", &T::_activateButtonObject);
  f("_inactiveActivateButtonObject", &T::_inactiveActivateButtonObject);
  f("_goToStoreButtonObject", &T::_goToStoreButtonObject);
  f("_activateButton", &T::_activateButton);
  f("_goToStoreButton", &T::_goToStoreButton);
  f("_redWarningLine", &T::_redWarningLine);
  f("_timerText", &T::_timerText);
  f("_timerColor", &T::_timerColor);
  f("_redTimerColor", &T::_redTimerColor);
  f("_animationBundleIconText", &T::_animationBundleIconText);
  f("_animator", &T::_animator);
}

void StoreCouponItemView::OnCreated() {
  Bind(_activateButton, [this] { ActivateClicked(CouponId); });
  Bind(_goToStoreButton, GoToStoreClicked);
}

void StoreCouponItemView::SetButton(Offer offer) {
  _activateButtonObject->SetActive(offer == Offer::Activate);
  _inactiveActivateButtonObject->SetActive(offer == Offer::Greyed);
  _goToStoreButtonObject->SetActive(offer == Offer::GoToStore);
}

void StoreCouponItemView::SetTimer(std::string text, bool isRed) {
  _timerText->Set(std::move(text));
  _timerText->SetColor(isRed ? _redTimerColor : _timerColor);
  _redWarningLine->SetActive(isRed);
}

Task<> StoreCouponItemView::Play(const char* state, bool isLast, CancellationToken token) {
  if (_isGone) return {};
  _isGone = isLast;
  return AnimatorExtensions::PlayAsync(_animator, state, std::move(token));
}

// ---- on the map and in the shop

void StoreCouponsBadgeView::Describe(Fields<StoreCouponsBadgeView>& f) {
  f.Base<BadgeView>();
  f("_animator", &StoreCouponsBadgeView::_animator);
  f("_bubble", &StoreCouponsBadgeView::_bubble);
  f("_bubbleText", &StoreCouponsBadgeView::_bubbleText);
}

Task<> StoreCouponsBadgeView::Show(CancellationToken token) {
  return AnimatorExtensions::TriggerAsync(_animator, "Show", std::move(token));
}

Task<> StoreCouponsBadgeView::Hide(CancellationToken token) {
  return AnimatorExtensions::TriggerAsync(_animator, "Hide", std::move(token));
}

void StoreCouponsBadgeView::SetUnseenCount(int count) {
  _bubble->SetActive(count > 0);
  _animator->SetBool("NeedAttention", count > 0);
  _bubbleText->Set(std::to_string(count));
}

void StoreCouponsBadgeShelfView::Describe(Fields<StoreCouponsBadgeShelfView>& f) {
  f("_badgeParent", &StoreCouponsBadgeShelfView::BadgeParent);
}

void StoreCouponsBundleBonusIconView::Describe(Fields<StoreCouponsBundleBonusIconView>& f) {
  f("_animator", &StoreCouponsBundleBonusIconView::_animator);
  f("_bonusText", &StoreCouponsBundleBonusIconView::_bonusText);
}

}  // namespace Features::StoreCoupons
