#pragma once
#include "base/Container.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "session/account/api/Account.h"
#include "session/account/api/SignIn.h"
#include "session/login/api/LoginEvents.h"
#include "session/login/api/UserService.h"

namespace Common {

/// Logs in once as the user that the device had last, and as a guest where that session can't be renewed.
class LoginRetryController : public ControllerWithResult<ResponseStatus> {
 public:
  struct Needs {
    Ref<IUserService> Users;
    Factory<LoginController> Login;
    Factory<SaveUserDataController> SaveUserData;
    Optional<Factory<FacebookProfileRefreshController>> FacebookProfile;
    Optional<Factory<ForceLinkController>> ForceLink;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<ILoginEventSender> Events;
  };
  explicit LoginRetryController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<ResponseStatus> RunningForResult(CancellationToken token) override;
  void SendLoginStartedEvent() const;
  Task<ResponseStatus> HandleFailure(Response failure, CancellationToken token);

  Needs _use;
  std::string _lastUserId;
  LoginType _loginType = LoginType::Guest;
};

}  // namespace Common
