#include "app/states/RootStatesInstaller.h"

#include "app/states/FirstRootState.h"
#include "app/states/RootStateMachine.h"
#include "framework/flows/FlowsInstaller.h"

namespace Common {

namespace {
// The map's root state takes its place here, with the payload of a sign-in.
class FirstRootStates : public IFirstRootStates {
 public:
  explicit FirstRootStates(Factory<FirstRootState> first) : _first(std::move(first)) {}
  std::vector<StackEntry> GetChainOfStates() override { return {StateMachineTools::GoTo(_first, "").WithoutPayload()}; }

 private:
  Factory<FirstRootState> _first;
};
}  // namespace

void InstallRootStates(Container& container) {
  InstallStateMachineDecorators(container);
  container.Bind<FirstRootState>();
  container.Bind<FirstRootStates>().As<IFirstRootStates>();
}

}  // namespace Common
