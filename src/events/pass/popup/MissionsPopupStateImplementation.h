/*
 * Declares the missions popup as two machines in one: an outer state that owns the view from
 * opening to closing, and an inner state machine that runs while the popup is shown. The outer
 * state picks the inner one's first state from the request and the progress of the player. When
 * the inner machine ends, the outer state hides the popup and names the state that follows.
 */
#pragma once

#include "events/narrative/api/NarrativeRootState.h"
#include "events/pass/popup/GoldenTicketStates.h"
#include "events/pass/popup/MilestonesRewardStates.h"
#include "events/pass/popup/MissionsCollectionStates.h"
#include "events/pass/popup/MissionsPopupTooltipsController.h"
#include "events/pass/popup/RestingStates.h"
#include "events/pass/tutorials/PopupTutorialStates.h"
#include "framework/states/LoggerStateMachineDecorator.h"
#include "framework/states/StateMachine.h"
#include "presentation/flows/BackButtonStateMachineDecorator.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::Missions {

/// Runs all that happens inside the popup. It ends when a state fails: the state below would only lead there again.
class MissionsPopupStateMachine : public StateMachine {
 public:
  MissionsPopupStateMachine(Factory<LoggerStateMachineDecorator> logger,
                            Factory<Common::BackButtonStateMachineDecorator> backButton) {
    Decorate(logger);
    Decorate(backButton);
  }

 private:
  // Runs for each state that stops, and looks for a fault before the base class goes on.
  Task<> OnBeforeStop(Ref<ControllerBase> state, const StateStack& stacked) override;
};

/// Opens and fills the popup, runs its machine from the state that the request calls for, and closes it. Meanwhile the
/// pass neither changes nor ends.
class MissionsPopupStateImplementation : public MissionsPopupState, public InMissionsPopup {
 public:
  // GetState picks one of these for an opening. They are kept apart from Needs because they serve
  // no other purpose.
  struct FirstStateNeeds {
    Factory<MissionsPopupProgressState> Progress;
    Factory<MissionsPopupMilestonesRewardsState> Rewards;
    Factory<MissionsPopupMilestonesScrollState> Scroll;
    Factory<GoldenTicketActivationState> Activation;
    Factory<MissionsPopupFarmerPassTutorialState> FreeTutorial;
    Factory<MissionsPopupFarmerPremiumPassTutorialState> PremiumTutorial;
    Factory<MissionsPopupPremiumMilestoneTutorialState> MilestoneTutorial;
  };
  struct Needs {
    // Held as the class itself, since OnInitialize sets the opened view on it.
    Ref<MissionsPopupViewModel> ViewModel;
    Ref<MissionsPopupService> Opening;
    // Gives the time left of the trail, and is barred from configuration updates while this state
    // holds its resources.
    Ref<IFarmerPassConfigHandler> Config;
    Ref<MissionsRecoveryHandler> Recovery;
    Ref<Common::IBackgroundCanvasViewModel> Screen;
    Ref<Common::ITickerProvider> Ticker;
    // May be absent; closing then follows the source of the request alone.
    Optional<Narrative::NarrativeStateNotifier> NarrativeRequest;
    Factory<MissionsPopupStateMachine> Machine;
    Factory<MilestonesSetupController> TrailSetup;
    Factory<MissionsPopupTooltipsController> Tooltips;
    Factory<Narrative::NarrativeMissionsPopupController> NarrativeButton;
    Factory<Narrative::NarrativeRootState> NarrativePopup;
  };
  MissionsPopupStateImplementation(PopupNeeds popup, FirstStateNeeds first, Needs needs)
      : InMissionsPopup(std::move(popup)), _first(std::move(first)), _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(MissionsPopupRequestSource requestSource, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  // Const for this object, but it starts or finishes the collection in the recovery handler.
  void ProcessMissionsRewardRecoveryFlow() const;
  Task<> InitializeAndSetupMissionsPopup(CancellationToken token);
  void SetupMissionCells() const;
  void SetupGoldenTicket() const;
  // Needs the trail to be set up, as it may scroll to a milestone.
  void ChooseAndSwitchTab() const;
  StackEntry GetState();
  StackInstruction GetStateAfterPopup();

  FirstStateNeeds _first;
  Needs _use;
  // Set in OnInitialize once the trail is known to have milestones, and read until the popup has
  // closed.
  MissionsPopupRequestSource _requestSource{};
  // Tells RunningForResult that the view exists and is filled; false sends it back at once.
  bool _isOpen = false;
};

}  // namespace Features::Missions
