/*
 * Ties the missions popup together: its buttons, tabs, timers, ribbons and golden ticket. Input
 * goes outwards as events, as OnCreated connects the buttons to them and adds PopupClicked as a
 * common signal for a tap. Commands come inwards through Initialize, which chooses between the
 * premium and the free layout, and through tasks that play one animation or a whole change of tab.
 */
#include "events/pass/views/MissionsPopupView.h"

#include <cmath>

#include "common/animation/AnimatorTasks.h"
#include "common/time/TimeFormat.h"

namespace Features::Missions {

using namespace Common;

void NarrativeButtonView::Describe(Fields<NarrativeButtonView>& f) {
  f("_button", &NarrativeButtonView::_button);
  f("_bellRoot", &NarrativeButtonView::_bellRoot);
  f("_bellNumber", &NarrativeButtonView::_bellNumber);
  f("_dynamicView", &NarrativeButtonView::_dynamicView);
}

void NarrativeButtonView::SetBellAmount(int amount) const {
  // The number is written even for 0, but then the bell around it is hidden.
  _bellRoot->SetActive(amount != 0);
  _bellNumber->Set(std::to_string(amount));
}

// ---- the golden ticket

void MissionsGoldenTicketView::Describe(Fields<MissionsGoldenTicketView>& f) {
  f("_animator", &MissionsGoldenTicketView::_animator);
  f("_particlesHolder", &MissionsGoldenTicketView::_particlesHolder);
}

Task<> MissionsGoldenTicketView::PlayToActiveTicket(CancellationToken token) const {
  return TriggerAsync(_animator, "active", std::move(token));
}

void MissionsGoldenTicketView::Play(std::string_view state) const {
  // A disabled animator would not play the state, so it is switched on first.
  _animator->SetEnabled(true);
  _animator->Play(state);
}

// ---- the popup

void MissionsPopupView::Describe(Fields<MissionsPopupView>& f) {
  f.Base<UIWindow>();
  f("_closeButton", &MissionsPopupView::_closeButton);
  f("_fadeButton", &MissionsPopupView::_fadeButton);
  f("_infoButton", &MissionsPopupView::_infoButton);
  f("_getGoldenTicketButtons", &MissionsPopupView::_getGoldenTicketButtons);
  f("_goldenTicketWidgets", &MissionsPopupView::_goldenTicketWidgets);
  f("_freeTrailWidget", &MissionsPopupView::_freeTrailWidget);
  f("_missionsTabButtonTransform", &MissionsPopupView::_missionsTabButtonTransform);
  f("_foreground", &MissionsPopupView::_foreground);
  f("_missionsTimerField", &MissionsPopupView::_missionsTimerField);
  f("_tabsAnimator", &MissionsPopupView::_tabsAnimator);
  f("_ribbonsAnimator", &MissionsPopupView::_ribbonsAnimator);
  f("_tabSwitchAudio", &MissionsPopupView::_tabSwitchAudio);
  f("_tabsGroupView", &MissionsPopupView::_tabsGroupView);
  f("_trailTimerView", &MissionsPopupView::_trailTimerView);
  f("_missionPointsMeterView", &MissionsPopupView::_missionPointsMeterView);
  f("_missionsTabView", &MissionsPopupView::_missionsTabView);
  f("_rewardsTabView", &MissionsPopupView::_rewardsTabView);
  f("_goldenTicketView", &MissionsPopupView::_goldenTicketView);
  f("_narrativeButton", &MissionsPopupView::_narrativeButton);
}

void MissionsPopupView::OnCreated() {
  UIWindow::OnCreated();
  // The event is captured by reference, so listeners that subscribe after OnCreated are reached
  // too. The specific event is raised first, then PopupClicked.
  auto relay = [this](Engine::Button& button, Event<>& event) {
    Bind(button, [this, &event] {
      event();
      PopupClicked();
    });
  };
  relay(*_closeButton, CloseClicked);
  // A tap on the faded background closes the popup just as the close button does.
  relay(*_fadeButton, CloseClicked);
  relay(*_infoButton, InfoClicked);
  relay(_narrativeButton->Button(), NarrativeClicked);
  for (auto& button : _getGoldenTicketButtons) relay(*button, GetGoldenTicketClicked);
  // Tabs report through their group and not through a button, so the sound and PopupClicked are
  // added here by hand.
  _tabChoices = _tabsGroupView->Updated.Subscribe(this, [this](int) {
    _tabSwitchAudio->Play();
    PopupClicked();
  });
}

// The golden ticket's widgets and the free trail's widget exclude each other, and the trail is
// laid out to match. The returned task belongs to the trail timer. The missions timer is written
// once here and needs further calls of UpdateMissionsTimer to count down.
Task<> MissionsPopupView::Initialize(bool isPremiumValid, double trailTimeLeft, double missionsTimeLeft) {
  for (auto& widget : _goldenTicketWidgets) widget->SetActive(isPremiumValid);
  _freeTrailWidget->SetActive(!isPremiumValid);
  _rewardsTabView->PrepareMilestonesLayout(isPremiumValid);
  UpdateMissionsTimer(missionsTimeLeft);
  return _trailTimerView->SetupTimer(trailTimeLeft);
}

void MissionsPopupView::UpdateMissionsTimer(double time) const {
  // Rounds to the nearest second instead of cutting off: 59.6 is shown as 60 seconds, where a cut
  // would give 59.
  _missionsTimerField->Set(ToTotalHoursMinSecs(ToTimeSpan(std::nearbyint(time))));
}

Task<> MissionsPopupView::SwitchToRewardsTab(int viewedMilestoneIndex, CancellationToken token) {
  // The tab opens with the trail scrolled to the given milestone.
  return SwitchTab(kRewardsTab, viewedMilestoneIndex, std::move(token));
}

// Plays "scale_up", changes the tab, and then plays "scale_down" on the new content. Cancelling
// during the first clip should be expected to leave the old tab, as the change comes after it.
Task<> MissionsPopupView::SwitchTab(int tabId, std::optional<int> milestoneIndex, CancellationToken token) {
  co_await TriggerAsync(_tabsAnimator, "scale_up", token);
  _tabsGroupView->SwitchTab(tabId);
  // Nothing in this method enables the tabs again, so they are still disabled when the task ends,
  // and the caller has to know that.
  _tabsGroupView->SetTabsEnabled(false);
  _tabSwitchAudio->Play();
  // Tests whether an index was given, not its value, so milestone 0 is scrolled to as well.
  // Without an index the scroll position stays. The tab is switched before, so the scrolling
  // applies to the tab now chosen.
  if (milestoneIndex) _rewardsTabView->SetScrollPositionToMilestone(*milestoneIndex);
  co_await TriggerAsync(_tabsAnimator, "scale_down", token);
}

Task<> MissionsPopupView::PlayRibbonShowAnimation(CancellationToken token) const {
  // Ends with the ribbons' clip, so a caller can let the next step wait for it.
  return TriggerAsync(_ribbonsAnimator, "show", std::move(token));
}

}  // namespace Features::Missions
