#include "session/device/DeviceInstallers.h"

#include "engine/device/DesktopCrashes.h"
#include "engine/device/DesktopKits.h"
#include "session/device/ApplicationEvents.h"
#include "session/device/AttributionControllers.h"
#include "session/device/BiAnalyticsService.h"
#include "session/device/CrashReporting.h"
#include "session/device/HangReports.h"
#include "session/device/NotificationsScheduler.h"
#include "session/device/QuillfenManager.h"
#include "session/login/api/ServicesStart.h"

namespace Features::Device {

using Common::IBootstrapInitialize;
using Common::ServicesStart;

void InstallAttribution(Container& container) {
  auto makeKit = [](InjectContext& context) {
    auto kit = std::make_shared<Engine::DesktopAttribution>();
    if (auto link = context.In.TryResolve<Engine::LaunchLink>()) kit->Link = link->Address;
    return kit;
  };
  container.Bind<Engine::DesktopAttribution>(makeKit).As<Engine::IAttributionKit>().Single().Fallback();
  container.Bind<QuillfenData>().As<IQuillfenCouponObserver, IQuillfenDeepLinkObserver>().Single();
  container.Bind<QuillfenAnalytics>().Single();
  container.Bind<QuillfenManager>().As<IPurchaseAttribution>().Single();
  container.Bind<QuillfenInitController>().Joins<ServicesStart>("Attribution");
  container.Bind<QuillfenAttributionListenerController>().Joins<ServicesStart>("AttributionListener");
  container.Bind<LaunchEventSenderController>().Joins<ServicesStart>("LaunchEvent");
  container.Bind<EngineEventsSender>().As<IBootstrapInitialize>().Single();
}

void InstallMarketingMilestones(Container& container) {
  container.Bind<BiAnalyticsService>().As<Common::IBiAnalyticsService>().Single();
}

void InstallAnalyticsKit(Container& container) {
  container.Bind<Engine::DesktopAnalytics>().As<Engine::IAnalyticsKit>().Single().Fallback();
}

void InstallReminders(Container& container) {
  container.Bind<NotificationController>().As<INotificationSwitch>().Single();
  container.Bind<NotificationsScheduler>().Joins<ServicesStart>("Notifications");
}

void InstallPushNotifications(Container& container) {
  container.Bind<Engine::DesktopPush>().As<Engine::IPushKit>().Single().Fallback();
  container.Bind<Engine::DesktopMarketingMessages>().As<Engine::IMarketingMessagesKit>().Single().Fallback();
  container.Bind<PushNotificationsController>().Single();
  container.Bind<PushNotificationsMessageHandler>().As<IBootstrapInitialize>().Single();
}

void InstallCrashReporting(Container& container) {
  container.Bind<Engine::DesktopCrashes>().As<Engine::ICrashKit>().Single().Fallback();
  container.Bind<AppCenterCrashService>().Single();
  Common::BindLoadingStep<AppCenterInitController>(container);
  container.Bind<InitAppCenterController>().Joins<ServicesStart>("CrashReporting");
}

void InstallHangReports(Container& container) {
  container.Bind<AnrWatchDog>().As<Compliance::IPlayerTraces>().Single();
  Common::BindLoadingStep<AnrWatchDogInitController>(container);
  container.Bind<AnrReportSenderController>().Joins<ServicesStart>("HangReports");
}

void InstallApplicationMetrics(Container& container) {
  container.Bind<ApplicationMetricsTracker>().Single();
  container.Bind<ApplicationMetricsControllerImplementation>().As<Common::ApplicationMetricsController>();
  container.Bind<SceneEventsSender>().As<IBootstrapInitialize>().Single();
}

}  // namespace Features::Device
