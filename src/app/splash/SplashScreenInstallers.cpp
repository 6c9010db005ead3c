#include "app/splash/SplashScreenInstallers.h"

#include "app/splash/DynamicHints.h"
#include "app/splash/ServiceNowRequestInitController.h"
#include "app/splash/SplashScreenLoadingIndicatorController.h"
#include "base/Container.h"
#include "common/configurations/SegmentedOptionProvider.h"

namespace Common {
namespace {
struct DynamicHintsConfigProvider : SegmentedOptionProvider<DynamicHintsConfig> {
  using SegmentedOptionProvider::SegmentedOptionProvider;
  DynamicHintsConfig GetDefaultConfig() override {
    DynamicHintsConfig config;
    config.Hints = {
        "Play a card that is one higher or one lower than the top of your pile.",
        "Kings go on aces, and aces on kings.",
        "Face-down cards turn over once nothing lies on them.",
        "A wild card goes on everything, and everything goes on a wild card.",
        "Look ahead: a long streak is worth more than a quick card.",
        "Your crops ripen while you are away.",
    };
    return config;
  }
};
}  // namespace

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
