#include "app/installers/ServicesInstallers.h"

#include "app/standins/InterimLogin.h"
#include "net/flags/DefaultSegmentationProvider.h"
#include "net/http/HttpInstallers.h"
#include "net/platform/PlatformInstallers.h"
#include "net/stream/StreamInstallers.h"
#include "session/sync/SyncInstaller.h"

void Common::InstallServicesPlatform(Container& container) {
  Http::InstallHttpChain(container);
  InstallTimeService(container);
  Sync::InstallSyncService(container);
  InstallInterimLogin(container);  // LATER(login): the user service and the login's controllers, in its place.
  InstallEventStreams(container);
  InstallOnlineStatus(container);
  InstallSegmentation(container);
}
