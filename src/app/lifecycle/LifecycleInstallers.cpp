#include "app/lifecycle/LifecycleInstallers.h"

#include "app/lifecycle/ApplicationLifecycleNotifier.h"
#include "app/lifecycle/TickerProvider.h"
#include "base/Container.h"

namespace Common {

void InstallApplicationLifecycle(Container& container) {
  container.Bind<ApplicationLifecycleNotifier>().As<IApplicationLifecycleNotifier>().Eager();
}

void InstallTicker(Container& container) {
  container.Bind<TickerProvider>().As<ITickerProvider, IBaseInitialize>().Single();
}

}  // namespace Common
