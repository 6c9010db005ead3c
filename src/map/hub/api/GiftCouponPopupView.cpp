/*
 * Plays the popup from its opening to the handover of the reward. Initialize has to come first,
 * because the later steps wait on the lifetime token that it links. Show then opens the box, a
 * click sets a flag that WaitForCollectButtonPressed polls at each frame, and TakeRewards hands
 * the reward over.
 */
#include "map/hub/api/GiftCouponPopupView.h"

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Hub {

void GiftCouponPopupView::Describe(Fields<GiftCouponPopupView>& f) {
  f("_animator", &GiftCouponPopupView::_animator);
  f("_rewardsView", &GiftCouponPopupView::_rewardsView);
  f("_messageText", &GiftCouponPopupView::_messageText);
  f("_showPopupAudio", &GiftCouponPopupView::_showPopupAudio);
}

void GiftCouponPopupView::OnCreated() {
  // The flag is never set back, so one view serves a single coupon.
  _clicks = _rewardsView->TakeRewardsButtonClicked.Subscribe(this, [this] { _isTakeRewardsButtonClicked = true; });
}

void GiftCouponPopupView::Initialize(std::string couponCollectedMessage, CancellationToken token) {
  _lifetime = GetLinkedToken(std::move(token), Destroyed());
  _messageText->Set(std::move(couponCollectedMessage));
}

Task<> GiftCouponPopupView::Show(Ref<Common::IReward> couponReward, CancellationToken token) {
  token = GetLinkedToken(std::move(token), _lifetime);
  // Keeps the button dead until the animation, the rewards and the sound have all finished.
  _rewardsView->SetInteractable(false);
  co_await WhenAll(
      TaskList(PlayState("show_popup", token), _rewardsView->Show({couponReward}, token), PlayOpeningSound(token)));
  _rewardsView->SetInteractable(true);
}

Task<> GiftCouponPopupView::PlayState(std::string state, CancellationToken token) {
  _animator->Play(state);
  co_await _animator->WaitForChain(std::move(token));
}

Task<> GiftCouponPopupView::PlayOpeningSound(CancellationToken token) {
  constexpr double OpeningSoundDelay = 0.5;
  // Runs beside the opening animation, so the delay counts from the same start.
  co_await Delay(OpeningSoundDelay, std::move(token));
  _showPopupAudio->Play();
}

Task<> GiftCouponPopupView::WaitForCollectButtonPressed() {
  while (!_isTakeRewardsButtonClicked) co_await NextFrame(_lifetime);
}

Task<> GiftCouponPopupView::TakeRewards() {
  // Freezes the box during the handover. Hide needs the speed back at 1, since its animation
  // wouldn't advance at 0.
  _animator->Speed = 0;
  _rewardsView->SetInteractable(false);
  co_await _rewardsView->TakeRewards(_lifetime);
  _animator->Speed = 1;
}

}  // namespace Features::Hub
