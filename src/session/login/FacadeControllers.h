#pragma once
#include "framework/controllers/KeepsPayload.h"
#include "net/user/IUserServiceFacade.h"
#include "session/login/api/UserService.h"

// These serve a host that wants the client's operations without the game's flows around them. Failures are thrown.

namespace Common {

/// Connects an account where the service allows it, and ends with the evaluation.
class ZebAccountsConnectController
    : public KeepsPayload<
          ControllerWithResult<Ref<UserService::IAuthenticator>, UserService::ConnectEvaluationResult>> {
 public:
  explicit ZebAccountsConnectController(Ref<UserService::IUserServiceFacade> facade) : _facade(std::move(facade)) {}

 private:
  Task<UserService::ConnectEvaluationResult> RunningForResult(CancellationToken token) override {
    auto evaluation = co_await _facade->EvaluateConnectAsync(Payload(), token);
    if (evaluation.ConnectAvailable) co_await _facade->ConnectAsync(Payload(), token);
    co_return evaluation;
  }

  Ref<UserService::IUserServiceFacade> _facade;
};

/// Logs in by the device's identity.
class StandaloneLoginController : public Controller<> {
 public:
  StandaloneLoginController(Ref<IClientTypeProvider> clientTypes, Ref<UserService::IUserServiceFacade> facade)
      : _clientTypes(std::move(clientTypes)), _facade(std::move(facade)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override {
    using UserService::Authenticators::StandaloneUserAuthenticator;
    co_await _facade->LoginAsync(std::make_shared<StandaloneUserAuthenticator>(_clientTypes->GetClientType()), token);
  }

  Ref<IClientTypeProvider> _clientTypes;
  Ref<UserService::IUserServiceFacade> _facade;
};

}  // namespace Common
