#include "session/login/api/SessionFallbacks.h"

#include "base/Container.h"
#include "session/login/api/Session.h"

namespace Common {
namespace {
// LATER(login): the privacy popup. Until then only the local services are talked to.
struct NothingToAccept : IPrivacyPolicyFacade {
  Common::PrivacyPolicyState PrivacyPolicyState() const override { return PrivacyPolicyState::Accepted; }
};
}  // namespace

void InstallSessionFallbacks(Container& container) {
  container.Bind<NothingToAccept>().As<IPrivacyPolicyFacade>().Single().Fallback();
}

}  // namespace Common
