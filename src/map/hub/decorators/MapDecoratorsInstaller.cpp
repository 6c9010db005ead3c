/*
 * Binds the hub's decorators to the container and joins them to the map's decorators under a name,
 * leaving out those with a needed service that isn't bound. The check is made at the moment of the
 * call, so a service that is bound later doesn't bring its decorator back.
 */
#include "map/hub/decorators/MapDecoratorsInstaller.h"

#include "map/hub/api/MapDecorators.h"
#include "map/hub/decorators/FacebookFirstLoginStateMachineDecorator.h"
#include "map/hub/decorators/ForceLinkStateMachineDecorator.h"
#include "map/hub/decorators/ForceUpdateStateMachineDecorator.h"
#include "map/hub/decorators/PurchaseRestoreStateMachineDecorator.h"
#include "map/hub/decorators/SyncStateMachineDecorator.h"

namespace Common {

template <class TDecorator, class... TServices>
static void JoinWhenBound(Container& container, JoinPlace<Features::Hub::MapDecorators> row) {
  // The fold asks for every listed service. With an empty list it is true, so ForceUpdate, which
  // lists none, is bound in any case.
  if ((container.Has<TServices>() && ...)) container.Bind<TDecorator>().Joins(row);
}

void InstallMapDecorators(Container& container) {
  JoinWhenBound<SyncStateMachineDecorator, ISyncService, SyncState, SyncReloadState>(container, "Sync");
  JoinWhenBound<FacebookFirstLoginStateMachineDecorator, IFacebookFirstLoginBonusController, AddCreditsPopupState>(
      container, "FacebookFirstLogin");
  JoinWhenBound<PurchaseRestoreStateMachineDecorator, PurchaseRestoredState>(container, "PurchaseRestore");
  JoinWhenBound<ForceUpdateStateMachineDecorator>(container, "ForceUpdate");
  JoinWhenBound<ForceLinkStateMachineDecorator, ForceLinkController, LogoutController, LoginFailedState,
                ISyncServiceNotifier, ISyncServiceFailNotifier>(container, "ForceLink");
}

}  // namespace Common
