#pragma once
#include "base/Container.h"
#include "base/Log.h"
#include "engine/device/SocialSignIn.h"
#include "net/user/ISecureStorage.h"
#include "session/account/api/Account.h"
#include "session/account/api/SignIn.h"

namespace Common::Account {

/// Remembers that Apple has revoked the player's credential until a screen has told the player.
class CredentialRevokedNotifier : public Object {
 public:
  Event<> AccountSwitched;
  bool IsAccountSwitched() const { return _isAccountSwitched; }
  void NotifyAccountSwitch() {
    _isAccountSwitched = true;
    AccountSwitched();
  }
  void ConsumeAccountSwitch() { _isAccountSwitched = false; }

 private:
  bool _isAccountSwitched = false;
};

struct AppleSignInResult {
  static AppleSignInResult FromSuccess(std::string identityToken) { return {true, std::move(identityToken)}; }
  static AppleSignInResult FromError(std::string error, bool isCancelled) {
    return {.Error = std::move(error), .IsCancelled = isCancelled};
  }
  bool IsSuccess = false;
  std::string IdentityToken, Error;
  bool IsCancelled = false;  ///< by the player
};

/// The one access to Sign in with Apple. The account that has signed in is kept in the secure storage.
class AppleSignInManager : public Object, public IAppleSignInSupport, public ISocialAccount {
 public:
  AppleSignInManager(Ref<Engine::IAppleSignIn> plugin, Lazy<UserService::ISecureStorage> secureStorage,
                     Ref<CredentialRevokedNotifier> notifier);
  Event<> CredentialsRevoked;

  bool IsCurrentPlatformSupported() const override { return _plugin->IsSupported(); }
  bool IsHasSavedData() const { return ReadCredentials().has_value(); }
  /// Whether the saved account still holds. It is deleted only when Apple says that it is revoked or unknown.
  Task<AppleSignInResult> CheckCredentials(CancellationToken token);
  Task<AppleSignInResult> AttemptQuickLogin(CancellationToken token);
  Task<AppleSignInResult> SignIn(CancellationToken token);
  void DeleteCredentials();
  void SignOut() override;

 private:
  std::optional<Engine::AppleCredential> ReadCredentials() const;
  /// Saves a good credential; gives the error of any other answer.
  std::optional<Engine::AppleError> TrySave(const Engine::AppleAnswer<Engine::AppleCredential>& answer);
  void OnRevoked(const std::string& text);

  Ref<Engine::IAppleSignIn> _plugin;
  Lazy<UserService::ISecureStorage> _secureStorage;
  Ref<CredentialRevokedNotifier> _credentialRevokedNotifier;
  Ref<ILogger> _logger = GetLogger<AppleSignInManager>();
  Subscription _revoked;
};

}  // namespace Common::Account
