#include "session/login/GameUserService.h"

#include "net/user/UserServiceErrors.h"

namespace Common {
namespace {

/// What an answer takes from the service's refusal.
enum class Tells { Nothing, Code, CodeAndDescription, HttpStatus };

struct FailureKind {
  bool (*Matches)(const std::exception_ptr&);
  ResponseStatus Status;
  Tells Detail = Tells::Nothing;
  LogLevel Level = LogLevel::None;
  const char* LogText = "";
};

template <class T>
bool Is(const std::exception_ptr& failure) {
  return As<T>(failure) != nullptr;
}

// The first that fits decides.
constexpr FailureKind kFailureKinds[] = {
    {Is<UserService::UserStatusInactiveError>, ResponseStatus::UserBanned, Tells::CodeAndDescription},
    {Is<UserService::LoginFailedError>, ResponseStatus::LoginFailedException},
    {Is<Http::NoResponseError>, ResponseStatus::NoInternetException},
    {Is<UserService::TokenExpiredError>, ResponseStatus::LoginFailedException, Tells::CodeAndDescription},
    {Is<UserService::FacebookInvalidAuthenticationError>, ResponseStatus::LoginFailedException, Tells::Code},
    {Is<UserService::UserIsBannedError>, ResponseStatus::UserBanned, Tells::CodeAndDescription},
    {Is<UserService::UserIsTooYoungError>, ResponseStatus::UserIsTooYoung},
    {Is<UserService::InternalError>, ResponseStatus::InternalError, Tells::HttpStatus, LogLevel::Debug,
     "InternalErrorException"},
    {Is<UserService::DataCenterMismatchError>, ResponseStatus::DataCenterMismatchException, Tells::CodeAndDescription},
    {Is<UserService::InvalidClientInputError>, ResponseStatus::InvalidClientInputException, Tells::HttpStatus},
    {Is<UserService::InstallationTokenGeneratingError>, ResponseStatus::InstallationTokenGenerationException,
     Tells::HttpStatus},
    {Is<UserService::MissingRequiredClaimsInstallationTokenError>,
     ResponseStatus::MissingRequiredClaimsInstallationTokenException, Tells::HttpStatus, LogLevel::Error,
     "MissingRequiredClaimsInstallationTokenException"},
    {Is<UserService::InvalidTokenError>, ResponseStatus::InvalidTokenException, Tells::HttpStatus, LogLevel::Error,
     "InvalidTokenException"},
    {Is<UserService::UserBlockedError>, ResponseStatus::UserBlocked, Tells::HttpStatus, LogLevel::Debug,
     "UserBlockedException"},
    {Is<UserService::UserDoesNotExistError>, ResponseStatus::UserDoesNotExistException, Tells::HttpStatus,
     LogLevel::Debug, "UserDoesNotExistException"},
    {Is<Http::NoApiResponseError>, ResponseStatus::NoInternetException, Tells::Nothing, LogLevel::Debug,
     "NoApiResponseException"},
    {Is<UserService::UserIsDeletedError>, ResponseStatus::UserDeleted, Tells::Nothing, LogLevel::Debug,
     "UserIsDeletedException"},
    {Is<UserService::UserIsSelfExcludedError>, ResponseStatus::UserIsSelfExcluded, Tells::CodeAndDescription,
     LogLevel::Debug, "UserIsSelfExcludedException"},
    // Without its content, which may repeat the token of the request.
    {Is<UserService::UserServiceApiResponseError>, ResponseStatus::UserServiceApiResponseException, Tells::Nothing,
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
  if (_device->Get()->IsLoginBlocked) co_return {{ResponseStatus::LoginBlocked, -1}};
  UserServiceResponse response{{ResponseStatus::Success, -1}};
  try {
    if (authenticator) {
      response.IsNewUser = co_await _facade->LoginAsync(authenticator, token);
    } else {
      co_await _facade->ReloginAsync(token);
    }
  } catch (...) {
    response = ResponseTo(std::current_exception());
  }
  LoginResponseReceived(response);

  // An installation token of an unknown user doesn't mean that the player was deleted: the login by the device follows.
  bool deviceFollows = response.Info == ResponseStatus::UserDoesNotExistException &&
                       dynamic_cast<UserService::Authenticators::InstallationTokenOrDeviceId*>(authenticator.get());
  if (!deviceFollows) HandleResponseStatus(response.Info.Status, authenticator ? "Login" : "Relogin");
  co_return response;
}

UserServiceResponse GameUserService::ResponseTo(const std::exception_ptr& failure) const {
  auto& kind = *std::ranges::find_if(kFailureKinds, [&](auto& kind) { return kind.Matches(failure); });
  if (kind.Level != LogLevel::None) _logger->Log(kind.Level, kind.LogText, failure);
  UserServiceResponse response{{kind.Status, -1}};
  if (kind.Detail != Tells::Nothing) {
    auto& refusal = *As<UserService::UserServiceApiError>(failure);
    response.Info.StatusCode = kind.Detail == Tells::HttpStatus ? refusal.Response.StatusCode
                                                                : Response::ParseStatusCode(refusal.ErrorCode, -1);
    if (kind.Detail == Tells::CodeAndDescription) response.Info.ErrorInfo = refusal.ErrorDescription;
    if (auto* keptOut = As<UserService::SupportTokenError>(failure)) response.SupportToken = keptOut->SupportToken;
  }
  if (auto* tooYoung = As<UserService::UserIsTooYoungError>(failure)) response.SupportToken = tooYoung->SupportToken;
  return response;
}

void GameUserService::HandleResponseStatus(ResponseStatus status, const std::string& actionName) const {
  auto mark = [&](auto change) { Update(*_device, change, UpdateReasonType::Common); };
  auto ban = [&](UserBanReason reason) {
    mark([=](UnsyncedData& device) {
      device.IsUserBanned = true;
      device.UserBanReason = reason;
    });
  };
  switch (status) {
    case ResponseStatus::Success: return mark([](UnsyncedData& device) { device.IsUserBanned = false; });
    case ResponseStatus::UserBanned: return ban(UserBanReason::Ban);
    case ResponseStatus::UserIsSelfExcluded: return ban(UserBanReason::SelfExclusion);
    case ResponseStatus::UserIsTooYoung: return ban(UserBanReason::AgeGate);
    case ResponseStatus::UserDeleted:
    case ResponseStatus::UserDoesNotExistException:
      return mark([](UnsyncedData& device) { device.IsUserDeleted = device.IsLoginBlocked = true; });
    default: _logger->Warning(actionName + " attempt response status " + ToText(status) + " not being handled.");
  }
}

}  // namespace Common
