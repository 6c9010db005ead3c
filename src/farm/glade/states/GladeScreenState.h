/*
 * Chooses the states a visit to a glade map starts with and runs the machine that works through
 * them. OnInitialize loads the data, then the view, and gives the new machine its stack;
 * RunningForResult executes it in the background and waits for Answer. A failure while loading is
 * kept, not thrown, so that RunMachine can still show the popup.
 */
#pragma once
#include "farm/glade/scene/GladeDataController.h"
#include "farm/glade/scene/GladeViewController.h"
#include "farm/glade/states/GladeWinStates.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/flows/CoreStateMachine.h"
#include "presentation/windows/popups/FailurePopupController.h"

namespace Features::GoldenGlade {

class GladeStateMachine : public Common::CoreStateMachine {
 public:
  using CoreStateMachine::CoreStateMachine;
};

class RootGladeStateMachineStackBuilder : public IInitializeStateMachineStack<const Common::RootGladeStatePayload&> {
 public:
  struct Needs {
    Factory<CoreGladeState> Idle;
    Factory<ShowGladeAnimationState> Show;
    Factory<GladeLevelCompleteState> Level;
    Factory<GladeRowCompleteState> Row;
    Factory<CheckGladesPyramidCompletionState> Pyramid;
  };
  explicit RootGladeStateMachineStackBuilder(Needs needs) : _use(std::move(needs)) {}
  // Idle comes first in the list and so lies at the bottom. After a win the level runs first, then
  // the row, the pyramid and idle.
  std::vector<StackEntry> GetChainOfStates(const Common::RootGladeStatePayload& payload) override;

 private:
  Needs _use;
};

/// One visit of a glade map: loads its data and its screen, and runs the glade's machine until that leads to another
/// root state. After any failure the player is told, and goes back to the map.
class GladeScreenState : public Common::RootGladeState {
 public:
  struct Needs {
    GladeProgressNeeds Progress;
    Factory<InitializingGladeDataController> Data;
    Factory<InitializingGladeViewController> View;
    Factory<Common::GladeBadgesController> Badges;
    Factory<GladeStateMachine> Machine;
    Ref<RootGladeStateMachineStackBuilder> Chain;
    Factory<Common::FailurePopupController> FailurePopup;
    Factory<Common::RootMapState> Map;
  };
  explicit GladeScreenState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Common::RootGladeStatePayload payload, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  bool HandleEvent(const ControllerEvent& event) override;

  Task<> Start(Common::RootGladeStatePayload payload, CancellationToken token);
  // For a win on crop 2 while crop 3 is shown, the result is a due prize of crop 3 or else a plain
  // exit.
  Common::RootGladeStatePayload ForShownPage(Common::RootGladeStatePayload payload) const;
  Task<> RunMachine(CancellationToken token);
  void LeaveForMap(Common::GoToMapFlowType flow);

  Needs _use;
  // Null until data and view have loaded, which is why OnStop tests it.
  Ref<GladeStateMachine> _machine;
  // If loading has set this, RunMachine skips the machine and goes straight to the popup.
  std::exception_ptr _failure;
};

}  // namespace Features::GoldenGlade
