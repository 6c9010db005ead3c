/*
 * Binds the service, its controller, the request sender, the analytics and the root of the options
 * in the container.
 */
#include "common/configurations/SegmentConfigsInstaller.h"

#include "common/configurations/SegmentedConfigsAnalytics.h"
#include "common/configurations/SegmentedConfigsServiceController.h"
#include "common/configurations/SegmentedOptionProvider.h"

namespace Common {

void InstallSegmentConfigs(Container& container) {
  container
      .Bind<OptionsRoot>([](InjectContext& context) {
        auto root = std::make_shared<OptionsRoot>();
        // The root is filled while it is made, so whoever receives it finds the options of the
        // bound registrators in place.
        for (auto& registrator : Container::AskAll<IOptionsRegistrator>(context)) registrator->RegisterInRoot(*root);
        return root;
      })
      .Single();
  container.Bind<SegmentedConfigsService>().As<ISegmentedConfigsService>().Single();
  container.Bind<SegmentedConfigsServiceController>();
  // One object stands behind both interfaces, so listeners of the notifier hear the very sender
  // that makes the requests.
  container.Bind<SegmentedConfigsServiceRequestSender>()
      .As<ISegmentedConfigsServiceRequestSender, ISegmentedConfigsServiceRequestResultsNotifier>()
      .Single();
  container.Bind<SegmentedConfigsAnalytics>().As<IBootstrapInitialize>().Single();
}

}  // namespace Common
