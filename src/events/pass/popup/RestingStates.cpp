#include "events/pass/popup/RestingStates.h"

#include "events/pass/popup/GoldenTicketStates.h"
#include "events/pass/popup/MilestonesRewardStates.h"
#include "events/pass/views/MissionsDialogViews.h"

namespace Features::Missions {

/// Enables the tabs until the state stops.
static void EnableTabs(ControllerBase& state, Engine::Link<Common::TabsGroupView> tabs) {
  tabs->SetTabsEnabled(true);
  state.Subscriptions().Attach([tabs] {
    if (tabs) tabs->SetTabsEnabled(false);
  });
}

Task<StackInstruction> MissionsPopupListInputChoiceState::RunningForResult(CancellationToken) {
  using enum MissionsPopupRequestSource;
  if (Trail().HasCompletedMilestones()) co_return GoTo(_use.Rewards).WithoutPayload();
  if (_use.Opening->RequestSource == NarrativesFirstImpressionTutorial) {
    _use.Opening->RequestSource = Narratives;
    co_return GoTo(_use.FirstImpression).WithoutPayload();
  }
  if (Popup().NarrativeButton().Owner().IsActiveInTree() && Missions().GetTimeToEnd() > 0 && _use.Narrative &&
      _use.Narrative->IsFirstProgressionTutorialDue()) {
    co_return GoTo(_use.FirstProgression).WithoutPayload();
  }
  co_return GoTo(_use.List).WithoutPayload();
}

// ---- both tabs

template <class TDoor>
Task<> RestingState<TDoor>::OnInitialize(CancellationToken) {
  auto& popup = this->Popup();
  this->Listen(popup.CloseClicked, [this] { this->Complete(this->Exit()); });
  this->Listen(popup.InfoClicked, [this] { this->Complete(this->GoTo(_resting.Info).WithoutPayload()); });
  this->Listen(popup.GetGoldenTicketClicked, [this] {
    // The button stays until the activation, also for a ticket that a slow payment has brought meanwhile.
    this->Complete(this->Trail().NeedToActivateGoldenTrail()
                       ? this->GoTo(_resting.Activation).WithoutPayload()
                       : this->GoTo(_resting.Purchase).WithPayload(MissionsDynamicPurchaseSourceType::Popup));
  });
  EnableTabs(*this, popup.Tabs());
  return {};
}

template <class TDoor>
Task<> RestingState<TDoor>::OnStop(bool) {
  this->TrailUpdater().SaveViewedMissionPoints();
  return {};
}

template class RestingState<MissionsPopupListState>;
template class RestingState<State<>>;

// ---- the missions tab

Task<> MissionsPopupListStateImplementation::OnInitialize(CancellationToken token) {
  Listen(Popup().NarrativeClicked, &MissionsPopupListStateImplementation::OnNarrativeClicked);
  Listen(Popup().Tabs().Updated, [this](int tabId) {
    if (tabId != kRewardsTab) return;
    Analytics().SendImpressionClickEvent(ImpressionNames::RewardTabClick);
    Complete(GoTo(_use.Scroll).WithoutPayload());
  });
  return RestingState::OnInitialize(std::move(token));
}

void MissionsPopupListStateImplementation::OnNarrativeClicked() {
  if (Answer.IsDone() || !_use.NarrativeRequest) return;
  Analytics().SendImpressionClickEvent(ImpressionNames::NarrativeBadgeClick);
  if (_use.NarrativeAnalytics) _use.NarrativeAnalytics->RequestNarrativeButtonInMissionsPopupClickEvent();
  _use.NarrativeRequest->SetNarrativeRequestedStatus(true);
  Complete(Exit());
}

// ---- the rewards tab

Task<> MissionsPopupMilestonesListState::OnInitialize(CancellationToken token) {
  Listen(Popup().Tabs().Updated, [this](int tabId) {
    if (tabId == kMissionsTab) Complete(GoTo(_use.Choice).WithoutPayload());
  });
  if (Trail().NeedToActivateGoldenTrail()) Complete(GoTo(_use.Activation).WithoutPayload());
  if (Trail().HasCompletedMilestones()) Complete(GoTo(_use.Rewards).WithoutPayload());
  return RestingState::OnInitialize(std::move(token));
}

Task<StackInstruction> MissionsPopupMilestonesScrollState::RunningForResult(CancellationToken token) {
  auto scrolling = CancellationSource::Linked({token});
  Listen(RewardsTab().ScrollDragInit, [scrolling] { scrolling.Cancel(); });
  Listen(Popup().CloseClicked, [this, scrolling] {
    Complete(Exit());
    scrolling.Cancel();
  });
  Listen(Popup().Tabs().Updated, [this, scrolling](int tabId) {
    if (tabId == kMissionsTab) Complete(GoTo(_choice).WithoutPayload());
    scrolling.Cancel();
  });
  EnableTabs(*this, Popup().Tabs());

  int index = Trail().GetViewedMilestoneIndex();
  if (auto* view = RewardsTab().GetMilestoneViewByIndex(index))
    view->SetMilestoneProgress(*Trail().GetViewedMilestone(0));
  co_await RewardsTab().MoveScrollFromEndToCurrentMilestone(index, scrolling.Token());
  Complete(GoTo(_list).WithoutPayload());
  co_return co_await State::RunningForResult(token);
}

// ---- the rules

Task<StackInstruction> MissionsInfoPopupState::RunningForResult(CancellationToken token) {
  auto view = co_await OpenDialog<MissionsInfoPopupView>("MissionsInfoPopup", token);
  Listen(view->CloseButtonClicked, [this] { GoToPreviousState(); });
  co_await (Trail().IsPremiumValid() ? view->ShowWithTicket() : view->Show());
  auto answer = co_await State::RunningForResult(token);
  token.ThrowIfCancelled();
  co_await view->Hide();
  co_return answer;
}

}  // namespace Features::Missions
