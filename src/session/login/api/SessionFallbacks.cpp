#include "session/login/api/SessionFallbacks.h"

#include "base/Container.h"
#include "presentation/flows/Screen.h"
#include "session/login/api/Session.h"

namespace Common {
namespace {
struct NothingAccepted : IPrivacyPolicyFacade {
  Common::PrivacyPolicyState PrivacyPolicyState() const override { return PrivacyPolicyState::AnyNotAccepted; }
};
struct NoMaintenance : IBlackoutMaintenanceActivityProvider {
  bool IsBlackoutMaintenanceActive() const override { return false; }
};
struct OneDevice : IMultipleTabsActivityProvider {
  bool IsSessionBlockedByMultipleTabs() const override { return false; }
};
}  // namespace

void InstallSessionFallbacks(Container& container) {
  container.Bind<NothingAccepted>().As<IPrivacyPolicyFacade>().Single().Fallback();
  container.Bind<NoMaintenance>().As<IBlackoutMaintenanceActivityProvider>().Single().Fallback();
  container.Bind<OneDevice>().As<IMultipleTabsActivityProvider>().Single().Fallback();
}

}  // namespace Common
