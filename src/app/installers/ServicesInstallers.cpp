#include "app/installers/ServicesInstallers.h"

#include "net/flags/DefaultSegmentationProvider.h"
#include "net/http/HttpInstallers.h"
#include "net/platform/PlatformInstallers.h"
#include "net/stream/StreamInstallers.h"
#include "session/login/LoginInstallers.h"
#include "session/sync/SyncInstaller.h"

void Common::InstallServicesPlatform(Container& container) {
  Http::InstallHttpChain(container);
  InstallTimeService(container);
  Sync::InstallSyncService(container);
  InstallLogin(container);
  InstallEventStreams(container);
  InstallOnlineStatus(container);
  InstallSegmentation(container);
}
