#include "events/narrative/rewards/NarrativeRewardView.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "events/narrative/rewards/NarrativeRewardFormat.h"
#include "presentation/rewards/RewardOrder.h"

namespace Features::Narrative {

using namespace Common;

void NarrativeGiftRewardView::Describe(Fields<NarrativeGiftRewardView>& f) {
  f("_animator", &NarrativeGiftRewardView::_animator);
}

Task<> NarrativeGiftRewardView::Show(CancellationToken token) {
  Owner().SetActive(true);
  _animator->Advance(0);
  return TriggerAsync(_animator, "ShowGB", std::move(token), Sample::Now);
}

void NarrativeMilestoneGiftRewardView::Describe(Fields<NarrativeMilestoneGiftRewardView>& f) {
  f.Base<NarrativeGiftRewardView>();
  f("_labelRoot", &NarrativeMilestoneGiftRewardView::_labelRoot);
  f("_labelText", &NarrativeMilestoneGiftRewardView::_labelText);
}

void NarrativeMilestoneGiftRewardView::SetGiftBoxesAmount(int amount) const {
  _labelRoot->SetActive(true);
  _labelText->Set("X" + std::to_string(amount));
}

// ---- the popup

void NarrativeRewardView::Describe(Fields<NarrativeRewardView>& f) {
  f("_popupAnimator", &NarrativeRewardView::_popupAnimator);
  f("_rewardsView", &NarrativeRewardView::_rewardsView);
  f("_defaultTitle", &NarrativeRewardView::_defaultTitle);
  f("_completedTitle", &NarrativeRewardView::_completedTitle);
  f("_giftBoxesRoot", &NarrativeRewardView::_giftBoxesRoot);
  f("_storyText", &NarrativeRewardView::_storyText);
}

void NarrativeRewardView::SetCompletedState(bool isNarrativeCompleted) const {
  (isNarrativeCompleted ? _completedTitle : _defaultTitle)->SetActive(true);
}

Task<> NarrativeRewardView::Show(RewardList rewards, GiftBoxes giftBoxes, CancellationToken token) {
  constexpr double kGiftBoxShowingDelay = 0.2;
  token = GetLinkedToken(std::move(token), Destroyed());
  _boosters =
      int(std::ranges::count(rewards, NarrativeRewardGroup::Boosters, [](auto& each) { return GroupOf(*each); }));
  auto showing = TaskList(PlayAsync(_popupAnimator, "ShowPopup", token));
  co_await Delay(kGiftBoxShowingDelay, token);
  for (auto& box : giftBoxes) showing.push_back(box->Show(token));
  co_await WhenAll(std::move(showing));
  _rewardsView->Owner().SetActive(true);
  _rewardsView->SetInteractable(false);
  co_await _rewardsView->Show(GetSortedRewards(std::move(rewards)), token);
  _rewardsView->SetInteractable(true);
}

Task<> NarrativeRewardView::TakeRewards(CancellationToken token) {
  _rewardsView->SetInteractable(false);
  co_await WhenAll(TaskList(_rewardsView->TakeRewards(token), HideBoostersLabels(token)));
  co_await TriggerAsync(_popupAnimator, "prize_collecting", token);
}

Task<> NarrativeRewardView::HideBoostersLabels(CancellationToken token) const {
  constexpr double kBoostersLabelFadeOutDelay = 0.7;
  co_await Delay(kBoostersLabelFadeOutDelay * _boosters, token);
}

}  // namespace Features::Narrative
