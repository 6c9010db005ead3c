/*
 * Holds the rules that choose between classic and limited login, for a new login and for one that
 * must be renewed.
 */
#include "session/account/facebook/FacebookLimitedLogin.h"

#include "common/player/records/UnsyncedData.h"
#include "session/login/api/UserService.h"

namespace Common::Account {

FacebookLoginKind KindOfNewLogin(const IFacebookLimitedLoginService& service) {
  bool isLimited = service.LimitedLoginFeatureOn() && service.IsLimitedLoginEnabled();
  return isLimited ? FacebookLoginKind::Limited : FacebookLoginKind::Classic;
}

std::optional<FacebookLoginKind> KindToReconnectWith(const IFacebookLimitedLoginService& service,
                                                     const UnsyncedData& device) {
  if (!service.LimitedLoginFeatureOn() || !service.IsMinimumVersionReached()) return std::nullopt;
  if (device.CredentialType != CredentialTypes::Facebook) return std::nullopt;
  // Due only when both are equal: a limited login with IDFA accepted gives Classic, a classic one
  // without it gives Limited. In the mixed cases the login still fits.
  if (device.IsUsedFacebookLimitedLogin != service.IsIdfaAccepted()) return std::nullopt;
  return service.IsIdfaAccepted() ? FacebookLoginKind::Classic : FacebookLoginKind::Limited;
}

}  // namespace Common::Account
