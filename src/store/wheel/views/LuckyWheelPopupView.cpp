/*
 * Runs the steps common to both wheel popups: fill the wedges, wait for a click, turn the pointer,
 * celebrate the win, leave. SetRewardsInfo comes first, since the later steps read Rewards, Index
 * and the prize template. Spin turns the pointer to the target computed from Index, and PlayWin
 * then shows the prize of that same wedge on the panel. The popup is inactive between filling and
 * its first animation, and again after Leave.
 */
#include "store/wheel/views/LuckyWheelPopupView.h"

#include <optional>
#include <set>

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "common/rewards/Sku.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"

namespace Features::LuckyWheel {

using PopupBase = LuckyWheelPopupViewBase;

void PopupBase::Describe(Fields<PopupBase>& f) {
  f("_spinWheelAnimator", &PopupBase::_spinWheelAnimator);
  f("_popupAnimator", &PopupBase::_popupAnimator);
  f("_getRewardButton", &PopupBase::_getRewardButton);
  f("_wheelButton", &PopupBase::_wheelButton);
  f("_spinLabel", &PopupBase::_spinLabel);
  f("_collectLabel", &PopupBase::_collectLabel);
  f("_beforeWin", &PopupBase::_beforeWin);
  f("_afterWin", &PopupBase::_afterWin);
  f("_rewardsParent", &PopupBase::_rewardsParent);
  f("_confetti", &PopupBase::_confetti);
  f("_wheelSectorChangedAudio", &PopupBase::_wheelSectorChangedAudio);
  f("_victoryAudio", &PopupBase::_victoryAudio);
  f("_dingDingAudio", &PopupBase::_dingDingAudio);
}

// The index must lie within the rewards, as it is used later without a check.
void PopupBase::SetRewardsInfo(std::vector<RewardsDescription> rewards, int index, PrizeTemplate prize) {
  Rewards = std::move(rewards);
  Index = index;
  _prize = std::move(prize);
  Owner().SetActive(true);
  FillWheelRewards();
  Owner().SetActive(false);  // until its first animation
}

void PopupBase::FillEdge(LuckyWheelEdgeView& edge, size_t wedge, bool initialSetting) const {
  edge.CreateRewardsViews(_prize, Rewards[wedge], CreditsShareOf(wedge), initialSetting);
}

// Ranks the distinct amounts instead of comparing their sizes: with 100, 500, 500 and 1000 the set
// holds three, so 500 gets 1 / 2 = 0.5. No credits, or the same amount everywhere, gives 0, which
// also keeps the divisor above zero.
float PopupBase::CreditsShareOf(size_t wedge) const {
  std::set<std::int64_t> amounts;
  for (auto& other : Rewards) {
    if (auto* credits = other.RewardsDictionary.Find(Common::SkuId::Credits)) amounts.insert(*credits);
  }
  auto* own = Rewards[wedge].RewardsDictionary.Find(Common::SkuId::Credits);
  if (!own || amounts.size() < 2) return 0;
  return float(std::distance(amounts.begin(), amounts.find(*own))) / float(amounts.size() - 1);
}

Task<> PopupBase::PlayBoth(std::string popupTrigger, std::string wheelTrigger, CancellationToken token) {
  // SetRewardsInfo and Leave both end with the popup inactive, so it is switched on here before
  // the triggers.
  Owner().SetActive(true);
  return WhenAll(
      TaskList(Common::TriggerAsync(_popupAnimator, popupTrigger, token, Common::Sample::Now),
               Common::TriggerAsync(_spinWheelAnimator->Animator, wheelTrigger, token, Common::Sample::Now)));
}

Task<> PopupBase::Leave(std::string trigger, CancellationToken token) {
  _confetti->SetActive(false);
  co_await PlayBoth(trigger, trigger, token);
  Owner().SetActive(false);
}

Task<bool> PopupBase::WaitForRewardButtonOr(Engine::Link<Engine::Button> other, CancellationToken token) {
  _getRewardButton->SetInteractable(true);
  std::optional<bool> isRewardButton;
  // The first click wins even if both come before the wait checks again: once the other button has
  // stored false, value_or(true) still gives false.
  auto own = _getRewardButton->Clicked.Subscribe([&] { isRewardButton = isRewardButton.value_or(true); });
  auto others = other->Clicked.Subscribe([&] { isRewardButton = isRewardButton.value_or(false); });
  co_await WaitUntil([&] { return isRewardButton.has_value(); }, token);
  _getRewardButton->SetInteractable(false);
  co_return *isRewardButton;
}

// Compares addresses among the direct children, so the label must be one of them, or the button is
// left with no child shown.
void PopupBase::ShowButtonLabel(const Engine::Node& label) const {
  for (auto& child : _getRewardButton->Owner().Children()) child->SetActive(child.get() == &label);
}

Task<> PopupBase::WaitForSpinClick(CancellationToken token) { co_await WaitForRewardButtonOr(_wheelButton, token); }

Task<> PopupBase::Spin(CancellationToken token) {
  using Wheel = LuckyWheelSpinWheelBaseAnimator;
  Common::TriggerAsync(_popupAnimator, "SpinBtnDisable", token).Forget();
  _spinWheelAnimator->BeginRotation();
  // Held until the method ends, so that the ticks sound as long as the pointer turns.
  auto ticks = _spinWheelAnimator->SectorChanged.Subscribe(this, [this] { _wheelSectorChangedAudio->Play(); });
  // From rest at 0, index 3 of eight wedges leads to 4 - 3 / 8 = 3.625 turns; the ease slows the
  // pointer towards the end.
  co_await Engine::TweenTo(*_spinWheelAnimator, &Wheel::Rotate, &Wheel::SetRotate, GetSpinTarget(Index),
                           LuckyWheelSpinDurationTime)
      .By(Engine::Ease::OutQuart)
      .Await(token);
}

Task<> PopupBase::PlayWin(CancellationToken token) {
  auto& won = Rewards[size_t(Index)];
  auto dings = _spinWheelAnimator->SectorVisibilityChanged.Subscribe(this, [this] { _dingDingAudio->Play(); });
  co_await _spinWheelAnimator->PlayWin(won.IsBlack, token);

  _beforeWin->SetActive(false);
  _afterWin->SetActive(true);
  _confetti->SetActive(true);
  _prize.MakeUnder(*_rewardsParent).Show(won.RewardsDictionary, CreditsShareOf(size_t(Index)), false);
  ShowButtonLabel(*_collectLabel);
  // Not awaited: the delay and the sound run beside the expansion of the panel.
  PlayVictoryAudio(token).Forget();
  co_await Common::TriggerAsync(_popupAnimator, "PopupExpansion", token, Common::Sample::Now);
  // WaitForCollectClick does not enable the button itself, so it depends on this line.
  _getRewardButton->SetInteractable(true);
}

Task<> PopupBase::PlayVictoryAudio(CancellationToken token) {
  co_await Delay(VictoryAudioDelay, token);
  _victoryAudio->Play();
}

void LuckyWheelPopupView::Describe(Fields<LuckyWheelPopupView>& f) {
  f.Base<LuckyWheelPopupViewBase>();
  f("_edgeViews", &LuckyWheelPopupView::_edgeViews);
}

void LuckyWheelPopupView::FillWheelRewards() {
  // There must be an edge view for each reward. The false shows full amounts at once, even on a
  // black wedge.
  for (size_t wedge = 0; wedge < Rewards.size(); ++wedge) FillEdge(*_edgeViews[wedge], wedge, false);
}

}  // namespace Features::LuckyWheel
