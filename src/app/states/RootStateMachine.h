#pragma once
#include "base/Container.h"
#include "framework/states/LoggerStateMachineDecorator.h"
#include "framework/states/RootStateSwitcherNotifier.h"
#include "framework/states/StateMachine.h"
#include "framework/states/StoredResources.h"

namespace Common {

/// The top flow of the game. It holds one root state at a time, and none leads back to the one before.
class RootStateMachine : public StateMachine {
 public:
  RootStateMachine(Factory<LoggerStateMachineDecorator> logger, Factory<StoredResourceStateMachineDecorator> resources,
                   Factory<RootStateSwitchStateMachineDecorator> switches) {
    Decorate(logger);
    Decorate(resources);
    Decorate(switches);
    MaxHistorySize = 1;
  }
};

/// The root states that the game begins with: the last one runs first. Whoever builds the map binds its own.
using IFirstRootStates = IInitializeStateMachineStack<>;

}  // namespace Common
