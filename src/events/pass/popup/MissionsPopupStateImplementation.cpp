/*
 * Opens the missions popup, fills it, runs its state machine and closes it again. OnInitialize
 * prepares the view and the recovery flow, and RunningForResult then shows the popup and stays
 * with the machine until it ends. The source of the request is kept from the start and steers the
 * tab, the meter, the first state and the way out. Tokens are checked after the waits, so that a
 * cancelled popup is not touched further.
 */
#include "events/pass/popup/MissionsPopupStateImplementation.h"

#include "events/pass/FarmerPassAssets.h"
#include "map/hub/api/MapMachine.h"

namespace Features::Missions {

using Source = MissionsPopupRequestSource;

// The exit is added before the base class handles the stop, so that it comes next instead of the
// state below. States that end without a fault pass straight through.
Task<> MissionsPopupStateMachine::OnBeforeStop(Ref<ControllerBase> state, const StateStack& stacked) {
  if (state->CurrentState() == ControllerState::Faulted) AddState({StateMachineTools::Exit()});
  return StateMachine::OnBeforeStop(std::move(state), stacked);
}

// ---- opening

Task<> MissionsPopupStateImplementation::OnInitialize(Source requestSource, CancellationToken token) {
  // Leaves _isOpen false, so RunningForResult goes back without showing anything.
  if (!Trail().HasRegularMilestones()) co_return;  // a message may still lead to a pass that has ended
  _use.Opening->RequestSource = _requestSource = requestSource;
  _use.Config->SetConfigurationUpdateRestrictionTo(true);
  // Tied to the resources of this state and not to the end of the run, so the restriction is
  // lifted even if opening fails further down. The config is captured by itself, and the callback
  // does not need this object.
  Resources().Attach([config = _use.Config] { config->SetConfigurationUpdateRestrictionTo(false); });
  ProcessMissionsRewardRecoveryFlow();

  auto view =
      co_await OpenView<MissionsPopupView>(kMissionsPopupPrefabName, _use.Screen->BackgroundCanvasTransform(), token);
  // Must come before the setup below, which reaches the view through this model.
  _use.ViewModel->SetView(*view);
  co_await InitializeAndSetupMissionsPopup(token);

  Listen(_use.Ticker->TickElapsed, [this] {
    Popup().UpdateMissionsTimer(Missions().GetTimeToEnd());
    Popup().UpdateTrailTimer(_use.Config->GetTimeToEnd());
  });
  Listen(view->InfoClicked, [this] { Analytics().SendImpressionClickEvent(ImpressionNames::InfoButtonClick); });
  Listen(view->GetGoldenTicketClicked,
         [this] { Analytics().SendImpressionClickEvent(ImpressionNames::GetGoldenTicketClick); });
  // Set last, so that an opening which was broken off does not count as open.
  _isOpen = true;
}

// Without completed missions but with milestones still to collect neither branch runs, and a
// collection that was under way stays so. The rewards state, which GetState may choose then, can
// take it up.
void MissionsPopupStateImplementation::ProcessMissionsRewardRecoveryFlow() const {
  if (Missions().HasCompletedMissions() && !_use.Recovery->IsRewardsCollectionInProgress()) {
    _use.Recovery->StartRewardsCollectionFlow();
  } else if (!Trail().HasCompletedMilestones()) {
    _use.Recovery->FinishRewardsCollectionFlow();
  }
}

Task<> MissionsPopupStateImplementation::InitializeAndSetupMissionsPopup(CancellationToken token) {
  Popup().Tabs().SwitchTab(kMissionsTab);
  co_await Popup().Initialize(Trail().IsPremiumValid(), _use.Config->GetTimeToEnd(), Missions().GetTimeToEnd());
  token.ThrowIfCancelled();
  SetupMissionCells();
  SetupGoldenTicket();
  // The trail is set up before ChooseAndSwitchTab scrolls to one of its milestones.
  co_await Children().Run(_use.TrailSetup, {}, {.Token = token});
  token.ThrowIfCancelled();
  ChooseAndSwitchTab();
  // The tutorial shows the viewed milestone, other requests the current one. When there is none,
  // the meter falls back to the last completed milestone.
  auto milestone = _requestSource == Source::Tutorial ? Trail().GetViewedMilestone(0) : Trail().GetCurrentMilestone();
  Popup().Meter().Setup(milestone ? *milestone : *Trail().GetLastCompletedMilestone());
}

// While the missions run, each cell gets its mission and the one that follows, ready for the later
// turn. After their time is up, completed missions are still shown for collection; with none of
// them the cells are empty.
void MissionsPopupStateImplementation::SetupMissionCells() const {
  auto& tab = Popup().MissionsTab();
  auto active = Missions().GetActiveMissions();
  if (Missions().GetTimeToEnd() > 0) {
    std::vector<MissionRow> rows;
    for (auto& mission : active) rows.push_back({mission, Missions().GetNextMissionAfter(mission)});
    tab.SetupCells(rows);
  } else if (Missions().HasCompletedMissions()) {
    tab.SetupCompletedCells(active);
  } else {
    tab.SetupEmptyCells();
  }
}

void MissionsPopupStateImplementation::SetupGoldenTicket() const {
  if (Trail().IsGoldenTrailActive()) {
    Popup().ShowRibbonsInstantly();
    Popup().GoldenTicket().PlayToActiveTicketInstantly();
  }
  if (_requestSource == Source::TutorialPremiumPass) Popup().GoldenTicket().PlayTutorialHideBar();
}

// The first match wins, and with no match the missions tab stays. The order is not that of
// GetState: a Tutorial request with completed milestones begins its tutorial, yet the trail stands
// at the viewed milestone and not at the door.
void MissionsPopupStateImplementation::ChooseAndSwitchTab() const {
  using enum MissionsPopupRequestSource;
  auto showTrailAt = [this](int milestoneIndex) {
    Popup().Tabs().SwitchTab(kRewardsTab);
    RewardsTab().SetScrollPositionToMilestone(milestoneIndex);
  };
  if (Trail().HasCompletedMilestones() || _requestSource == AfterPurchase) {
    showTrailAt(Trail().GetViewedMilestoneIndex());
  } else if (IsPremiumMilestoneTutorialDue()) {
    showTrailAt(kTutorialMilestoneIndex);
  } else if (_requestSource == Tutorial || _requestSource == TutorialPremiumPass ||
             _requestSource == InAppOpenMyTrailRewardsTab) {
    showTrailAt(Trail().RegularMilestonesCount());  // the door
  }
}

// The request goes before the state of the trail: an AfterPurchase request starts the activation
// even if completed milestones wait. The progress state comes last, and it moves on by itself when
// no mission is completed.
StackEntry MissionsPopupStateImplementation::GetState() {
  auto to = [](auto& state) { return StateMachineTools::GoTo(state, "").WithoutPayload(); };
  if (_requestSource == Source::Tutorial) return to(_first.FreeTutorial);
  if (_requestSource == Source::TutorialPremiumPass) return to(_first.PremiumTutorial);
  if (_requestSource == Source::AfterPurchase) return to(_first.Activation);
  if (_requestSource == Source::InAppOpenMyTrailRewardsTab) return to(_first.Scroll);
  if (Trail().HasCompletedMilestones()) return to(_first.Rewards);
  return IsPremiumMilestoneTutorialDue() ? to(_first.MilestoneTutorial) : to(_first.Progress);
}

// ---- running and closing

Task<StackInstruction> MissionsPopupStateImplementation::RunningForResult(CancellationToken token) {
  if (!_isOpen) co_return GoBack();
  // The tooltips and the narrative button are started before the popup is shown, so they are ready
  // for the first tap.
  co_await Children().Run(_use.Tooltips, {}, {.Token = token});
  token.ThrowIfCancelled();
  co_await Children().Run(_use.NarrativeButton, {}, {.Token = token});
  token.ThrowIfCancelled();
  co_await Popup().Show();
  token.ThrowIfCancelled();
  co_await Children().Run(_use.Machine, {GetState()}, {.Token = token});
  token.ThrowIfCancelled();

  // Sent before the popup hides, while the choice of the next state waits until it has hidden.
  BubbleEvent(StateMirrorEvent(*this, MissionsPopupClosedEvent()));
  co_await Popup().Hide();
  co_return GetStateAfterPopup();
}

StackInstruction MissionsPopupStateImplementation::GetStateAfterPopup() {
  if (_use.NarrativeRequest && _use.NarrativeRequest->IsNarrativeStateRequested()) {
    // Cleared as it is used, or the next closing would lead to the narrative again.
    _use.NarrativeRequest->SetNarrativeRequestedStatus(false);
    return GoTo(_use.NarrativePopup)
        .Forward()
        .WithPayload({Narrative::NarrativeRequestSource::Badge, _use.Screen->BackgroundCanvasTransform()});
  }
  // A popup that opened by itself returns to the map, whatever lies between; the others go back
  // one step.
  return _requestSource == Source::AutoOpen ? GoBackTo<Common::CoreMapState>() : GoBack();
}

}  // namespace Features::Missions
