#pragma once
#include <string>

#include "base/Errors.h"
#include "base/Event.h"
#include "base/Task.h"

namespace Common {

/// The session can't be renewed: the player has to log in again.
class UnauthorizedException : public Error {
  using Error::Error;
};

/// Hands out the token of the player's session. Both tasks fail with InvalidOperation while nobody is logged in.
class IAuthorizationFacade {
 public:
  virtual ~IAuthorizationFacade() = default;
  Event<const std::string&> SessionTokenUpdated;
  /// Renewed first where it has expired.
  virtual Task<std::string> GetSessionTokenAsync() = 0;
  /// Calls that come meanwhile share one renewal.
  virtual Task<std::string> RefreshSessionTokenAsync() = 0;
  /// The token that is held, valid or not; empty while nobody is logged in.
  virtual std::string HeldSessionToken() const = 0;
};

}  // namespace Common
