#include "app/splash/SplashScreenInstallers.h"

#include "app/splash/SplashScreenLoadingIndicatorController.h"
#include "base/Container.h"

namespace Common {

void InstallSplashScreen(Container& container) {
  container.Bind<SplashScreenLoadingIndicatorController>().As<LoadingProgressController>();
  container.Bind<LoadingProgressService>().As<ILoadingProgressService>().Single();
}

}  // namespace Common
