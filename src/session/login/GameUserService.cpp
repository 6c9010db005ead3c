/*
 * Logs the user in or renews the login, and turns whatever the service throws into a
 * UserServiceResponse. Login and Relogin share one path, TryLoginAndGetResponse, which asks the
 * facade, translates a failure through the kFailureKinds table and announces the response.
 * HandleResponseStatus then writes bans and deletions into the device's data. That data feeds back
 * into the next attempt, because a blocked device is answered without asking the service.
 */
#include "session/login/GameUserService.h"

#include "net/user/UserServiceErrors.h"

namespace Common {
namespace {

/// What an answer takes from the service's refusal.
enum class Tells { Nothing, Code, CodeAndDescription, HttpStatus };

// One row of the translation from exception to response. Rows are tried in order, so a row for a
// base class has to stand after the rows for its derived classes, or it would take their failures.
struct FailureKind {
  bool (*Matches)(const std::exception_ptr&);
  ResponseStatus Status;
  // Anything but Nothing requires the matched exception to be a UserServiceApiException, since
  // ResponseTo reads the detail from that type.
  Tells Detail = Tells::Nothing;
  // None keeps the failure out of the log.
  LogLevel Level = LogLevel::None;
  const char* LogText = "";
};

template <class T>
bool Is(const std::exception_ptr& failure) {
  return As<T>(failure) != nullptr;
}

// The first that fits decides.
constexpr FailureKind kFailureKinds[] = {
    {Is<UserService::UserStatusInactiveException>, ResponseStatus::UserBanned, Tells::CodeAndDescription},
    {Is<UserService::LoginFailedException>, ResponseStatus::LoginFailedException},
    {Is<Http::NoResponseException>, ResponseStatus::NoInternetException},
    {Is<UserService::TokenExpiredException>, ResponseStatus::LoginFailedException, Tells::CodeAndDescription},
    {Is<UserService::FacebookInvalidAuthenticationException>, ResponseStatus::LoginFailedException, Tells::Code},
    {Is<UserService::UserIsBannedException>, ResponseStatus::UserBanned, Tells::CodeAndDescription},
    {Is<UserService::UserIsTooYoungException>, ResponseStatus::UserIsTooYoung},
    {Is<UserService::InternalErrorException>, ResponseStatus::InternalError, Tells::HttpStatus, LogLevel::Debug,
     "InternalErrorException"},
    {Is<UserService::DataCenterMismatchException>, ResponseStatus::DataCenterMismatchException,
     Tells::CodeAndDescription},
    {Is<UserService::InvalidClientInputException>, ResponseStatus::InvalidClientInputException, Tells::HttpStatus},
    {Is<UserService::InstallationTokenGeneratingException>, ResponseStatus::InstallationTokenGenerationException,
     Tells::HttpStatus},
    {Is<UserService::MissingRequiredClaimsInstallationTokenException>,
     ResponseStatus::MissingRequiredClaimsInstallationTokenException, Tells::HttpStatus, LogLevel::Error,
     "MissingRequiredClaimsInstallationTokenException"},
    {Is<UserService::InvalidTokenException>, ResponseStatus::InvalidTokenException, Tells::HttpStatus, LogLevel::Error,
     "InvalidTokenException"},
    {Is<UserService::UserBlockedException>, ResponseStatus::UserBlocked, Tells::HttpStatus, LogLevel::Debug,
     "UserBlockedException"},
    {Is<UserService::UserDoesNotExistException>, ResponseStatus::UserDoesNotExistException, Tells::HttpStatus,
     LogLevel::Debug, "UserDoesNotExistException"},
    {Is<Http::NoApiResponseException>, ResponseStatus::NoInternetException, Tells::Nothing, LogLevel::Debug,
     "NoApiResponseException"},
    {Is<UserService::UserIsDeletedException>, ResponseStatus::UserDeleted, Tells::Nothing, LogLevel::Debug,
     "UserIsDeletedException"},
    {Is<UserService::UserIsSelfExcludedException>, ResponseStatus::UserIsSelfExcluded, Tells::CodeAndDescription,
     LogLevel::Debug, "UserIsSelfExcludedException"},
    // Its content isn't logged: it may repeat the token of the request.
    {Is<UserService::UserServiceApiResponseException>, ResponseStatus::UserServiceApiResponseException, Tells::Nothing,
     LogLevel::Error, "UserServiceApiResponseException"},
    {Is<OperationCanceled>, ResponseStatus::InternalError},
    {[](auto&) { return true; }, ResponseStatus::InternalError, Tells::Nothing, LogLevel::Error,
     "Another type of user login exception"},
};

}  // namespace

Task<UserServiceResponse> GameUserService::Login(Ref<UserService::IAuthenticator> authenticator,
                                                 CancellationToken token) {
  return TryLoginAndGetResponse(std::move(authenticator), std::move(token));
}

// A renewal is never given up half way: the service may have replaced the refresh token already.
Task<UserServiceResponse> GameUserService::Relogin(CancellationToken) { return TryLoginAndGetResponse(nullptr, {}); }

Task<UserServiceResponse> GameUserService::TryLoginAndGetResponse(Ref<UserService::IAuthenticator> authenticator,
                                                                  CancellationToken token) {
  // Set once the account was found deleted or unknown. This return comes before
  // LoginResponseReceived, so listeners aren't told of it.
  if (_device->Get()->IsLoginBlocked) co_return {{ResponseStatus::LoginBlocked, -1}};
  // The -1 stands where the service gave no code of its own.
  UserServiceResponse response{{ResponseStatus::Success, -1}};
  try {
    // A null authenticator means a renewal of the present login.
    if (authenticator) {
      response.IsNewUser = co_await _facade->LoginAsync(authenticator, token);
    } else {
      co_await _facade->ReloginAsync(token);
    }
  } catch (...) {
    response = ResponseTo(std::current_exception());
    // If a user is still logged in, the failure concerns only this attempt and must not mark the
    // device as banned or deleted.
    response.IsOfDevice = !_login->IsLoggedIn();
  }
  // Raised before the device's marks change, so a listener still sees the old ones.
  LoginResponseReceived(response);
  if (!response.IsOfDevice) co_return response;

  // An installation token of an unknown user doesn't mean that the player was deleted: the login by the device follows.
  bool deviceFollows = response.Info == ResponseStatus::UserDoesNotExistException &&
                       dynamic_cast<UserService::Authenticators::InstallationTokenOrDeviceId*>(authenticator.get());
  // Handling the unknown user here would set IsLoginBlocked, and the login by the device that
  // follows would be answered with LoginBlocked. A renewal has no authenticator, so its failure is
  // handled.
  if (!deviceFollows) HandleResponseStatus(response.Info.Status, authenticator ? "Login" : "Relogin");
  co_return response;
}

UserServiceResponse GameUserService::ResponseTo(const std::exception_ptr& failure) const {
  // The last row matches everything, so a row is always found.
  auto& kind = *std::ranges::find_if(kFailureKinds, [&](auto& kind) { return kind.Matches(failure); });
  if (kind.Level != LogLevel::None) _logger->Log(kind.Level, kind.LogText, failure);
  UserServiceResponse response{{kind.Status, -1}};
  if (kind.Detail != Tells::Nothing) {
    auto& refusal = *As<UserService::UserServiceApiException>(failure);
    // The number is either the HTTP status or the service's own error code, depending on the row.
    response.Info.StatusCode = kind.Detail == Tells::HttpStatus ? refusal.Response.StatusCode
                                                                : Response::ParseStatusCode(refusal.ErrorCode, -1);
    if (kind.Detail == Tells::CodeAndDescription) response.Info.ErrorInfo = refusal.ErrorDescription;
    // Some refusals also carry a token for the support, which is passed on to the caller.
    if (auto* keptOut = As<UserService::SupportTokenException>(failure)) response.SupportToken = keptOut->SupportToken;
  }
  // Read separately because the row for this exception has no detail, so the block above is
  // skipped.
  if (auto* tooYoung = As<UserService::UserIsTooYoungException>(failure))
    response.SupportToken = tooYoung->SupportToken;
  return response;
}

// Records what a status means for the device. The action name serves only the warning for statuses
// that change nothing.
void GameUserService::HandleResponseStatus(ResponseStatus status, const std::string& actionName) const {
  auto mark = [&](auto change) { Update(*_device, change, UpdateReasonType::Common); };
  // The reason is stored with the flag, so a ban, a self-exclusion and an age limit can be told
  // apart later.
  auto ban = [&](UserBanReason reason) {
    mark([=](UnsyncedData& device) {
      device.IsUserBanned = true;
      device.UserBanReason = reason;
    });
  };
  switch (status) {
    // A successful login lifts an earlier ban mark. It doesn't touch the deletion marks.
    case ResponseStatus::Success: return mark([](UnsyncedData& device) { device.IsUserBanned = false; });
    case ResponseStatus::UserBanned: return ban(UserBanReason::Ban);
    case ResponseStatus::UserIsSelfExcluded: return ban(UserBanReason::SelfExclusion);
    case ResponseStatus::UserIsTooYoung: return ban(UserBanReason::AgeGate);
    case ResponseStatus::UserDeleted:
    case ResponseStatus::UserDoesNotExistException:
      // Both marks are set together: one records the deletion, the other makes
      // TryLoginAndGetResponse refuse further attempts.
      return mark([](UnsyncedData& device) { device.IsUserDeleted = device.IsLoginBlocked = true; });
    // Passing troubles such as a lost connection end here and leave the device's marks as they
    // were.
    default: _logger->Warning(actionName + " attempt response status " + ToText(status) + " not being handled.");
  }
}

}  // namespace Common
