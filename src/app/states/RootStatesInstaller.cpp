#include "app/states/RootStatesInstaller.h"

#include "app/playfield/PlayfieldStatesInstaller.h"
#include "app/playfield/RootPlayFieldState.h"
#include "app/standins/LevelsInTurnState.h"
#include "app/states/RootStateMachine.h"
#include "app/states/RootStateTracker.h"
#include "map/hub/decorators/MapDecoratorsInstaller.h"
#include "presentation/flows/FlowsInstaller.h"

namespace Common {

namespace {
class FirstRootStates : public IFirstRootStates {
 public:
  explicit FirstRootStates(Factory<RootMapState> map) : _map(std::move(map)) {}
  std::vector<StackEntry> GetChainOfStates() override {
    return {StateMachineTools::GoTo(_map, "").WithPayload(
        std::make_shared<RootMapStatePayload>(RootMapStatePayload::Entering(GoToMapFlowType::SignIn)))};
  }

 private:
  Factory<RootMapState> _map;
};
}  // namespace

void InstallRootStates(Container& container) {
  InstallStateMachineDecorators(container);
  InstallMapDecorators(container);
  container.Bind<LevelsInTurnState>().As<RootMapState>();
  container.Bind<FirstRootStates>().As<IFirstRootStates>();
  BindRootStateName<RootMapState>(container, "Map");
  BindRootStateName<Features::Playfield::RootPlayFieldState>(container, "Game");
  Features::Playfield::Installers::InstallPlayfieldStates(container);
}

void InstallRootStateTracker(Container& container) {
  container.Bind<RootStateTracker>().As<IRootStateTracker>().Eager();
}

}  // namespace Common
