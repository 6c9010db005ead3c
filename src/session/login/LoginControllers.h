#pragma once
#include "base/Container.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "net/user/IAuthorizationContextProvider.h"
#include "net/user/IUserServiceFacade.h"
#include "session/login/api/LoginEvents.h"
#include "session/login/api/UserService.h"

namespace Common {

/// Logs in with the credential of a request. A guest whose installation token fails logs in by the device.
class LoginControllerImplementation : public LoginController {
 public:
  struct Needs {
    Ref<IUserService> Users;
    Ref<IClientModuleTypeProvider> ClientTypes;
    Ref<ISegmentationProvider> Flags;
    Factory<SaveUserDataController> SaveUserData;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<IRepository<RuntimeData>> Runtime;
    Ref<ILoginEventSender> Events;
  };
  explicit LoginControllerImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Ref<IUserLoginRequest> request, CancellationToken token) override;
  Task<UserServiceResponse> RunningForResult(CancellationToken token) override;

  void SendLoginStartedEvent(LoginType loginType) const;
  Task<UserServiceResponse> TryToLogin(LoginType loginType);
  Task<UserServiceResponse> LogInAsGuest();
  Task<UserServiceResponse> LogInBy(Ref<UserService::IAuthenticator> authenticator);
  Task<UserServiceResponse> AttemptAsGuest(bool usesInstallationToken);
  void Mark(bool RuntimeData::* flag, bool value) const;

  Needs _use;
  Ref<IUserLoginRequest> _request;
};

class SaveUserDataControllerImplementation : public SaveUserDataController {
 public:
  struct Needs {
    Ref<UserService::IUserServiceFacade> Facade;
    Ref<UserService::IAuthorizationContextProvider> Contexts;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<IRepository<RuntimeData>> Runtime;
  };
  explicit SaveUserDataControllerImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;
  Task<> FetchAndSave();
  void Save(const UserService::UserResponse& user);

  Needs _use;
};

}  // namespace Common
