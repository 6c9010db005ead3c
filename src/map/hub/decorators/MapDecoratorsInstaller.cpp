#include "map/hub/decorators/MapDecoratorsInstaller.h"

#include "map/hub/decorators/FacebookFirstLoginStateMachineDecorator.h"
#include "map/hub/decorators/ForceLinkStateMachineDecorator.h"
#include "map/hub/decorators/ForceUpdateStateMachineDecorator.h"
#include "map/hub/decorators/PurchaseRestoreStateMachineDecorator.h"
#include "map/hub/decorators/SyncStateMachineDecorator.h"

void Common::InstallMapDecorators(Container& container) {
  container.Bind<FacebookFirstLoginStateMachineDecorator>();
  container.Bind<ForceLinkStateMachineDecorator>();
  container.Bind<ForceUpdateStateMachineDecorator>();
  container.Bind<PurchaseRestoreStateMachineDecorator>();
  container.Bind<SyncStateMachineDecorator>();
}
