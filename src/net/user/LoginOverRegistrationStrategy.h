#pragma once
#include "base/Container.h"
#include "net/user/LoginServiceApi.h"
#include "net/user/RegistrationFacade.h"

namespace UserService {

/// Registers a credential, and logs in with the login token that this gives. Asks for the player's age where the
/// service demands it.
class LoginOverRegistrationStrategy : public Object {
 public:
  struct Needs {
    Ref<LoginServiceApi> Logins;
    Ref<ConsentServiceApi> Consents;
    Ref<RegistrationFacade> Strategies;
    Ref<ClientInfo> Client;
    Lazy<IUserInfoProvider> Ages;
    Ref<IAuthorizationContextProvider> Contexts;
  };
  explicit LoginOverRegistrationStrategy(Needs needs) : _use(std::move(needs)) {}

  /// True when the registration has made a new user. A guest's login fails with LoginFailedException when somebody else
  /// has logged in meanwhile.
  Task<bool> LoginAsync(Ref<IAuthenticator> authenticator, CancellationToken token);

 protected:
  /// How often a registration is made whose login token expires before it is used.
  virtual int Attempts() const { return 3; }
  virtual Task<AuthorizationContext> OpenSession(Ref<IAuthenticator> authenticator, std::string loginToken,
                                                 CancellationToken token);

  Needs _use;

 private:
  Task<AuthorizationContext> LoginInternalAsync(Ref<IAuthenticator> authenticator, RegistrationResult registration,
                                                CancellationToken token);
  Task<> GiveAgeConsent(RegistrationResult registration, CancellationToken token);
};

/// The session becomes a cookie.
class WebLoginOverRegistrationStrategy : public LoginOverRegistrationStrategy {
 public:
  using LoginOverRegistrationStrategy::LoginOverRegistrationStrategy;

 private:
  int Attempts() const override { return 1; }
  Task<AuthorizationContext> OpenSession(Ref<IAuthenticator> authenticator, std::string loginToken,
                                         CancellationToken token) override;
};

}  // namespace UserService
