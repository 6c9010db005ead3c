#pragma once
#include "engine/device/SocialSignIn.h"

// The desktop's kits. An alert asks which of two pretend accounts signs in; nothing leaves the machine. A token reads
// "pretend:ACCOUNT:RANDOM", which only the local services accept.

namespace Engine {

/// Remembers the account in the preferences, as the real kit stays logged in from run to run.
class PretendFacebook : public Object, public IFacebookSdk {
 public:
  bool IsInitialized() const override { return _isInitialized; }
  Task<> Init(CancellationToken token) override;
  void ActivateApp() override { ++Activations; }
  void SetTrackingEnabled(bool isEnabled) override { IsTrackingEnabled = isEnabled; }

  bool IsLoggedIn() const override { return CurrentProfile().has_value(); }
  Task<FacebookLoginAnswer> LogIn(std::vector<std::string> permissions, CancellationToken token) override;
  Task<FacebookLoginAnswer> LogInLimited(std::vector<std::string> permissions, std::string nonce,
                                         CancellationToken token) override;
  bool IsAsking() const override { return _isAsking; }
  void RefreshCurrentAccessToken() override {}  // pretend tokens never expire
  void LogOut() override;

  Task<FacebookGraphResult> Request(std::string query, CancellationToken token) override;
  std::optional<FacebookProfile> CurrentProfile() const override;
  Task<FacebookGraphResult> DownloadPicture(std::string imageUrl, CancellationToken token) override;

  // Tests read these.
  int Activations = 0;
  bool IsTrackingEnabled = false;

 private:
  bool _isInitialized = false, _isAsking = false;
};

/// The desktop stands for a device without Sign in with Apple; tests switch it on.
class PretendAppleSignIn : public Object, public IAppleSignIn {
 public:
  bool IsSupported() const override { return IsOn; }
  Task<AppleAnswer<AppleCredentialState>> GetCredentialState(std::string userId, CancellationToken token) override;
  Task<AppleAnswer<AppleCredential>> QuickLogin(CancellationToken token) override;
  Task<AppleAnswer<AppleCredential>> LoginWithAppleId(CancellationToken token) override;
  /// Does what the player can do in the device's settings.
  void Revoke();

  bool IsOn = false;
};

}  // namespace Engine
