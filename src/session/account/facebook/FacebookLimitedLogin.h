#pragma once
#include "base/Event.h"

namespace Common {
struct UnsyncedData;
}

namespace Common::Account {

/// Whether Facebook's limited login takes the place of the classic one, as it must where tracking isn't allowed.
struct IFacebookLimitedLoginService {
  virtual ~IFacebookLimitedLoginService() = default;
  Event<> NeedToFacebookReconnect;
  /// A new login is a limited one.
  virtual bool IsLimitedLoginEnabled() const = 0;
  /// The player has allowed tracking.
  virtual bool IsIdfaAccepted() const = 0;
  /// While this is off, none of the other answers counts.
  virtual bool LimitedLoginFeatureOn() const = 0;
  virtual bool IsMinimumVersionReached() const = 0;
};

/// The answers of a platform without the tracking permission: always the classic login.
struct FacebookLimitedLoginServiceMock : IFacebookLimitedLoginService {
  bool IsLimitedLoginEnabled() const override { return false; }
  bool IsIdfaAccepted() const override { return true; }
  bool LimitedLoginFeatureOn() const override { return false; }
  bool IsMinimumVersionReached() const override { return false; }
};

enum class FacebookLoginKind { Classic, Limited };

FacebookLoginKind KindOfNewLogin(const IFacebookLimitedLoginService& service);
/// The kind that a Facebook player has to log in with anew, because the last login no longer fits the permission.
std::optional<FacebookLoginKind> KindToReconnectWith(const IFacebookLimitedLoginService& service,
                                                     const UnsyncedData& device);

}  // namespace Common::Account
