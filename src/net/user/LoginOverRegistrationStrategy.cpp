#include "net/user/LoginOverRegistrationStrategy.h"

namespace UserService {

Task<bool> LoginOverRegistrationStrategy::LoginAsync(Ref<IAuthenticator> authenticator, CancellationToken token) {
  for (int attempt = 1;; ++attempt) {
    try {
      auto registration =
          co_await _use.Strategies->Registration.For(*authenticator).RegisterAsync(authenticator, token);
      co_await LoginInternalAsync(authenticator, registration, token);
      co_return registration.IsFirstRegistration;
    } catch (const LoginTokenExpiredException&) {
      if (attempt == Attempts()) throw;
    }
  }
}

Task<> LoginOverRegistrationStrategy::LoginInternalAsync(Ref<IAuthenticator> authenticator,
                                                         RegistrationResult registration, CancellationToken token) {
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
  co_await OpenSession(authenticator, registration.LoginToken, token);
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

Task<> LoginOverRegistrationStrategy::OpenSession(Ref<IAuthenticator> authenticator, std::string loginToken,
                                                  CancellationToken token) {
  auto login =
      co_await _use.Logins->LoginAsync(loginToken, _use.Client->ToParameters(authenticator->ClientType), token);
  _use.Contexts->CreateContext({authenticator->GetPersistentHash(), authenticator->ClientType, login.SessionToken,
                                login.RefreshToken, login.UserReferenceId});
}

Task<> WebLoginOverRegistrationStrategy::OpenSession(Ref<IAuthenticator> authenticator, std::string loginToken,
                                                     CancellationToken token) {
  co_await _use.Logins->LoginWebAsync(loginToken, _use.Client->ToParameters(authenticator->ClientType), token);
  _use.Contexts->CreateContext({authenticator->GetPersistentHash(), authenticator->ClientType});
}

}  // namespace UserService
