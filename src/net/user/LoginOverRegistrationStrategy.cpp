#include "net/user/LoginOverRegistrationStrategy.h"

namespace UserService {

Task<bool> LoginOverRegistrationStrategy::LoginAsync(Ref<IAuthenticator> authenticator, CancellationToken token) {
  // The game logs in as a guest by itself, and the player may sign in meanwhile.
  bool yields =
      dynamic_cast<Authenticators::GuestAuthenticator*>(authenticator.get()) && !_use.Contexts->IsLoggedIn(false);
  for (int attempt = 1;; ++attempt) {
    try {
      auto registration =
          co_await _use.Strategies->Registration.For(*authenticator).RegisterAsync(authenticator, token);
      auto session = co_await LoginInternalAsync(authenticator, registration, token);
      if (yields && _use.Contexts->IsLoggedIn(false)) throw LoginFailedException("Another login has been faster.");
      _use.Contexts->CreateContext(std::move(session));
      co_return registration.IsFirstRegistration;
    } catch (const LoginTokenExpiredException&) {
      if (attempt == Attempts()) throw;
    }
  }
}

Task<AuthorizationContext> LoginOverRegistrationStrategy::LoginInternalAsync(Ref<IAuthenticator> authenticator,
                                                                             RegistrationResult registration,
                                                                             CancellationToken token) {
  std::exception_ptr refusal;
  try {
    co_return co_await OpenSession(authenticator, registration.LoginToken, token);
  } catch (const ConsentRequiredException&) {
    refusal = std::current_exception();
  } catch (const ConsentDeclinedException&) {
    refusal = std::current_exception();
  }

  auto consents = co_await _use.Consents->GetConsentInfoAsync(registration.LoginToken, token);
  auto* declined = As<ConsentDeclinedException>(refusal);
  if (consents.AgeConsentStatus() != (declined ? "declined" : "required")) std::rethrow_exception(refusal);
  if (declined) throw UserIsTooYoungException(declined->SupportToken, refusal);
  co_await GiveAgeConsent(registration, token);
  co_return co_await OpenSession(authenticator, registration.LoginToken, token);
}

Task<> LoginOverRegistrationStrategy::GiveAgeConsent(RegistrationResult registration, CancellationToken token) {
  auto ages = _use.Ages.Get();
  auto age = co_await ages->GetUserAgeAsync(registration.IsFirstRegistration, token);
  try {
    co_await _use.Consents->SaveUserConsentAnswerAsync(registration.LoginToken, age, token);
  } catch (const ConsentDeclinedException& declined) {
    throw UserIsTooYoungException(declined.SupportToken, std::current_exception());
  }
}

Task<AuthorizationContext> LoginOverRegistrationStrategy::OpenSession(Ref<IAuthenticator> authenticator,
                                                                      std::string loginToken, CancellationToken token) {
  auto login =
      co_await _use.Logins->LoginAsync(loginToken, _use.Client->ToParameters(authenticator->ClientType), token);
  co_return {authenticator->GetPersistentHash(), authenticator->ClientType, login.SessionToken, login.RefreshToken,
             login.UserReferenceId};
}

Task<AuthorizationContext> WebLoginOverRegistrationStrategy::OpenSession(Ref<IAuthenticator> authenticator,
                                                                         std::string loginToken,
                                                                         CancellationToken token) {
  co_await _use.Logins->LoginWebAsync(loginToken, _use.Client->ToParameters(authenticator->ClientType), token);
  co_return {authenticator->GetPersistentHash(), authenticator->ClientType};
}

}  // namespace UserService
