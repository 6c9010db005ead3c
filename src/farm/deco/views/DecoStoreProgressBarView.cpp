/*
 * Shows the event's progress on a slider with gifts along it, and keeps at most one gift's tooltip
 * as the current one. Setup fills the gifts and stores the ticker that the tooltip's countdown
 * needs. A tap on a gift goes through OnGiftClicked, which closes the old tooltip and opens the
 * new one; ticks or a call from outside close it again. _giftWithTooltip is the shared state by
 * which overlapping show and hide animations find out whether they are still current.
 */
#include "farm/deco/views/DecoStoreProgressBarView.h"

#include "base/FrameLoop.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"
#include "engine/ui/Slider.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Deco {

void DecoStoreGiftMilestoneView::Describe(Fields<DecoStoreGiftMilestoneView>& f) {
  f("_boxAnimator", &DecoStoreGiftMilestoneView::_boxAnimator);
  f("_tooltipAnimator", &DecoStoreGiftMilestoneView::_tooltipAnimator);
  f("_rewardsView", &DecoStoreGiftMilestoneView::_rewardsView);
  f("_button", &DecoStoreGiftMilestoneView::_button);
  f("_boxRoot", &DecoStoreGiftMilestoneView::_boxRoot);
  f("_tooltipRoot", &DecoStoreGiftMilestoneView::_tooltipRoot);
  f("_shakeAudio", &DecoStoreGiftMilestoneView::_shakeAudio);
}

void DecoStoreGiftMilestoneView::OnCreated() {
  Bind(_button, [this] { Clicked(*this); });
}

void DecoStoreGiftMilestoneView::SetInteractable(bool isInteractable) { _button->SetInteractable(isInteractable); }

Task<> DecoStoreGiftMilestoneView::Show(CancellationToken token) {
  _tooltipRoot->SetActive(true);
  return Common::TriggerAsync(_tooltipAnimator, "show_tooltip", std::move(token), Common::Sample::Now);
}

Task<> DecoStoreGiftMilestoneView::Hide(CancellationToken token) {
  co_await Common::TriggerAsync(_tooltipAnimator, "hide_tooltip", token);
  // The tooltip stays active until its animation has ended, and may be destroyed by then.
  if (_tooltipRoot) _tooltipRoot->SetActive(false);
}

Task<> DecoStoreGiftMilestoneView::Shake(CancellationToken token) {
  // A box that isn't seen gives a finished task, without sound or animation.
  if (!_boxRoot->IsActiveInTree()) return {};
  _shakeAudio->Play();
  return Common::TriggerAsync(_boxAnimator, "shake_box", std::move(token));
}

// ---- the bar

void DecoStoreProgressBarView::Describe(Fields<DecoStoreProgressBarView>& f) {
  f("_progressSlider", &DecoStoreProgressBarView::_progressSlider);
  f("_giftMilestones", &DecoStoreProgressBarView::_giftMilestones);
  f("_tooltipShowtime", &DecoStoreProgressBarView::_tooltipShowtime);
  f("_purchaseAnimationDuration", &DecoStoreProgressBarView::_purchaseAnimationDuration);
  f("_fillAudio", &DecoStoreProgressBarView::_fillAudio);
}

Task<> DecoStoreProgressBarView::Setup(Content content, CancellationToken token) {
  _ticker = content.Ticker;
  int milestone = 0;
  for (size_t place = 0; place < _giftMilestones.size() && place < content.Progress.MilestoneInfos.size(); ++place) {
    auto gift = _giftMilestones[place];
    auto info = content.Progress.MilestoneInfos[place];
    gift->Owner().SetActive(info.IsActive);
    if (!info.IsActive) continue;
    // Places and indexes differ: inactive places get no index, while collected gifts still use one
    // up. With places 0, 2 and 3 active, their indexes are 0, 1 and 2. The rewards below are
    // looked up by place, and clicks report the index.
    gift->MilestoneIndex = milestone++;
    bool isCollected = info.IsReached && info.IsClaimed;
    gift->SetInteractable(!isCollected);
    gift->SetBoxVisibility(!isCollected);
    if (isCollected) continue;
    // Each run adds subscriptions and removes none, so a second Setup on the same bar would report
    // each tap twice.
    _clicks.push_back(gift->Clicked.Subscribe(this, &DecoStoreProgressBarView::OnGiftClicked));
    gift->RewardsTooltipView().SetRewardFormatConverter(content.Formats);
    co_await gift->RewardsTooltipView().Show(content.Rewards[int(place)], token);
    token.ThrowIfCancelled();
  }
  SetProgress(content.Progress);
}

void DecoStoreProgressBarView::SetProgress(const DecoStoreProgressInfo& progress) {
  _progressSlider->SetValue(progress.Progress);
}

void DecoStoreProgressBarView::OnGiftClicked(DecoStoreGiftMilestoneView& gift) {
  MilestoneClicked(gift.MilestoneIndex);
  // The old tooltip has to go first: HideTooltip takes whatever _giftWithTooltip holds, and after
  // ShowTooltip that would be the new gift.
  HideTooltip(Destroyed()).Forget();
  ShowTooltip(gift, Destroyed()).Forget();
}

Task<> DecoStoreProgressBarView::ShowTooltip(Engine::Link<DecoStoreGiftMilestoneView> gift, CancellationToken token) {
  TooltipShowed();
  _giftWithTooltip = gift;
  co_await gift->Show(token);
  // Another gift may have been tapped, or this tooltip closed, during the animation; then no
  // countdown may start for it.
  if (_giftWithTooltip.Get() != gift.Get()) co_return;
  _tooltipShowtimeLeft = _tooltipShowtime;
  _ticks = _ticker->TickElapsed.Subscribe(this, &DecoStoreProgressBarView::OnTick);
}

void DecoStoreProgressBarView::OnTick() {
  // With a show time of 4 the tooltip closes on the fourth tick.
  if (--_tooltipShowtimeLeft <= 0) HideTooltip(Destroyed()).Forget();
}

Task<> DecoStoreProgressBarView::HideTooltip(CancellationToken token) {
  _ticks.Dispose();
  // The link is emptied before the wait, so a second call doesn't hide the same gift again, and a
  // gift that is opened meanwhile can be told from none.
  if (auto gift = std::exchange(_giftWithTooltip, nullptr)) co_await gift->Hide(token);
  if (!_giftWithTooltip) TooltipHidden();  // else another one is shown already
}

Task<> DecoStoreProgressBarView::AnimateProgress(float progress, CancellationToken token) {
  // The first half is a pause and the second half fills the slider: with the default of 2, a wait
  // of 1 and then a tween of 1.
  float half = _purchaseAnimationDuration / 2;
  co_await Delay(half, token);
  _fillAudio->Play();
  using Engine::Slider;
  co_await Engine::TweenTo(*_progressSlider, &Slider::Value, &Slider::SetValue, progress, half).Await(token);
}

Task<Engine::Link<Engine::Node>> DecoStoreProgressBarView::ShakeFirstBox(DecoStoreProgressInfo info,
                                                                         CancellationToken token) {
  int place = info.GetFirstClaimablePrizeIndex();
  if (place < 0) co_return nullptr;
  auto gift = _giftMilestones.at(size_t(place));
  co_await gift->Shake(token);
  token.ThrowIfCancelled();
  // The box is hidden only after the shake. Its node is still returned, so that a caller can read
  // the place from which the gift jumps.
  gift->SetBoxVisibility(false);
  gift->SetInteractable(false);
  co_return gift->GetBoxTransform();
}

}  // namespace Features::Deco
