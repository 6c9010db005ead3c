#include "app/splash/SplashScreenInstallers.h"

#include "app/splash/DynamicHints.h"
#include "app/splash/ServiceNowRequestInitController.h"
#include "app/splash/SplashScreenLoadingIndicatorController.h"
#include "base/Container.h"
#include "common/configurations/SegmentedOptionProvider.h"

namespace Common {
using DynamicHintsConfigProvider = SegmentedOptionProvider<DynamicHintsConfig>;

void InstallSplashScreen(Container& container) {
  container.Bind<SplashScreenLoadingIndicatorController>().As<LoadingProgressController>();
  container.Bind<LoadingProgressService>().As<ILoadingProgressService>().Single();
  container.Bind<SplashScreenUserIdSetter>().As<IBootstrapInitialize>().Single();
}

void InstallDynamicSplashScreen(Container& container) {
  container.Bind<DynamicHintsConfigurator>().As<IBootstrapInitialize>().Single();
  container.Bind<ServiceNowRequestInitController>().As<IBootstrapInitialize>().Single();
  container.Bind<DynamicHintsConfigProvider>().As<IOptionsRegistrator>().Single();
}

}  // namespace Common
