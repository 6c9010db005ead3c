/*
 * Binds the platform's services to the interfaces by which the rest of the game asks for them.
 */
#include "net/platform/PlatformInstallers.h"

#include "base/Container.h"
#include "net/platform/TimeServiceEventsSender.h"
#include "net/platform/UpdateBootTimeController.h"
#include "net/platform/UserOnlineStatusProvider.h"

namespace Common {

void InstallDeviceInfo(Container& container) { container.Bind<DeviceInfo>().As<IDeviceInfo>().Single(); }

void InstallTimeService(Container& container) {
  // One object stands behind both interfaces, so whoever listens to the events hears the same
  // service that others read the time from.
  container.Bind<TimeService>().As<ITimeService, ITimeServiceEventsProvider>().Single();
  container.Bind<TimeServiceEventsSender>().As<IBaseInitialize>().Single();
  container.Bind<UpdateBootTimeController>();
}

void InstallOnlineStatus(Container& container) {
  container.Bind<UserOnlineStatusProvider>().As<IUserOnlineStatusProvider>().Eager();
}

}  // namespace Common
