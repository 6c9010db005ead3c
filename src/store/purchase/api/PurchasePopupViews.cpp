/*
 * Runs the two popups that close a purchase, as steps that the caller awaits one after another.
 * The failed popup goes through Show, ButtonPressed and Hide; the success popup through
 * Initialize, Show, WaitForCollectButtonPressed, TakeRewards and Hide. Every wait is tied to
 * Destroyed(), so none outlives its view.
 */
#include "store/purchase/api/PurchasePopupViews.h"

#include "base/FrameLoop.h"
#include "base/NextOf.h"
#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Payments {

void PurchaseFailedPopupView::Describe(Fields<PurchaseFailedPopupView>& f) {
  using T = PurchaseFailedPopupView;
  f("_animator", &T::_animator);
  f("_button", &T::_button);
  f("_canvasGroup", &T::_canvasGroup);
  f("_alertAudio", &T::_alertAudio);
}

Task<> PurchaseFailedPopupView::Show(CancellationToken token) {
  // The node may have been switched off after loading, so it is made active before its animator is
  // asked to play.
  Owner().SetActive(true);
  _alertAudio->Play(0);
  return Common::PlayAsync(_animator, "ShowAfterPurchaseFailedPopup", GetLinkedToken(std::move(token), Destroyed()));
}

Task<> PurchaseFailedPopupView::Hide() {
  // Switched off before the fade, so that a popup on its way out takes no second press.
  _button->SetInteractable(false);
  return FadeTo(*_canvasGroup, 0, HideDuration).Await(Destroyed());
}

Task<> PurchaseFailedPopupView::ButtonPressed(CancellationToken token) {
  token = GetLinkedToken(std::move(token), Destroyed());
  co_await NextOf(_button->Clicked, token);
}

void PurchaseSuccessPopupView::Describe(Fields<PurchaseSuccessPopupView>& f) {
  using T = PurchaseSuccessPopupView;
  f("_animator", &T::_animator);
  f("_canvasGroup", &T::_canvasGroup);
  f("_rewardsView", &T::_rewardsView);
  f("_buttonText", &T::_buttonText);
}

void PurchaseSuccessPopupView::Initialize(std::string buttonText, Ref<Common::IRewardFormatConverterFacade> formats) {
  _buttonText->Set(std::move(buttonText));
  _canvasGroup->SetAlpha(0);
  _rewardsView->SetRewardFormatConverter(std::move(formats));
  _rewardsView->SetInteractable(false);
  // The source serves as a one-time flag: cancelling it means "collected". The handler holds a
  // copy that shares its state, and needs no pointer to the view.
  _clicks = _rewardsView->TakeRewardsButtonClicked.Subscribe([collected = _collected] { collected.Cancel(); });
}

Task<> PurchaseSuccessPopupView::Show(Common::RewardList rewards, CancellationToken token) {
  token = GetLinkedToken(std::move(token), Destroyed());
  // The button opens only after both the popup's animation and the rewards have finished.
  co_await WhenAll(
      TaskList(Common::PlayAsync(_animator, "show_popup", token), _rewardsView->Show(std::move(rewards), token)));
  _rewardsView->SetInteractable(true);
}

Task<> PurchaseSuccessPopupView::WaitForCollectButtonPressed(CancellationToken token) {
  // Looks at the flag rather than waiting for a new click, so a click made before this call counts
  // too.
  co_await WaitUntil([this] { return _collected.IsCancelled(); }, GetLinkedToken(std::move(token), Destroyed()));
  _rewardsView->SetInteractable(false);
}

Task<> PurchaseSuccessPopupView::TakeRewards(CancellationToken token) {
  return _rewardsView->TakeRewards(GetLinkedToken(std::move(token), Destroyed()));
}

Task<> PurchaseSuccessPopupView::Hide() { return Common::PlayAsync(_animator, "hide_popup", Destroyed()); }

Engine::Node& PurchaseSuccessPopupView::CreditsSource() const {
  // Without credits among the shown rewards there is no such position, and the popup's own node
  // stands in.
  auto* source = _rewardsView->GetParticlesStartPositionBySkuId(Common::SkuId::Credits);
  return source ? *source : Owner();
}

}  // namespace Features::Payments
