/*
 * Registers the core machine and seven decorators. Binding attaches a decorator to no machine:
 * CoreStateMachine takes background, logger and back button in its constructor, and the others
 * serve machines that ask for them.
 */
#include "presentation/flows/FlowsInstaller.h"

#include "presentation/flows/AssetDecorators.h"
#include "presentation/flows/CoreStateMachine.h"
#include "presentation/flows/LoaderStateMachineDecorator.h"

void Common::InstallStateMachineDecorators(Container& container) {
  container.Bind<CoreStateMachine>();
  container.Bind<LoggerStateMachineDecorator>();
  container.Bind<BackgroundStateMachineDecorator>();
  container.Bind<BackButtonStateMachineDecorator>();
  container.Bind<BadgeAlignersStateMachineDecorator>();
  container.Bind<LoaderStateMachineDecorator>();
  container.Bind<AssetsPriorityLoadStateMachineDecorator>();
  container.Bind<AssetsUnloadStateMachineDecorator>();
}
