#pragma once
#include "common/data/Login.h"
#include "common/player/repositories/RuntimeData.h"

namespace Common {

struct UnsyncedData;

/// The user service's codes, as Response::StatusCode has them. Its services use some numbers twice.
namespace LoginErrorCodes {
inline constexpr std::int32_t UnknownError = -1, DataCenterMismatch = 10105, UnhandledError = 10999,
                              UserWasBannedONLoginErrorCode = 10102, UserWasBannedONRegisterErrorCode = -186002,
                              UserShouldReauthenticateToFacebook = 20101, TokenParseFailed = 20100,
                              TokenHasExpired = 10101, InvalidToken = 10104,
                              UserIsConnectedWithDifferentFacebookAccount = 10104,
                              UserIsConnectedWithDifferentAppleAccount = 10200, UserReachedConnectLimit = 10107,
                              InvalidSessionToken = 10108, CredentialAlreadyLinkedToAnotherUser = 20103,
                              MergeDisabled = 10113, MergeUserToItself = 10111;
}

class ILoginEventSender {
 public:
  virtual ~ILoginEventSender() = default;
  virtual void SendLoginStartedEvent(AuthState auth, AuthReason reason) = 0;
  virtual void SendLoginSuccessEvent(const std::string& previousUserId, LoginType loginType) = 0;
  /// An event for each reason that disables the login, then the error.
  virtual void TrySendLoginErrorEvent(const Response& response, LoginType loginType) = 0;
};

class IForceLinkEventSender {
 public:
  virtual ~IForceLinkEventSender() = default;
  virtual void SendForceLinkSuccessEvent() = 0;
  virtual void SendForceLinkFailedEvent(bool isStandaloneLinked, bool isInstallationTokenLinked) = 0;
  virtual void SendForceLinkSkipped() = 0;
};

namespace LoginEventTools {
/// The "reason" of the error event.
const char* GetAuthErrorReason(const Response& response, LoginType loginType);
/// Fails for a class that is no request of a guest, Facebook or Apple.
LoginType GetLoginTypeForRequest(const IUserLoginRequest* request);
LoginType GetLoginTypeFromUnsyncedData(const UnsyncedData& data);
}  // namespace LoginEventTools

}  // namespace Common
