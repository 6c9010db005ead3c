/*
 * Puts different ways of getting a login token behind IRegistrationStrategy, with linking,
 * connecting and deleting as separate interfaces that a strategy takes on only where it has the
 * operation. The guest strategies are tied together by the installation token: the device strategy
 * stores one, and the choosing strategy then goes over to the installation strategy. For this they
 * need the same token provider. The account strategy touches no installation token and is set up
 * for an account by its endpoints and its retries.
 */
#pragma once
#include "net/http/Retries.h"
#include "net/user/RegistrationApis.h"
#include "net/user/RegistrationFacade.h"

namespace UserService {

/// A guest by the device's identity.
class StandaloneStrategy : public Object,
                           public IRegistrationStrategy,
                           public IForceLinkConnectStrategy,
                           public IDeleteAccountStrategy {
 public:
  StandaloneStrategy(Ref<MobileUserRegistrationServiceApi> api, Ref<AuthenticationContextProvider> device,
                     Ref<IInstallationTokenProvider> tokens)
      : _api(std::move(api)), _device(std::move(device)), _tokens(std::move(tokens)) {}

  Task<RegistrationResult> RegisterAsync(Ref<IAuthenticator> authenticator, CancellationToken token) override;
  Task<> ForceLinkConnectAsync(Ref<IAuthenticator> authenticator, CancellationToken token) override;
  Task<> DeleteAsync(Ref<IAuthenticator> authenticator, CancellationToken token) override;

 private:
  Ref<MobileUserRegistrationServiceApi> _api;
  // Asked again for each call, so no context is kept here between calls.
  Ref<AuthenticationContextProvider> _device;
  // RegisterAsync reads and replaces the token; a successful deletion removes it.
  Ref<IInstallationTokenProvider> _tokens;
};

/// A guest by the installation token; without one, as a new installation.
class InstallationTokenRegistrationStrategy : public Object,
                                              public IRegistrationStrategy,
                                              public IForceLinkConnectStrategy {
 public:
  InstallationTokenRegistrationStrategy(Ref<InstallationTokenUserRegistrationServiceApi> api,
                                        Ref<IInstallationTokenProvider> tokens)
      : _api(std::move(api)), _tokens(std::move(tokens)) {}

  Task<RegistrationResult> RegisterAsync(Ref<IAuthenticator> authenticator, CancellationToken token) override;
  Task<> ForceLinkConnectAsync(Ref<IAuthenticator> authenticator, CancellationToken token) override;

 private:
  Ref<InstallationTokenUserRegistrationServiceApi> _api;
  Ref<IInstallationTokenProvider> _tokens;
};

/// A token that the service refuses is the caller's failure: the device is used only while there is none.
class InstallationTokenOrDeviceIdStrategy : public IRegistrationStrategy {
 public:
  // The token provider must be the one that both strategies write to, or a token stored by the
  // device registration would not be seen at the next choice.
  InstallationTokenOrDeviceIdStrategy(Ref<InstallationTokenRegistrationStrategy> installation,
                                      Ref<StandaloneStrategy> device, Ref<IInstallationTokenProvider> tokens)
      : _installation(std::move(installation)), _device(std::move(device)), _tokens(std::move(tokens)) {}

  Task<RegistrationResult> RegisterAsync(Ref<IAuthenticator> authenticator, CancellationToken token) override {
    // The choice is made anew at each call. On a first start there is no token, so the device
    // registers and stores one; the next call finds it and refreshes it through the installation
    // strategy.
    return (_tokens->GetInstallationToken() ? _installation : _device)->RegisterAsync(authenticator, token);
  }

 private:
  // Both are held as the interface so that the conditional in RegisterAsync has one type for its
  // two branches.
  Ref<IRegistrationStrategy> _installation, _device;
  Ref<IInstallationTokenProvider> _tokens;
};

/// An account of Facebook, Google, Apple or one-connect.
class AccountStrategy : public Object, public IRegistrationStrategy, public IConnectStrategy {
 public:
  /// The policy is for registrations alone.
  AccountStrategy(Ref<AccountRegistrationServiceApi> api, const AccountEndpoints& endpoints,
                  Http::RetryPolicy retries = {})
      : _api(std::move(api)), _endpoints(endpoints), _retries(std::move(retries)) {}

  /// Once more, at once, where Facebook itself has failed.
  static Http::RetryPolicy FacebookRetries();

  Task<RegistrationResult> RegisterAsync(Ref<IAuthenticator> authenticator, CancellationToken token) override;
  Task<> ConnectAsync(Ref<IAuthenticator> authenticator, CancellationToken token) override {
    return _api->ConnectAsync(_endpoints, authenticator->Token, token);
  }
  Task<ConnectEvaluationResult> EvaluateConnectAsync(Ref<IAuthenticator> authenticator,
                                                     CancellationToken token) override {
    return _api->EvaluateConnectAsync(_endpoints, authenticator->Token, token);
  }

 private:
  Ref<AccountRegistrationServiceApi> _api;
  // A reference, not a copy: the endpoints must outlive the strategy, so a temporary must not be
  // passed.
  const AccountEndpoints& _endpoints;
  Http::RetryPolicy _retries;
};

/// Its user never counts as a new one.
class ExternalRegistrationStrategy : public Object, public IRegistrationStrategy {
 public:
  ExternalRegistrationStrategy(Ref<ExternalUserRegistrationApiService> api, Ref<IInstallationTokenProvider> tokens)
      : _api(std::move(api)), _tokens(std::move(tokens)) {}

  Task<RegistrationResult> RegisterAsync(Ref<IAuthenticator> authenticator, CancellationToken token) override;

 private:
  Ref<ExternalUserRegistrationApiService> _api;
  // Receives the token of the answer; this strategy never reads it.
  Ref<IInstallationTokenProvider> _tokens;
};

}  // namespace UserService
