#include "net/http/HttpInstallers.h"

#include "net/http/NetworkHttpClient.h"
#include "net/http/ReportingDecorators.h"
#include "net/http/Retries.h"

namespace Http {

void InstallNetwork(Container& container) {
  container.Bind<NetworkLifetime>().Single();
  container.Bind<NetworkIncidentNotifier>().Single();
  container.Bind(std::make_shared<NetworkRetryPoliciesHolder>(RetryPolicy::NetworkDefault()));
  container.Bind<NetworkHttpClient>().As<INetworkHttpClient>().Single();
}

void InstallHttpTimingMetrics(Container& container) { container.Bind<HttpAnalytics>().Single(); }

void InstallSessionValidation(Container& container) { container.Bind<SessionValidationAnalytics>().Single(); }

// Builds from the inside out. A call that a gate refuses is neither measured nor repeated; all but the retries see only
// the last answer.
static Ref<IHttpService> BuildChain(InjectContext& context) {
  auto connection = context.Resolve<Connection>();
  HttpServiceBuilder builder(connection->Plugin);
  builder.Configuration = connection->Configuration;
  return builder.DecorateWith<RetryHttpServiceDecorator>(1, context.Resolve<NetworkRetryPoliciesHolder>())
      .DecorateWith<ServerTimeDecorator>(2, context.Resolve<Common::ITimeService>())
      .DecorateWith<HttpErrorDecorator>(3, context.Resolve<NetworkIncidentNotifier>())
      .DecorateWith<HttpAnalyticsDecorator>(4, context.Resolve<HttpAnalytics>())
      .DecorateWith<SessionValidationHttpDecorator>(5, context.Resolve<Common::IMultipleTabsActivityProvider>(),
                                                    context.Resolve<SessionValidationAnalytics>())
      .DecorateWith<BlackoutMaintenanceHttpDecorator>(6, context.Resolve<Common::IBlackoutMaintenanceSwitch>())
      .DecorateWith<LifetimeDecorator>(7, context.Resolve<NetworkLifetime>())
      .Build();
}

void InstallHttpChain(Container& container) {
  container.Bind<IHttpService>(BuildChain).Single();
  container.Bind<AuthorizedHttpServiceDecorator>().As<IHttpService>().Id("authorized").Single().Fallback();
}

}  // namespace Http
