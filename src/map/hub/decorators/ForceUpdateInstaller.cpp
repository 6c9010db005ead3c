/*
 * Registers the provider of the forced update's configuration as a single instance, found through
 * IOptionsRegistrator.
 */
#include "map/hub/decorators/ForceUpdateInstaller.h"

#include "base/Container.h"
#include "common/configurations/SegmentedOptionProvider.h"
#include "map/hub/decorators/ForceUpdateStateMachineDecorator.h"

namespace Common {
namespace {
class ForceUpdateConfigProvider : public SegmentedOptionProvider<ForceUpdateConfigData> {
 public:
  using SegmentedOptionProvider::SegmentedOptionProvider;

 private:
  ForceUpdateConfigData GetDefaultConfig() override {
    ForceUpdateConfigData config;
    // While this default applies, versions below 1.15.0 have to update and 1.15.0 itself passes.
    // The texts keep their own defaults.
    config.MinVersion = "1.15.0";
    return config;
  }
};
}  // namespace

void InstallForceUpdate(Container& container) {
  container.Bind<ForceUpdateConfigProvider>().As<IOptionsRegistrator>().Single();
}

}  // namespace Common
