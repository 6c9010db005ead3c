/*
 * Combines the parts into whole milestones: a regular one with a bar, the tutorial's variant, and
 * the door. Setup copies the index and the lock state out of the data, and the later animations
 * and taps go by these copies. A milestone is completed in two calls, PlayStartCompleteAnimation
 * and then PlayEndCompleteAnimation, and OpenLock changes which sides take part. A missing premium
 * side or lock is handled here, so callers can use one sequence for both kinds of trail.
 */
#include "events/pass/views/MilestoneViews.h"

#include "common/animation/AnimatorTasks.h"
#include "events/pass/views/MissionsViewData.h"

namespace Features::Missions {

using namespace Common;

void MilestoneView::Describe(Fields<MilestoneView>& f) {
  f("_freemiumView", &MilestoneView::_freemiumView);
  f("_premiumView", &MilestoneView::_premiumView);
  f("_lockView", &MilestoneView::_lockView);
}

void MilestoneView::OnCreated() {
  for (auto* side : Sides<MilestoneSideView>()) {
    auto type = side == _freemiumView.Get() ? MilestoneRewardType::Freemium : MilestoneRewardType::Premium;
    // The side and its node are fixed now, but _index is read at the tap, so a later Setup needs
    // no new binding.
    Bind(side->RewardButton(), [this, type, tapped = side->OwnerLink()] { RewardClicked(_index, type, tapped); });
  }
}

void MilestoneView::Setup(const MilestoneData& milestone) {
  _index = milestone.Index;
  // Without a lock view this stays false whatever the data says. The code that plays the lock's
  // animations relies on that, as it checks _isLocked and not the link.
  _isLocked = _lockView && milestone.IsPremiumRewardLocked;
  if (_lockView && !_isLocked) _lockView->Hide();
}

std::vector<MilestoneSideView*> MilestoneView::OpenSides() const {
  return _isLocked ? std::vector{_freemiumView.Get()} : Sides<MilestoneSideView>();
}

Task<> MilestoneView::PlayStartCompleteAnimation(CancellationToken token) {
  return AnimateEach(OpenSides(), [&](auto* side) { return side->PlayStartCompleteAnimation(token); });
}

Task<> MilestoneView::PlayEndCompleteAnimation(CancellationToken token) {
  auto premium = _isLocked ? _lockView->PlayLockedAnimation(token) : PlayEndCompleteAnimationPremium(token);
  return WhenAll(TaskList(_freemiumView->PlayEndCompleteAnimation(token), std::move(premium)));
}

Task<> MilestoneView::PlayEndCompleteAnimationPremium(CancellationToken token) const {
  // An empty task stands in for a missing side, so that callers can await the result either way.
  return _premiumView ? _premiumView->PlayEndCompleteAnimation(std::move(token)) : Task<>();
}

Task<> MilestoneView::OpenLock(int delayMultiplier, CancellationToken token) {
  // The flag is cleared at the call and not at the end of the clip. OpenSides counts the premium
  // side from then on, and a second call gets an empty task.
  return std::exchange(_isLocked, false) ? _lockView->PlayUnlockAnimation(delayMultiplier, std::move(token)) : Task<>();
}

// ---- a regular milestone

void RegularMilestoneView::Describe(Fields<RegularMilestoneView>& f) {
  f.Base<MilestoneView>();
  f("_progressBarView", &RegularMilestoneView::_progressBarView);
}

void RegularMilestoneView::OnCreated() {
  MilestoneView::OnCreated();
  Bind(_progressBarView->IndexButton(), [this] {
    if (!_isCompleted) IndexClicked(_index, _progressBarView->IndexButton().OwnerLink());
  });
}

void RegularMilestoneView::Setup(const MilestoneData& milestone) {
  // Has to come first, as the premium side below depends on _isLocked.
  MilestoneView::Setup(milestone);
  _isCompleted = IsCompleted(milestone);
  // The free side is at 0, the premium side at 1 if there is one. Sides casts by reference, so a
  // side that is not a reward view throws std::bad_cast.
  auto sides = Sides<MilestoneRewardView>();
  sides[0]->Setup(milestone.FreemiumRewardsList, _isCompleted);
  // Behind a closed lock the premium reward keeps its amount and its open look, even though the
  // milestone is completed.
  if (sides.size() > 1) sides[1]->Setup(milestone.PremiumRewardsList, _isCompleted && !_isLocked);
  _progressBarView->Setup(milestone);
}

Task<> RegularMilestoneView::ShowProgress(float targetValue, CancellationToken token) const {
  return _progressBarView->ShowProgress(targetValue, std::move(token));
}

Task<> RegularMilestoneView::PlayStartCompleteAnimation(CancellationToken token) {
  // Set before the bar fills, so that taps on the number are ignored from the start of the
  // animation.
  _isCompleted = true;
  co_await _progressBarView->ShowFullProgress(token);
  MilestoneView::PlayStartCompleteAnimation(token).Forget();
}

// ---- the tutorial's milestone

void RegularTutorialPremiumMilestoneView::Describe(Fields<RegularTutorialPremiumMilestoneView>& f) {
  f.Base<RegularMilestoneView>();
  f("_animator", &RegularTutorialPremiumMilestoneView::_animator);
}

// Unlike in the base, a closed lock does not shake here: the premium side is simply left out, and
// PlayRewardClickAnimation completes it later.
Task<> RegularTutorialPremiumMilestoneView::PlayEndCompleteAnimation(CancellationToken token) {
  // A golden ticket may open the lock before the tutorial comes.
  return AnimateEach(OpenSides(), [&](auto* side) { return side->PlayEndCompleteAnimation(token); });
}

Task<> RegularTutorialPremiumMilestoneView::PlayRewardClickAnimation(CancellationToken token) {
  co_await TriggerAsync(_animator, "reward_click", token);
  // Goes to the premium side directly, whatever _isLocked says.
  co_await PlayEndCompleteAnimationPremium(token);
}

// ---- the door

void MysteryDoorMilestoneView::Setup(const MilestoneData& milestone) {
  MilestoneView::Setup(milestone);
  // Taps on the door then report -1 in RewardClicked in place of a regular milestone's index.
  if (milestone.IsRegular) _index = -1;
  for (auto* door : Sides<MilestoneDoorView>()) door->SetHasLeaves(!milestone.IsRegular && HasProgress(milestone));
}

Task<> MysteryDoorMilestoneView::Blossom(CancellationToken token) const {
  // Takes both sides and not OpenSides, so a door behind a lock blossoms too.
  return AnimateEach(Sides<MilestoneDoorView>(), [&](auto* door) { return door->Blossom(token); });
}

}  // namespace Features::Missions
