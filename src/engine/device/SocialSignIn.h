#pragma once
#include <optional>
#include <string>
#include <vector>

#include "base/Cancellation.h"
#include "base/EnumNames.h"
#include "base/Event.h"
#include "base/Task.h"

// The kits through which a player signs in with an account outside the game. Their tasks fail only by cancellation.

namespace Engine {

struct Picture;

/// The tokens are empty where the login has brought none.
struct FacebookLoginAnswer {
  std::string AccessToken;          ///< of a classic login
  std::string AuthenticationToken;  ///< of a limited one
};

struct FacebookGraphResult {
  std::string Text;   ///< JSON; empty for a picture or an error
  std::string Error;  ///< empty: none
  Ref<const Engine::Picture> Picture;
};

struct FacebookProfile {
  std::string UserId, FirstName, ImageUrl;
};

struct IFacebookSdk {
  virtual ~IFacebookSdk() = default;
  virtual bool IsInitialized() const = 0;
  virtual Task<> Init(CancellationToken token) = 0;
  virtual void ActivateApp() = 0;
  /// Whether the advertising id is collected and the application's events are logged.
  virtual void SetTrackingEnabled(bool isEnabled) = 0;

  virtual bool IsLoggedIn() const = 0;
  virtual Task<FacebookLoginAnswer> LogIn(std::vector<std::string> permissions, CancellationToken token) = 0;
  virtual Task<FacebookLoginAnswer> LogInLimited(std::vector<std::string> permissions, std::string nonce,
                                                 CancellationToken token) = 0;
  /// The login's screen is in front of the game, and waits for the player.
  virtual bool IsAsking() const = 0;
  virtual void RefreshCurrentAccessToken() = 0;
  virtual void LogOut() = 0;

  /// A GET of the Graph API: "me?fields=first_name,id".
  virtual Task<FacebookGraphResult> Request(std::string query, CancellationToken token) = 0;
  /// What a limited login tells of the player.
  virtual std::optional<FacebookProfile> CurrentProfile() const = 0;
  virtual Task<FacebookGraphResult> DownloadPicture(std::string imageUrl, CancellationToken token) = 0;
};

enum class AppleCredentialState { Revoked, Authorized, NotFound, Transferred };

struct AppleError {
  enum class Code { Unknown = 1000, Canceled, InvalidResponse, NotHandled, Failed };
  Code Is = Code::Unknown;
  std::string Text;
};

template <class T>
struct AppleAnswer {
  T Value{};
  std::optional<AppleError> Error;
};

struct AppleCredential {
  std::string UserId;
  std::string IdentityToken;  ///< empty in a credential that is no Apple ID's, such as a stored password
};

struct IAppleSignIn {
  virtual ~IAppleSignIn() = default;
  Event<const std::string&> CredentialsRevoked;
  /// Nothing else may be asked where it isn't.
  virtual bool IsSupported() const = 0;
  virtual Task<AppleAnswer<AppleCredentialState>> GetCredentialState(std::string userId, CancellationToken token) = 0;
  /// Signs in with an account that the device has granted before.
  virtual Task<AppleAnswer<AppleCredential>> QuickLogin(CancellationToken token) = 0;
  /// Asks for the full name and the e-mail address.
  virtual Task<AppleAnswer<AppleCredential>> LoginWithAppleId(CancellationToken token) = 0;
};

}  // namespace Engine

template <>
struct EnumRange<Engine::AppleError::Code> {
  static constexpr int First = 1000, Last = 1004;
};
