#pragma once
#include "map/scene/api/RootMapState.h"
#include "presentation/flows/CoreStateMachine.h"
#include "presentation/windows/OpensViews.h"

namespace Common {

/// A visit of a small screen beside the map, such as a game. Whatever fails there, the visit ends on the map.
class SideScreenState : public RootState<>, public OpensViews {
 public:
  struct ScreenNeeds {
    Factory<CoreStateMachine> Machine;
    Factory<RootMapState> Map;
  };

 protected:
  explicit SideScreenState(ScreenNeeds needs) : _screen(std::move(needs)) {}

  /// Puts the screen together, and answers with the states that run on it, the first one last.
  virtual Task<std::vector<StackEntry>> OpenScreen(CancellationToken token) = 0;
  /// The screen could not be opened, or its states have ended without saying where to go.
  virtual void AfterFailure() {}

 private:
  Task<> OnInitialize(CancellationToken token) final;
  Task<StackInstruction> RunningForResult(CancellationToken token) final;
  Task<> OnStop(bool isForced) final;
  bool HandleEvent(const ControllerEvent& event) final;
  StackEntry ToMap(GoToMapFlowType flow);

  ScreenNeeds _screen;
  Ref<CoreStateMachine> _machine;
  std::exception_ptr _failure;
};

}  // namespace Common
