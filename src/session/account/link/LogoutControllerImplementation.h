#pragma once
#include "base/Container.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IZebEventStream.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "net/user/IAuthorizationContextProvider.h"
#include "session/account/api/Account.h"
#include "session/login/api/UserService.h"

namespace Common::Account {

/// Forgets the stored login and logs in as the device's guest. A guest login that fails is only reported.
class LogoutControllerImplementation : public LogoutController {
 public:
  struct Needs {
    Ref<IRepository<UnsyncedData>> Device;
    Ref<UserService::IAuthorizationContextProvider> Context;
    Factory<LoginController> Login;
    Ref<EventStream::IZebEventStream> Stream;
    Ref<CommonEventFactory> Events;
  };
  explicit LogoutControllerImplementation(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  Needs _use;
};

}  // namespace Common::Account
