/*
 * Runs the user's logins, account joins and deletion by passing each to a service or a strategy
 * and keeping the held login context in step. LogIn tries to renew a stored session first and
 * registers in full only if that session is of no use. Connecting and deleting need a logged-in
 * user, which Begin checks before it publishes the event. A session obtained here is announced
 * through SessionTokenUpdated, the same signal that passes on renewals from the authorization.
 */
#include "net/user/UserServiceFacade.h"

namespace UserService {

/// Called inside a catch: throws the failure as the callers of a connect expect it.
template <class TRefusal>
[[noreturn]] static void RethrowOfConnect(const std::string& action, const Ref<IAuthenticator>& target) {
  try {
    // Throws the exception being handled again, to sort it by type; outside a catch this would end
    // the program. One that fits neither handler leaves unchanged.
    throw;
  } catch (const NotSupportedException&) {
    throw InvalidOperation(action + " is not available for authenticator " + target->ToString(),
                           std::current_exception());
  } catch (const UserServiceApiException&) {
    throw TRefusal(target, std::current_exception());
  }
}

// The handler captures this, so the subscription must not outlive the facade. Subscribing reads
// _use, which therefore has to be declared before _renewed.
UserServiceFacade::UserServiceFacade(Needs needs)
    : _use(std::move(needs)),
      _renewed(_use.Authorization->SessionTokenUpdated.Subscribe(
          [this](const std::string& token) { SessionTokenUpdated.SafeInvoke(token); })) {}

void UserServiceFacade::EnsureUserIsLoggedIn() const {
  if (!_use.Contexts->IsLoggedIn(false)) throw InvalidOperation("You should be logged in to perform this operation");
}

// The check comes first, so an operation refused for want of a login publishes no event.
void UserServiceFacade::Begin(const char* operationName, const IAuthenticator& authenticator) const {
  EnsureUserIsLoggedIn();
  Http::TessalineManager::Publish(UserServiceFacadeAuthenticatorEvent(authenticator, operationName));
}

// To be called only once a new session is held, as it sends out the held token.
void UserServiceFacade::AnnounceSession() {
  SessionTokenUpdated.SafeInvoke(_use.Authorization->HeldSessionToken());
  _use.Tracking->TrackLoginAsync({}).Forget();  // the login's caller may have gone by then
}

// ---- logging in

Task<bool> UserServiceFacade::LoginAsync(Ref<IAuthenticator> authenticator, CancellationToken token) {
  // Published here and not in LogIn, so the login that follows a connect gives no "Login" event of
  // its own.
  Http::TessalineManager::Publish(UserServiceFacadeAuthenticatorEvent(*authenticator, "Login"));
  return LogIn(std::move(authenticator), std::move(token));
}

Task<bool> UserServiceFacade::LogIn(Ref<IAuthenticator> authenticator, CancellationToken token) {
  if (_use.Contexts->IsLoggedIn(*authenticator, true)) co_return false;
  // co_await is not allowed in a catch block, so the flag carries the failure out to the
  // registration below. An exception other than LoginFailedException ends the login without a
  // registration.
  bool isRenewed = false, isFirstRegistration = false;
  try {
    co_await _use.Refresh->RefreshAsync(authenticator, token);
    isRenewed = true;
  } catch (const LoginFailedException& error) {
    _logger->Information(std::string("Login: failed to refresh session via refreshToken: ") + error.what() +
                         ". Trying full registration flow.");
  }
  if (!isRenewed) isFirstRegistration = co_await _use.Registration->LoginAsync(authenticator, token);
  AnnounceSession();
  co_return isFirstRegistration;
}

Task<> UserServiceFacade::ReloginAsync(CancellationToken token) {
  if (_use.Contexts->IsLoggedIn(true)) co_return;
  // There is no registration to fall back on here: a LoginFailedException reaches the caller.
  co_await _use.Refresh->RefreshAsync(token);
  AnnounceSession();
}

Task<UserResponse> UserServiceFacade::GetUserInfoAsync(CancellationToken token) {
  EnsureUserIsLoggedIn();
  co_return co_await _use.UserInfo->GetUserInfoAsync(token);
}

// ---- joining accounts

Task<ConnectEvaluationResult> UserServiceFacade::EvaluateConnectAsync(Ref<IAuthenticator> account,
                                                                      CancellationToken token) {
  Begin("EvaluateConnect", *account);
  try {
    co_return co_await _use.Strategies->Connect.For(*account).EvaluateConnectAsync(account, token);
  } catch (...) {
    RethrowOfConnect<AccountEvaluateConnectFailedException>("Evaluate connect", account);
  }
}

Task<> UserServiceFacade::ConnectAsync(Ref<IAuthenticator> account, CancellationToken token) {
  Begin("Connect", *account);
  try {
    co_await _use.Strategies->Connect.For(*account).ConnectAsync(account, token);
  } catch (...) {
    RethrowOfConnect<AccountConnectUnavailableException>("Connect", account);
  }
  // Reached after a successful connect only. With the old context gone, LogIn starts afresh for
  // the joined account; its errors arise outside the try and are not wrapped.
  _use.Contexts->RemoveContext();
  co_await LogIn(account, token);
}

Task<> UserServiceFacade::ForceLinkConnectAsync(Ref<IAuthenticator> guest, CancellationToken token) {
  Begin("ForceLinkConnectAsync", *guest);
  try {
    co_await _use.Strategies->ForceLink.For(*guest).ForceLinkConnectAsync(guest, token);
  } catch (...) {
    RethrowOfConnect<AccountConnectUnavailableException>("ForceLink connect", guest);
  }
}

Task<ConnectResult> UserServiceFacade::ConnectWithExternalTokenAsync(std::string externalToken,
                                                                     CancellationToken token) {
  Begin("ConnectWithExternalToken", Authenticators::ExternalToken(std::nullopt, externalToken));
  co_return co_await _use.External->ConnectWithExternalTokenAsync(externalToken, token);
}

Task<> UserServiceFacade::ConnectWithExternalIdAsync(std::string externalId, CancellationToken token) {
  Begin("ConnectWithExternalId", Authenticators::ExternalToken(std::nullopt, externalId));
  co_await _use.External->ConnectWithExternalIdAsync(externalId, token);
}

// ---- leaving for good

Task<> UserServiceFacade::DeleteAccountAsync(Ref<IAuthenticator> guest, CancellationToken token) {
  Begin("DeleteAccount", *guest);
  co_await _use.Strategies->DeleteAccount.For(*guest).DeleteAsync(guest, token);
  // Only a completed deletion gets here, and another user's context is left alone.
  if (_use.Contexts->IsLoggedIn(*guest, false)) _use.Contexts->RemoveContext();
}

}  // namespace UserService
