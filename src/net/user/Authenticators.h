#pragma once
#include <cstdint>
#include <optional>
#include <string>

// The credentials that a player signs in with. The class decides which calls serve a credential, and its name enters
// the stored login: none of them may be renamed.

namespace UserService {

/// A text that may be missing, which the service tells from an empty one.
using OptionalText = std::optional<std::string>;

class IAuthenticator {
 public:
  virtual ~IAuthenticator() = default;

  /// Equal in every run for an equal class, client type and token.
  std::int32_t GetPersistentHash() const;
  /// "UserService.Authenticators.GoogleIdToken"; never the token.
  std::string ToString() const;

  const OptionalText ClientType, Token;

 protected:
  IAuthenticator(OptionalText clientType, OptionalText token)
      : ClientType(std::move(clientType)), Token(std::move(token)) {}
};

namespace Authenticators {

/// Base of the credentials of an account outside the game.
struct AccountAuthenticator : IAuthenticator {
  AccountAuthenticator(OptionalText clientType, OptionalText token)
      : IAuthenticator(std::move(clientType), std::move(token)) {}
};
struct AppleIdToken : AccountAuthenticator {
  using AccountAuthenticator::AccountAuthenticator;
};
/// Carries an external token or an external id.
struct ExternalToken : AccountAuthenticator {
  using AccountAuthenticator::AccountAuthenticator;
};
struct FacebookAccessToken : AccountAuthenticator {
  using AccountAuthenticator::AccountAuthenticator;
};
struct FacebookLimitedLoginToken : AccountAuthenticator {
  using AccountAuthenticator::AccountAuthenticator;
};
struct FacebookSignedRequest : AccountAuthenticator {
  using AccountAuthenticator::AccountAuthenticator;
};
struct GoogleIdToken : AccountAuthenticator {
  using AccountAuthenticator::AccountAuthenticator;
};
struct OneConnectAccessToken : AccountAuthenticator {
  using AccountAuthenticator::AccountAuthenticator;
};

/// Base of a guest's credentials, which the device holds.
struct GuestAuthenticator : IAuthenticator {
  explicit GuestAuthenticator(OptionalText clientType) : IAuthenticator(std::move(clientType), std::nullopt) {}
};
struct InstallationToken : GuestAuthenticator {
  using GuestAuthenticator::GuestAuthenticator;
};
/// The installation token where there is one, else the device's identity.
struct InstallationTokenOrDeviceId : GuestAuthenticator {
  using GuestAuthenticator::GuestAuthenticator;
};
/// The device's identity.
struct StandaloneUserAuthenticator : GuestAuthenticator {
  using GuestAuthenticator::GuestAuthenticator;
};

}  // namespace Authenticators
}  // namespace UserService
