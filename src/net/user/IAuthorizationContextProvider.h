#pragma once
#include <chrono>

#include "base/Object.h"
#include "net/user/Authenticators.h"

namespace UserService {

struct Token {
  using Moment = std::chrono::sys_time<std::chrono::milliseconds>;
  /// The end of the year 9999.
  static constexpr Moment kNever{std::chrono::milliseconds(253'402'300'799'999)};

  std::string Value;
  Moment ExpirationTimeUtc = kNever;

  bool IsValid() const;
};

/// The stored login. A new one is empty.
struct AuthorizationContext {
  std::int32_t AuthenticatorHash = 0;
  OptionalText ClientType = {};
  std::optional<Token> SessionToken = {}, RefreshToken = {};
  OptionalText UserReferenceId = {};
};

/// Holds the login and keeps it from run to run, without its session token. Trouble with the storage is only logged.
class IAuthorizationContextProvider {
 public:
  using Context = Ref<const UserService::AuthorizationContext>;

  virtual ~IAuthorizationContextProvider() = default;

  /// Loaded on first use; never none.
  virtual Context AuthorizationContext() = 0;
  /// Whether a session was opened or renewed in this run.
  virtual bool IsLoggedIn(bool validateSessionToken) const = 0;
  virtual bool IsLoggedIn(const IAuthenticator& authenticator, bool validateSessionToken) const = 0;

  virtual void CreateContext(UserService::AuthorizationContext context) = 0;
  virtual void ResetSessionToken() = 0;
  /// Logs out on this device.
  virtual void RemoveContext() = 0;

  // These two act only while the comparand is the held object itself, so that a slow renewal can't undo a newer login.
  virtual bool TryUpdateContext(const Context& comparand, Token sessionToken, Token refreshToken,
                                OptionalText userReferenceId) = 0;
  virtual bool TryRemoveContext(const Context& comparand) = 0;
};

}  // namespace UserService
