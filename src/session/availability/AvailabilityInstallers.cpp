#include "session/availability/AvailabilityInstallers.h"

#include "base/Container.h"
#include "session/availability/AvailabilityPopups.h"

namespace Common {

void InstallBlackoutMaintenance(Container& container) {
  Engine::RegisterComponents<BlackoutMaintenancePopupView>();
  container.Bind<BlackoutMaintenanceActivityProvider>()
      .As<IBlackoutMaintenanceActivityProvider, IBlackoutMaintenanceSwitch>()
      .Single();
  container.Bind<BlackoutMaintenanceModePopupControllerImplementation>().As<BlackoutMaintenanceModePopupController>();
}

void InstallMultipleTabs(Container& container) {
  Engine::RegisterComponents<MultipleTabsPopupView>();
  container.Bind<MultipleTabsActivityProvider>().As<IMultipleTabsActivityProvider>().Single();
  container.Bind<MultipleTabsPopupControllerImplementation>().As<MultipleTabsPopupController>();
}

}  // namespace Common
