#pragma once
#include "base/Container.h"
#include "framework/states/LoggerStateMachineDecorator.h"
#include "framework/states/RootStateSwitcherNotifier.h"
#include "framework/states/StateMachine.h"
#include "framework/states/StoredResources.h"
#include "presentation/flows/AssetDecorators.h"
#include "presentation/flows/BackButtonStateMachineDecorator.h"
#include "presentation/flows/LoaderStateMachineDecorator.h"

namespace Common {

/// The top flow of the game. It holds one root state at a time, and none leads back to the one before.
class RootStateMachine : public StateMachine {
 public:
  RootStateMachine(Factory<AssetsPriorityLoadStateMachineDecorator> priority,
                   Factory<LoaderStateMachineDecorator> loader, Factory<LoggerStateMachineDecorator> logger,
                   Factory<StoredResourceStateMachineDecorator> resources,
                   Factory<RootStateSwitchStateMachineDecorator> switches,
                   Factory<BadgeAlignersStateMachineDecorator> badges,
                   Factory<AssetsUnloadStateMachineDecorator> unload) {
    Decorate(priority);
    Decorate(loader);
    Decorate(logger);
    Decorate(resources);
    Decorate(switches);
    Decorate(badges);
    Decorate(unload);
    MaxHistorySize = 1;
  }
};

/// The root states that the game begins with: the last one runs first.
using IFirstRootStates = IInitializeStateMachineStack<>;

}  // namespace Common
