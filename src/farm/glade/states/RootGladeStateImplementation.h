/*
 * Opens a glade map and decides which states it starts with. OnInitialize passes OpenScreen's task
 * to the base class's Open; OpenScreen runs the data controller, then the view controller, starts
 * the badges without waiting for them, and returns the chain that the builder makes from the
 * payload. The payload is adjusted between data and view, because the choice depends on the shown
 * crop and its records.
 */
#pragma once
#include "farm/glade/scene/InitializingGladeDataController.h"
#include "farm/glade/scene/InitializingGladeViewController.h"
#include "farm/glade/states/GladeWinStates.h"
#include "map/scene/api/SideScreenState.h"
#include "presentation/badges/BadgeControllers.h"

namespace Features::GoldenGlade {

class GladeStateMachine : public Common::CoreStateMachine {
 public:
  using CoreStateMachine::CoreStateMachine;
};

// Idle comes first in each chain: coming from the map adds Show, a win adds Pyramid, Row and Level
// with the won index, and any other entry leaves idle alone.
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
  std::vector<StackEntry> GetChainOfStates(const Common::RootGladeStatePayload& payload) override;

 private:
  Needs _use;
};

/// One visit of a glade map.
class RootGladeStateImplementation : public Common::SideScreenState<Common::RootGladeState, GladeStateMachine> {
 public:
  struct Needs {
    GladeProgressNeeds Progress;
    Factory<InitializingGladeDataController> Data;
    Factory<InitializingGladeViewController> View;
    Factory<Common::GladeBadgesController> Badges;
    Ref<RootGladeStateMachineStackBuilder> Chain;
  };
  RootGladeStateImplementation(ScreenNeeds screen, Needs needs)
      : SideScreenState(std::move(screen)), _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Common::RootGladeStatePayload payload, CancellationToken token) override {
    return Open(OpenScreen(payload, GetCancellationToken(token)));
  }
  Task<std::vector<StackEntry>> OpenScreen(Common::RootGladeStatePayload payload, CancellationToken token);
  Common::RootGladeStatePayload ForShownPage(Common::RootGladeStatePayload payload) const;

  Needs _use;
};

}  // namespace Features::GoldenGlade
