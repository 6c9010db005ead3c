/*
 * Turns a failed login response into the reason text of the error event, and finds the login type
 * from a request or from the device's record. The type steers the choice of the reason: after
 * three codes that are common to all types, Apple and Facebook logins are judged by StatusCode and
 * the others by Status. The functions keep no state, and the reasons are string literals that
 * nobody has to free.
 */
#include "session/login/api/LoginEvents.h"

#include <algorithm>

#include "common/player/records/UnsyncedData.h"
#include "net/user/UserServiceErrors.h"
#include "session/login/api/UserService.h"

namespace Common::LoginEventTools {

using namespace LoginErrorCodes;

// The caller's codes add to the shared ones. With Apple, 10101 is listed and gives
// PARSE_LOGIN_TOKEN_REGISTER; with Facebook it isn't and gives SERVER_CONNECT.
static const char* GetAccountError(std::int32_t code, std::initializer_list<std::int32_t> ownCodes) {
  constexpr std::int32_t kSharedCodes[] = {UserReachedConnectLimit, CredentialAlreadyLinkedToAnotherUser, MergeDisabled,
                                           MergeUserToItself, InvalidSessionToken};
  bool isKnown = std::ranges::count(ownCodes, code) || std::ranges::count(kSharedCodes, code);
  return isKnown ? "PARSE_LOGIN_TOKEN_REGISTER" : "SERVER_CONNECT";
}

const char* GetAuthErrorReason(const Response& response, LoginType loginType) {
  auto code = response.StatusCode;
  if (code == UnknownError || code == DataCenterMismatch || code == UnhandledError) return "SERVER_RETRY_LIMIT_REACHED";
  if (loginType == LoginType::Apple) {
    return GetAccountError(code, {TokenParseFailed, TokenHasExpired, UserIsConnectedWithDifferentAppleAccount});
  }
  if (loginType == LoginType::Facebook) {
    if (code == UserShouldReauthenticateToFacebook) return "FACEBOOK_NEED_REAUTHENTICATE";
    // 10104 is also the number of UserIsConnectedWithDifferentFacebookAccount, so this one entry
    // covers both.
    return GetAccountError(code, {InvalidToken});
  }
  switch (response.Status) {
    case ResponseStatus::LoginFailedException: return "SERVER_LOGIN";
    case ResponseStatus::MissingRequiredClaimsInstallationTokenException:
      return "MISSING_REQUIRED_CLAIMS_IN_INSTALLATION_TOKEN";
    case ResponseStatus::InvalidTokenException: return "INVALID_INSTALLATION_TOKEN";
    case ResponseStatus::UserDoesNotExistException: return "USER_DOES_NOT_EXIST";
    default: return "PARSE_SESSION_LOGIN";
  }
}

// A null request matches no cast and ends in the exception too.
LoginType GetLoginTypeForRequest(const IUserLoginRequest* request) {
  if (dynamic_cast<const GuestUserLoginRequest*>(request)) return LoginType::Guest;
  if (dynamic_cast<const AppleIdUserLoginRequest*>(request)) return LoginType::Apple;
  if (dynamic_cast<const FacebookUserLoginRequest*>(request)) return LoginType::Facebook;
  throw UserService::NotSupportedException("Unsupported type of UserLoginRequest");
}

// An empty or unknown credential type counts as a guest's.
LoginType GetLoginTypeFromUnsyncedData(const UnsyncedData& data) {
  if (data.CredentialType == CredentialTypes::Apple) return LoginType::Apple;
  return data.CredentialType == CredentialTypes::Facebook ? LoginType::Facebook : LoginType::Guest;
}

}  // namespace Common::LoginEventTools
