#pragma once
#include "common/player/repositories/RuntimeData.h"
#include "framework/controllers/Controller.h"
#include "net/user/IUserServiceFacade.h"
#include "session/login/api/UserService.h"

namespace Common::Account {

/// Base of the controllers that ask the user service about a Facebook or Apple identity. Any other request fails their
/// initialization.
template <class TResult>
class IdentityController : public ControllerWithResult<Ref<IUserLoginRequest>, TResult> {
 public:
  IdentityController(Ref<UserService::IUserServiceFacade> users, Ref<IClientTypeProvider> clientType)
      : _users(std::move(users)), _clientType(std::move(clientType)) {}

 protected:
  Task<> OnInitialize(Ref<IUserLoginRequest> request, CancellationToken token) override;

  Ref<UserService::IUserServiceFacade> _users;
  Ref<IClientTypeProvider> _clientType;
  Ref<UserService::IAuthenticator> _authenticator;
};

/// Whether the identity can join the player's account; none where the service couldn't say.
class EvaluateConnectController : public IdentityController<std::optional<UserService::ConnectEvaluationResult>> {
 public:
  using IdentityController::IdentityController;

 protected:
  Task<ResultType> RunningForResult(CancellationToken token) override;
};

/// Joins the identity to the player's account where the service allows it.
class ConnectLoginController : public IdentityController<BaseUserConnectResponse> {
 public:
  ConnectLoginController(Ref<UserService::IUserServiceFacade> users, Ref<IClientTypeProvider> clientType,
                         Ref<IRepository<RuntimeData>> runtime)
      : IdentityController(std::move(users), std::move(clientType)), _runtime(std::move(runtime)) {}

 protected:
  Task<BaseUserConnectResponse> RunningForResult(CancellationToken token) override;

 private:
  Task<> Connect(CancellationToken token);

  Ref<IRepository<RuntimeData>> _runtime;
};

}  // namespace Common::Account
