/*
 * Lays out the milestones, scrolls to one of them or to the door behind them, and plays the
 * animations of completed milestones. An index at or past the number of regular views stands for
 * the door, and both the scrolling and the animations rely on that rule. Scroll targets are
 * computed from the present layout as a share from 0 to 1, which is then either set directly or
 * reached by a tween.
 */
#include "events/pass/views/RewardsTabView.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Layout.h"
#include "events/pass/views/MissionsViewData.h"

namespace Features::Missions {

void RewardsTabView::ScrollSettings::Describe(Fields<ScrollSettings>& f) {
  f("ScrollAnimationDefaultDuration", &ScrollSettings::ScrollAnimationDefaultDuration);
  f("ScrollInitialHoldDuration", &ScrollSettings::ScrollInitialHoldDuration);
  f("MilestoneSpacingFreemium", &ScrollSettings::MilestoneSpacingFreemium);
  f("MilestoneSpacingPremium", &ScrollSettings::MilestoneSpacingPremium);
  f("MaxMilestoneIndexToScrollToBeginning", &ScrollSettings::MaxMilestoneIndexToScrollToBeginning);
  f("LastMilestoneIndexOffsetForScroll", &ScrollSettings::LastMilestoneIndexOffsetForScroll);
  f("ScrollOffsetFromLeftSide", &ScrollSettings::ScrollOffsetFromLeftSide);
}

void RewardsTabView::Describe(Fields<RewardsTabView>& f) {
  f("_backgroundContainers", &RewardsTabView::_backgroundContainers);
  f("_scrollRect", &RewardsTabView::_scrollRect);
  f("_milestonesLayoutGroup", &RewardsTabView::_milestonesLayoutGroup);
  f("_animateScrollAudio", &RewardsTabView::_animateScrollAudio);
  f("_focusOnMilestoneAudio", &RewardsTabView::_focusOnMilestoneAudio);
  f("_scrollSettings", &RewardsTabView::_scrollSettings);
}

void RewardsTabView::PrepareMilestonesLayout(bool isPremium) const {
  _milestonesLayoutGroup->SetSpacing(isPremium ? _scrollSettings.MilestoneSpacingPremium
                                               : _scrollSettings.MilestoneSpacingFreemium);
  for (auto& container : _backgroundContainers) container->SetActive(isPremium);
}

// Null means that the index is past the regular milestones, which callers take as the door: with
// 10 views, index 9 is the last milestone and 10 is the door. The index must not be negative, or
// at() throws.
RegularMilestoneView* RewardsTabView::GetMilestoneViewByIndex(int milestoneIndex) const {
  return milestoneIndex < int(MilestoneRegularViews.size()) ? MilestoneRegularViews.at(size_t(milestoneIndex)).Get()
                                                            : nullptr;
}

// ---- scrolling

float RewardsTabView::GetTargetScrollPosition(int milestoneIndex) const {
  int count = int(MilestoneRegularViews.size());
  bool isDoor = milestoneIndex >= count;
  // The first milestones share the very start of the scroll, and so does the door when there is no
  // view for it.
  if (isDoor ? !MysteryDoorView : milestoneIndex <= _scrollSettings.MaxMilestoneIndexToScrollToBeginning) return 0;

  // The last milestones share one target. With 20 views and an offset of 3, index 19 is shown as
  // 17, while index 5 stays 5.
  int shown = std::clamp(count - _scrollSettings.LastMilestoneIndexOffsetForScroll, 0, milestoneIndex);
  auto& target = isDoor ? MysteryDoorView->Owner() : GetMilestoneViewByIndex(shown)->Owner();
  float window = _scrollRect->Viewport().Size().x, way = MilestonesParent().Size().x - window;
  float offset = isDoor ? window / 2 : target.Size().x + _scrollSettings.ScrollOffsetFromLeftSide;
  // The scroll can travel the content's width less the window's. With a way of 2000, a target at
  // 1300 and an offset of 300, the result is 0.5. When the content fits in the window there is no
  // way to go, and 0 also avoids the division.
  return way > 0 ? std::clamp((target.AnchoredPosition().x - offset) / way, 0.f, 1.f) : 0;
}

void RewardsTabView::SetScrollPositionToMilestone(int milestoneIndex) const {
  // The target is computed from positions and sizes, so pending layout changes, such as a new
  // spacing, have to be applied first.
  Engine::RebuildLayout(MilestonesParent());
  _scrollRect->StopMovement();
  _scrollRect->SetNormalizedPosition(0, GetTargetScrollPosition(milestoneIndex));
}

Task<> RewardsTabView::MoveScrollToMilestone(int milestoneIndex, CancellationToken token) {
  return MoveScrollPositionToMilestone(milestoneIndex, *_focusOnMilestoneAudio, 0, std::move(token));
}

// Starts where SetScrollPositionToDoor leaves the scroll, and holds there for the initial duration
// before it moves.
Task<> RewardsTabView::MoveScrollFromEndToCurrentMilestone(int currentMilestoneIndex, CancellationToken token) {
  SetScrollPositionToDoor();
  return MoveScrollPositionToMilestone(currentMilestoneIndex, *_animateScrollAudio,
                                       _scrollSettings.ScrollInitialHoldDuration, std::move(token));
}

Task<> RewardsTabView::MoveScrollPositionToMilestone(int milestoneIndex, Common::Audio& sound, float delay,
                                                     CancellationToken token) {
  ScrollStarted();
  float from = _scrollRect->NormalizedPosition().x, to = GetTargetScrollPosition(milestoneIndex);
  // A scroll that is dragged past an end can lie outside 0 to 1, so it is clamped for this
  // comparison: from -0.02 to 0 counts as already there, and neither sound nor tween starts.
  // ScrollStarted has been raised even then.
  if (std::abs(std::clamp(from, 0.f, 1.f) - to) < 1e-4f) return {};
  sound.Play();
  _scrollRect->StopMovement();
  auto place = [scroll = _scrollRect](float position) { scroll->SetNormalizedPosition(0, position); };
  // The duration grows with the distance, which keeps the pace alike: with a default of 2 seconds,
  // going from 1 to 0.25 takes 1.5. The delay holds back the movement but not the sound, which has
  // already started.
  return TweenValue(*_scrollRect, from, to, std::abs(from - to) * _scrollSettings.ScrollAnimationDefaultDuration, place)
      .By(Engine::Ease::OutSine)
      .After(delay)
      .Await(std::move(token), Engine::OnCancel::KillAndEnd);
}

// ---- completed milestones

/// The door comes once, however many doors there are.
std::vector<Engine::Link<MilestoneView>> RewardsTabView::ViewsOf(const MilestoneList& milestones) const {
  std::vector<Engine::Link<MilestoneView>> views;
  for (auto& milestone : milestones) {
    auto* regular = GetMilestoneViewByIndex(milestone->Index);
    views.emplace_back(regular ? regular : static_cast<MilestoneView*>(MysteryDoorView.Get()));
    // With 10 regular views and completed indexes 8, 9, 10 and 11, the result is two milestones
    // and the door; 11 is not looked at.
    if (!regular) break;
  }
  return views;
}

// One view after the other, in the order of the list. The list is taken by value, so the coroutine
// doesn't depend on the caller's.
Task<> RewardsTabView::PlayStartCompleteAnimation(MilestoneList completed, CancellationToken token) {
  for (auto& view : ViewsOf(completed)) co_await view->PlayStartCompleteAnimation(token);
}

// Unlike the start, the end is played by all views together. The list is read before this returns,
// so a reference is enough.
Task<> RewardsTabView::PlayEndCompleteAnimation(const MilestoneList& completed, CancellationToken token) const {
  return AnimateEach(ViewsOf(completed), [&](auto& view) { return view->PlayEndCompleteAnimation(token); });
}

}  // namespace Features::Missions
