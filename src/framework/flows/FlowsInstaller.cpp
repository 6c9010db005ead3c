/*
 * Registers the twelve decorators of state machines in the container, each under its own concrete
 * type.
 */
#include "framework/flows/FlowsInstaller.h"

#include "framework/flows/CoreStateMachine.h"
#include "framework/flows/decorators/AssetDecorators.h"
#include "framework/flows/decorators/FacebookFirstLoginStateMachineDecorator.h"
#include "framework/flows/decorators/ForceLinkStateMachineDecorator.h"
#include "framework/flows/decorators/ForceUpdateStateMachineDecorator.h"
#include "framework/flows/decorators/LoaderStateMachineDecorator.h"
#include "framework/flows/decorators/PurchaseRestoreStateMachineDecorator.h"
#include "framework/flows/decorators/SyncStateMachineDecorator.h"

void Common::InstallStateMachineDecorators(Container& container) {
  container.Bind<LoggerStateMachineDecorator>();
  container.Bind<BackgroundStateMachineDecorator>();
  container.Bind<BackButtonStateMachineDecorator>();
  container.Bind<BadgeAlignersStateMachineDecorator>();
  // Its loader stands from before one state stops until before the next one executes.
  container.Bind<LoaderStateMachineDecorator>();
  // Raises the workers to Normal priority before a state initializes and lowers them to
  // BelowNormal before it executes, so loading is favoured only in between.
  container.Bind<AssetsPriorityLoadStateMachineDecorator>();
  // Delays initialization by some frames, then has a worker return freed heap memory to the
  // system.
  container.Bind<AssetsUnloadStateMachineDecorator>();
  container.Bind<SyncStateMachineDecorator>();
  container.Bind<FacebookFirstLoginStateMachineDecorator>();
  container.Bind<PurchaseRestoreStateMachineDecorator>();
  container.Bind<ForceUpdateStateMachineDecorator>();
  container.Bind<ForceLinkStateMachineDecorator>();
}
