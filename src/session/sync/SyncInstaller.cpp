#include "session/sync/SyncInstaller.h"

#include "session/login/api/ServicesStart.h"
#include "session/sync/SyncService.h"
#include "session/sync/SyncServiceAnalytics.h"
#include "session/sync/SyncStates.h"

void Common::Sync::InstallSyncService(Container& container) {
  container.Bind<LocalProgress>().As<IPostBaseInitialize>().Single();
  container.Bind<SyncRequestsController>().Single();
  container.Bind<SyncService>().As<ISyncService, ISyncServiceNotifier, ISyncServiceFailNotifier>().Single();
  container.Bind<SyncServiceAnalytics>().As<IBootstrapInitialize>().Single();
  container.Bind<SyncStateImplementation>().As<SyncState>();
  container.Bind<SyncReloadStateImplementation>().As<SyncReloadState>();
  JoinServicesStart<ISyncService>(container, "Sync",
                                  [](ISyncService& sync, auto) { return sync.InitiateStartSession(); });
}
