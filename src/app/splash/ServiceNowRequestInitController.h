#pragma once
#include "app/splash/SplashScreenView.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/startup/Initialize.h"
#include "session/compliance/api/Support.h"

namespace Common {

/// Answers the splash screen's support button. Its question stays when the splash screen goes.
class ServiceNowRequestInitController : public Object, public IBootstrapInitialize {
 public:
  struct Needs {
    Ref<SplashScreen> Splash;
    Ref<Features::Compliance::IServiceNowRequestService> Support;
    Ref<IApplicationLifecycleNotifier> Lifecycle;
    Ref<IAnalyticsStream> Stream;
    Ref<CommonEventFactory> Events;
  };
  explicit ServiceNowRequestInitController(Needs needs) : _use(std::move(needs)) {}
  Task<> Initialize() override;

 private:
  void OnClick();

  Needs _use;
  CancellationSource _quit;
  Subscription _clicks, _quitting;
};

}  // namespace Common
