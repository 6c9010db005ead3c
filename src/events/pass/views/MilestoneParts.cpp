/*
 * Runs the parts a milestone is built from: a reward or a door on either side, the bar with the
 * number, and the lock. Setup calls put a part into its resting look at once, while the Task
 * methods play a change and let the milestone views wait for its end. Rewards and doors remember
 * their state in a flag, which OnEnabled turns back into an animator state, so the flag has to
 * keep step with what was last played.
 */
#include "events/pass/views/MilestoneParts.h"

#include "base/FrameLoop.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Tween.h"
#include "events/pass/views/MissionsViewData.h"

namespace Features::Missions {

using namespace Common;

void MilestoneSideView::Describe(Fields<MilestoneSideView>& f) {
  f("_animator", &MilestoneSideView::_animator);
  f("_rewardButton", &MilestoneSideView::_rewardButton);
}

Task<> MilestoneSideView::PlayStartCompleteAnimation(CancellationToken token) const {
  return TriggerAsync(_animator, "complete_start", std::move(token));
}

Task<> MilestoneSideView::PlayEndCompleteAnimation(CancellationToken token) {
  return TriggerAsync(_animator, "complete_end", std::move(token));
}

// ---- a reward

void MilestoneRewardView::Describe(Fields<MilestoneRewardView>& f) {
  f.Base<MilestoneSideView>();
  f("_rewardIcon", &MilestoneRewardView::_rewardIcon);
  f("_decoIcon", &MilestoneRewardView::_decoIcon);
  f("_giftBoxSprite", &MilestoneRewardView::_giftBoxSprite);
  f("_amountField", &MilestoneRewardView::_amountField);
}

void MilestoneRewardView::Setup(const RewardList& rewards, bool isCompleted) {
  // Stored before the node is activated, so that OnEnabled finds the new value whenever it runs.
  _isCompleted = isCompleted;
  Owner().SetActive(!rewards.empty());
  // Null for an empty list as well as for several rewards. Two rewards thus give the gift box, no
  // icon and a blank amount; an empty list gives the same, but its whole node is hidden.
  auto only = rewards.size() == 1 ? rewards.front() : nullptr;
  bool isDecoration = only && (only->Kind == RewardSkuId::DecoItem || only->Kind == RewardSkuId::DecoCoupon);
  _giftBoxSprite->SetActive(!only);
  _rewardIcon->Owner().SetActive(only && !isDecoration);
  _decoIcon->Owner().SetActive(isDecoration);
  _amountField->Set(only && !isCompleted ? AmountTextOf(*only) : "");
  if (only) (isDecoration ? *_decoIcon : *_rewardIcon).SetGraphicByReward(*only);
  // A view that was active already is not enabled a second time by SetActive, so its pose is
  // applied here.
  if (IsActiveAndEnabled()) OnEnabled();
}

void MilestoneRewardView::OnEnabled() {
  if (!_isCompleted) return;
  _animator->SetEnabled(true);
  _animator->Play("complete_instant");
}

Task<> MilestoneRewardView::PlayEndCompleteAnimation(CancellationToken token) {
  // Set before the clip starts: if the view is disabled and enabled again midway, OnEnabled goes
  // straight to the completed pose.
  _isCompleted = true;
  return MilestoneSideView::PlayEndCompleteAnimation(std::move(token));
}

// ---- a door

void MilestoneDoorView::SetHasLeaves(bool hasLeaves) {
  // An inactive door just keeps the flag, and OnEnabled plays the matching idle state later.
  _hasLeaves = hasLeaves;
  if (IsActiveAndEnabled()) PlayIdle();
}

void MilestoneDoorView::PlayIdle() const {
  _animator->SetEnabled(true);
  _animator->Play(_hasLeaves ? "idle_with_leaves" : "idle");
}

Task<> MilestoneDoorView::Blossom(CancellationToken token) {
  co_await TriggerAsync(_animator, "blossom", token);
  // Waits for the clip, because PlayIdle jumps to another animator state and would cut the
  // blossoming short.
  SetHasLeaves(true);
}

Task<> MilestoneDoorView::PlayEndCompleteAnimation(CancellationToken token) {
  co_await MilestoneSideView::PlayEndCompleteAnimation(token);
  // A door goes back to idle instead of staying completed, since the same view stands for the next
  // door too.
  PlayIdle();
}

// ---- the bar

void MilestoneProgressBarView::Describe(Fields<MilestoneProgressBarView>& f) {
  f("_slider", &MilestoneProgressBarView::_slider);
  f("_milestoneIndexButton", &MilestoneProgressBarView::_milestoneIndexButton);
  f("_milestoneWhiteId", &MilestoneProgressBarView::_milestoneWhiteId);
  f("_milestoneDarkId", &MilestoneProgressBarView::_milestoneDarkId);
  f("_reached", &MilestoneProgressBarView::_reached);
  f("_fullProgressDuration", &MilestoneProgressBarView::_fullProgressDuration);
}

void MilestoneProgressBarView::Setup(const MilestoneData& milestone) const {
  for (auto& field : {_milestoneWhiteId, _milestoneDarkId})
    field->Set(std::to_string(GetMilestoneIndexToShow(milestone)));
  _reached->SetActive(IsCompleted(milestone));
  SetMilestoneProgress(milestone);
}

void MilestoneProgressBarView::SetMilestoneProgress(const MilestoneData& milestone) const {
  // The range goes first, so that the value is set against the new maximum and not the one before.
  _slider->SetRange(0, float(GetTargetToShow(milestone)));
  _slider->SetValue(float(milestone.CurrentProgressValue));
}

Task<> MilestoneProgressBarView::ShowProgress(float targetValue, CancellationToken token) const {
  using Engine::Slider;
  return TweenTo(*_slider, &Slider::Value, &Slider::SetValue, targetValue, _fullProgressDuration)
      .By(Engine::Ease::Linear)
      .Await(std::move(token));
}

Task<> MilestoneProgressBarView::ShowFullProgress(CancellationToken token) {
  co_await ShowProgress(_slider->Max(), token);
  _reached->SetActive(true);
  // Grows to 1.3 in 0.15 seconds and shrinks back in another 0.15. It is not awaited, so the task
  // ends as this begins.
  ScaleTo(*_reached, 1.3f, 0.15f).Loop(2, Engine::LoopKind::Yoyo);
}

// ---- the lock

void MilestoneLockView::Describe(Fields<MilestoneLockView>& f) {
  f("_animator", &MilestoneLockView::_animator);
  f("_animationDelay", &MilestoneLockView::_animationDelay);
}

Task<> MilestoneLockView::PlayLockedAnimation(CancellationToken token) const {
  return TriggerAsync(_animator, "shake", std::move(token));
}

Task<> MilestoneLockView::PlayUnlockAnimation(int delayMultiplier, CancellationToken token) {
  // The multiplier staggers several locks: with the default delay, 0 starts at once and 3 waits
  // 0.3 seconds.
  co_await Delay(_animationDelay * float(delayMultiplier), token);
  co_await TriggerAsync(_animator, "remove", token);
  // Hidden after the clip, which would otherwise not be seen.
  Hide();
}

}  // namespace Features::Missions
