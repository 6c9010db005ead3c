/*
 * Signs in with Apple through a plugin and keeps the user id and identity token in secure storage.
 * Both ways of signing in hand their answer to TrySave, which stores the pair; CheckCredentials
 * reads it back and asks the plugin whether it still holds. A revocation deletes the pair and is
 * then announced. Errors in the plugin's answers come back as an AppleSignInResult.
 */
#include "session/account/apple/AppleSignInManager.h"

namespace Common::Account {

using Engine::AppleError;

static constexpr auto AppleUserIdKey = "AppleUserId", AppleIdentityKey = "AppleIdentity";

static std::string TextOf(const AppleError& error) { return ToText(error.Is) + " " + error.Text; }

// The subscription is made from _plugin, so the class must declare _plugin before _revoked:
// members are initialized in the order of their declaration.
AppleSignInManager::AppleSignInManager(Ref<Engine::IAppleSignIn> plugin,
                                       Lazy<UserService::ISecureStorage> secureStorage,
                                       Ref<CredentialRevokedNotifier> notifier)
    : _plugin(std::move(plugin)),
      _secureStorage(std::move(secureStorage)),
      _credentialRevokedNotifier(std::move(notifier)),
      _revoked(_plugin->CredentialsRevoked.Subscribe([this](const std::string& text) { OnRevoked(text); })) {
  _logger->Information(_plugin->IsSupported() ? "Apple sign in supported and initialized!"
                                              : "Apple sign in not supported!");
}

// The pair counts only as a whole: a user id without a token gives nullopt, just like an empty
// storage. A storage that throws an Error is logged and treated the same way.
std::optional<Engine::AppleCredential> AppleSignInManager::ReadCredentials() const {
  if (!IsCurrentPlatformSupported()) return std::nullopt;
  try {
    Engine::AppleCredential saved{_secureStorage->Get(AppleUserIdKey).value_or(""),
                                  _secureStorage->Get(AppleIdentityKey).value_or("")};
    if (!saved.UserId.empty() && !saved.IdentityToken.empty()) return saved;
  } catch (const Error&) {
    _logger->Warning("The saved Apple account can't be read", std::current_exception());
  }
  return std::nullopt;
}

Task<AppleSignInResult> AppleSignInManager::CheckCredentials(CancellationToken token) {
  using enum Engine::AppleCredentialState;
  auto saved = ReadCredentials();
  if (!saved) co_return AppleSignInResult::FromError("No Apple Sign In user data saved", false);
  auto answer = co_await _plugin->GetCredentialState(saved->UserId, token);
  // An error says nothing about the account itself, so the saved pair stays for a later check.
  // Transferred keeps it too, by matching no branch. Whatever isn't Authorized ends in the same
  // failed result below.
  if (answer.Error) {
    _logger->Warning("Error while trying to get credential state " + TextOf(*answer.Error));
  } else if (answer.Value == Authorized) {
    co_return AppleSignInResult::FromSuccess(saved->IdentityToken);
  } else if (answer.Value == Revoked || answer.Value == NotFound) {
    DeleteCredentials();
  }
  co_return AppleSignInResult::FromError("Credentials State: Unknown", false);
}

Task<AppleSignInResult> AppleSignInManager::AttemptQuickLogin(CancellationToken token) {
  auto answer = co_await _plugin->QuickLogin(token);
  auto error = TrySave(answer);
  if (!error) co_return AppleSignInResult::FromSuccess(answer.Value.IdentityToken);
  _logger->Warning("Quick login fails with error:  " + TextOf(*error));
  // The second argument tells the caller whether the player cancelled, as opposed to a real
  // failure.
  co_return AppleSignInResult::FromError("Quick login failed", error->Is == AppleError::Code::Canceled);
}

Task<AppleSignInResult> AppleSignInManager::SignIn(CancellationToken token) {
  auto answer = co_await _plugin->LoginWithAppleId(token);
  auto error = TrySave(answer);
  if (!error) co_return AppleSignInResult::FromSuccess(answer.Value.IdentityToken);
  auto message = "Sign in with Apple failed " + TextOf(*error);
  bool isCancelled = error->Is == AppleError::Code::Canceled;
  // Cancelling is the player's choice, so it is logged below the level of an error.
  _logger->Log(isCancelled ? LogLevel::Warning : LogLevel::Error, message);
  co_return AppleSignInResult::FromError(message, isCancelled);
}

// Gives the reason why nothing was saved; nullopt means that both values were handed to the
// storage. An answer without an identity token is turned into an error, since ReadCredentials
// would reject such a pair.
std::optional<AppleError> AppleSignInManager::TrySave(const Engine::AppleAnswer<Engine::AppleCredential>& answer) {
  if (answer.Error) return answer.Error;
  if (answer.Value.IdentityToken.empty()) {
    return AppleError{AppleError::Code::Unknown, "Received not apple Id credentials, no identity token"};
  }
  _secureStorage->Set(AppleUserIdKey, answer.Value.UserId);
  _secureStorage->Set(AppleIdentityKey, answer.Value.IdentityToken);
  _logger->Information("Credentials saved");
  return std::nullopt;
}

// An Error from the storage ends here, so OnRevoked still gets to its announcements.
void AppleSignInManager::DeleteCredentials() {
  try {
    _secureStorage->Remove(AppleUserIdKey);
    _secureStorage->Remove(AppleIdentityKey);
  } catch (const Error&) {
    _logger->Error("The saved Apple account can't be deleted", std::current_exception());
  }
}

void AppleSignInManager::SignOut() {
  if (IsCurrentPlatformSupported()) DeleteCredentials();
}

void AppleSignInManager::OnRevoked(const std::string& text) {
  _logger->Warning("Received revoked callback " + text);
  // Deleted first, so that listeners to either announcement don't act while the old account is
  // still saved. The notifier keeps the switch for a map that comes later, while the event reaches
  // only those already subscribed.
  DeleteCredentials();
  _credentialRevokedNotifier->NotifyAccountSwitch();
  CredentialsRevoked();
}

}  // namespace Common::Account
