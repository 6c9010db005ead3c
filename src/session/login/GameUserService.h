#pragma once
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/session/Session.h"
#include "net/user/IUserServiceFacade.h"
#include "session/login/api/UserService.h"

namespace Common {

/// Turns every outcome of a login into an answer.
class GameUserService : public Object, public IUserService, public IUserServiceNotifier {
 public:
  GameUserService(Ref<UserService::IUserServiceFacade> facade, Ref<IRepository<UnsyncedData>> device,
                  Ref<ILoginState> login)
      : _facade(std::move(facade)), _device(std::move(device)), _login(std::move(login)) {}

  Task<UserServiceResponse> Login(Ref<UserService::IAuthenticator> authenticator, CancellationToken token) override;
  Task<UserServiceResponse> Relogin(CancellationToken token) override;

 private:
  /// Without an authenticator it is a relogin.
  Task<UserServiceResponse> TryLoginAndGetResponse(Ref<UserService::IAuthenticator> authenticator,
                                                   CancellationToken token);
  UserServiceResponse ResponseTo(const std::exception_ptr& failure) const;
  void HandleResponseStatus(ResponseStatus status, const std::string& actionName) const;

  Ref<UserService::IUserServiceFacade> _facade;
  Ref<IRepository<UnsyncedData>> _device;
  Ref<ILoginState> _login;
  Ref<ILogger> _logger = GetLogger<GameUserService>();
};

class DefaultClientTypeProvider : public IClientTypeProvider, public IClientModuleTypeProvider {
 public:
  explicit DefaultClientTypeProvider(Ref<IRepository<UnsyncedData>> device) : _device(std::move(device)) {}

  std::string GetClientType() const override { return GetClientType(_device->Get()->CredentialType); }
  std::string GetClientType(std::string_view credentialType) const override {
    return credentialType == CredentialTypes::Facebook ? "BRM_ANDROID_TARNU_FB" : "BRM_ANDROID_TARNU_SA";
  }

 private:
  Ref<IRepository<UnsyncedData>> _device;
};

}  // namespace Common
