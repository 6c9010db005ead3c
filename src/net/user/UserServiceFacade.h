/*
 * Declares the object through which a host logs a user in, renews the session, connects accounts
 * and deletes them. It implements IUserServiceFacade and gathers its collaborators in Needs, which
 * the container can supply. Each public flow is an asynchronous task with a CancellationToken, and
 * the flows that act for a credential take it as an IAuthenticator.
 */
#pragma once
#include "net/user/AuthorizationFacade.h"
#include "net/user/LoginOverRegistrationStrategy.h"
#include "net/user/RegistrationApis.h"

namespace UserService {

/// The flows of login, connect and account deletion.
class UserServiceFacade : public Object, public IUserServiceFacade {
 public:
  // Taken by value and kept in _use as shared references, so the collaborators live at least as
  // long as the facade.
  struct Needs {
    Ref<IAuthorizationContextProvider> Contexts;
    Ref<Common::IAuthorizationFacade> Authorization;
    Ref<RefreshLastSessionStrategy> Refresh;
    Ref<LoginOverRegistrationStrategy> Registration;
    Ref<RegistrationFacade> Strategies;
    Ref<UserInfoServiceApi> UserInfo;
    Ref<ExternalUserRegistrationApiService> External;
    Ref<TrackLoginStrategy> Tracking;
  };
  explicit UserServiceFacade(Needs needs);

  // Tells whether a new user was made: the answer's firstRegistration decides for a guest, while
  // an ExternalToken yields false even when that is true.
  Task<bool> LoginAsync(Ref<IAuthenticator> authenticator, CancellationToken token) override;
  Task<> ReloginAsync(CancellationToken token) override;
  Task<UserResponse> GetUserInfoAsync(CancellationToken token) override;
  Task<ConnectEvaluationResult> EvaluateConnectAsync(Ref<IAuthenticator> account, CancellationToken token) override;
  Task<> ConnectAsync(Ref<IAuthenticator> account, CancellationToken token) override;
  Task<ConnectResult> ConnectWithExternalTokenAsync(std::string externalToken, CancellationToken token) override;
  Task<> ConnectWithExternalIdAsync(std::string externalId, CancellationToken token) override;
  Task<> ForceLinkConnectAsync(Ref<IAuthenticator> guest, CancellationToken token) override;
  Task<> DeleteAccountAsync(Ref<IAuthenticator> guest, CancellationToken token) override;

 private:
  void EnsureUserIsLoggedIn() const;
  /// Begins an operation that needs a login.
  void Begin(const char* operationName, const IAuthenticator& authenticator) const;
  Task<bool> LogIn(Ref<IAuthenticator> authenticator, CancellationToken token);
  void AnnounceSession();

  Needs _use;
  // Members are destroyed in reverse order, so this subscription goes before the collaborators in
  // _use.
  Subscription _renewed;
  Ref<ILogger> _logger = GetLogger<UserServiceFacade>();
};

}  // namespace UserService
