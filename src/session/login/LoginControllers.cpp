#include "session/login/LoginControllers.h"

#include "base/Timeout.h"
#include "net/user/UserServiceErrors.h"
#include "session/login/api/LoginFlags.h"

namespace Common {

namespace Authenticators = UserService::Authenticators;

void LoginControllerImplementation::Mark(bool RuntimeData::* flag, bool value) const {
  Update(*_use.Runtime, [=](RuntimeData& runtime) { runtime.*flag = value; });
}

Task<> LoginControllerImplementation::OnInitialize(Ref<IUserLoginRequest> request, CancellationToken) {
  _request = std::move(request);
  Mark(&RuntimeData::IsUnderLoginFlow, false);
  Mark(&RuntimeData::IsUnderLoginWork, false);
  return {};
}

Task<UserServiceResponse> LoginControllerImplementation::RunningForResult(CancellationToken token) {
  auto loginType = LoginEventTools::GetLoginTypeForRequest(_request.get());
  auto previousUserId = _use.Device->Get()->UserID;
  SendLoginStartedEvent(loginType);

  std::optional<UserServiceResponse> response;
  Mark(&RuntimeData::IsUnderLoginWork, true);
  try {
    response = co_await TryToLogin(loginType);
  } catch (const Error&) {
    Logger().Error("The login has failed", std::current_exception());
  } catch (const OperationCanceled&) {  // the mark must go first
  }
  Mark(&RuntimeData::IsUnderLoginWork, false);
  token.ThrowIfCancelled();
  if (!response) {
    _use.Events->TrySendLoginErrorEvent(Response::InternalError(), loginType);
    co_return {Response::InternalError()};
  }

  Logger().Debug("User login status:" + ToText(response->Info.Status));
  Mark(&RuntimeData::IsUnderLoginFlow, true);
  // First: the sync, which the new session has set off, needs this with its answer.
  Update(*_use.Device, [&](UnsyncedData& device) { device.IsNewUser = response->IsNewUser; });
  co_await Children().RunToDispose(_use.SaveUserData, {}, {.Token = token});
  if (response->Info == ResponseStatus::Success) _use.Events->SendLoginSuccessEvent(previousUserId, loginType);
  co_return *response;
}

void LoginControllerImplementation::SendLoginStartedEvent(LoginType loginType) const {
  auto stored = LoginEventTools::GetLoginTypeFromUnsyncedData(*_use.Device->Get());
  auto& events = *_use.Events;
  if (loginType == LoginType::Guest) {
    if (stored == LoginType::Guest)
      return events.SendLoginStartedEvent(AuthState::FRESH_GUEST_LOGIN, AuthReason::START);
    if (stored == LoginType::Facebook)
      return events.SendLoginStartedEvent(AuthState::FACEBOOK_CONNECT, AuthReason::FACEBOOK_STATUS_CHANGED);
  } else {
    if (stored == loginType || GetPrevLoginType(*_use.Runtime->Get()) != loginType) return;
    if (loginType == LoginType::Facebook)
      return events.SendLoginStartedEvent(AuthState::FACEBOOK_DISCONNECT, AuthReason::FACEBOOK_STATUS_CHANGED);
  }
  events.SendLoginStartedEvent(AuthState::UNKNOWN, AuthReason::UNKNOWN);
}

/// The caller's token doesn't reach the call. A login is given up half way only with this controller: nobody would note
/// who is logged in then.
Task<UserServiceResponse> LoginControllerImplementation::LogInBy(Ref<UserService::IAuthenticator> authenticator) {
  return _use.Users->Login(std::move(authenticator), GetCancellationToken());
}

Task<UserServiceResponse> LoginControllerImplementation::TryToLogin(LoginType loginType) {
  if (loginType == LoginType::Guest) return LogInAsGuest();
  if (loginType == LoginType::Apple) {
    auto& apple = static_cast<AppleIdUserLoginRequest&>(*_request);
    auto clientType = _use.ClientTypes->GetClientType(CredentialTypes::Apple);
    return LogInBy(std::make_shared<Authenticators::AppleIdToken>(clientType, apple.AccessToken));
  }
  auto& facebook = static_cast<FacebookUserLoginRequest&>(*_request);
  auto clientType = _use.ClientTypes->GetClientType(CredentialTypes::Facebook);
  if (facebook.IsLimitedLogin)
    return LogInBy(std::make_shared<Authenticators::FacebookLimitedLoginToken>(clientType, facebook.AccessToken));
  return LogInBy(std::make_shared<Authenticators::FacebookAccessToken>(clientType, facebook.AccessToken));
}

Task<UserServiceResponse> LoginControllerImplementation::LogInAsGuest() {
  constexpr int kAttemptsWithToken = 2;
  bool mayUseToken = !_use.Flags->IsActiveFeature(FeaturesID::InstallationTokenForLoginDisabled);
  for (int attempt = 0; mayUseToken && attempt < kAttemptsWithToken; ++attempt) {
    auto response = co_await AttemptAsGuest(true);
    switch (response.Info.Status) {
      using enum ResponseStatus;
      case InternalError:
      case InvalidClientInputException:
      case InstallationTokenGenerationException: break;
      case MissingRequiredClaimsInstallationTokenException:
      case InvalidTokenException:
      case UserDoesNotExistException:
        _use.Events->TrySendLoginErrorEvent(response.Info, LoginType::Guest);
        mayUseToken = false;
        break;
      default: co_return response;
    }
  }
  co_return co_await AttemptAsGuest(false);
}

Task<UserServiceResponse> LoginControllerImplementation::AttemptAsGuest(bool usesInstallationToken) {
  GetCancellationToken().ThrowIfCancelled();
  Mark(&RuntimeData::IsInstallationTokenUsedForLogin, usesInstallationToken);
  auto clientType = _use.ClientTypes->GetClientType(CredentialTypes::Device);
  if (usesInstallationToken) return LogInBy(std::make_shared<Authenticators::InstallationTokenOrDeviceId>(clientType));
  return LogInBy(std::make_shared<Authenticators::StandaloneUserAuthenticator>(clientType));
}

static const char* KindOfUserInfoFailure(const std::exception_ptr& failure) {
  if (As<UserService::UserStatusInactiveException>(failure)) return "UserStatusInactiveException";
  if (As<UserService::TokenExpiredException>(failure)) return "TokenExpiredException";
  if (As<UserService::UserIsBannedException>(failure)) return "UserIsBannedException";
  if (As<Http::ApiResponseException>(failure)) return "ApiResponseException";
  return As<UserService::LoginFailedException>(failure) ? "LoginFailedException" : "Another Exception";
}

/// Its caller doesn't wait long, as the login counts without this. A later answer is saved all the same.
Task<> SaveUserDataControllerImplementation::Running(CancellationToken token) {
  if (!_use.Contexts->IsLoggedIn(false)) co_return;
  try {
    co_await WithTimeout(WithToken(SharedTask<>(FetchAndSave()), token));
  } catch (const TimedOut&) {
    Logger().Warning("The service is slow to say who the user is");
  }
}

Task<> SaveUserDataControllerImplementation::FetchAndSave() {
  auto login = [this] { return std::pair(_use.Device->Get()->UserID, _use.Device->Get()->CredentialType); };
  try {
    auto askedAs = login();
    auto user = co_await _use.Facade->GetUserInfoAsync({});
    if (askedAs == login()) Save(user);  // else another user has logged in meanwhile, or this one in another way
  } catch (const Http::NoResponseException&) {
    Logger().Warning("NoResponseException", std::current_exception());
  } catch (const Error&) {
    Logger().Error(KindOfUserInfoFailure(std::current_exception()), std::current_exception());
  }
}

void SaveUserDataControllerImplementation::Save(const UserService::UserResponse& user) {
  Update(*_use.Device, [&](UnsyncedData& device) {
    if (user.UserId != device.PreviousUserID) device.PreviousUserID = device.UserID;
    device.UserID = user.UserId;
    device.SessionID = user.SessionId;
    device.CredentialType = user.CredentialType;
    device.CredentialValue = user.CredentialValue;
    device.ActiveCredentialTypes = user.ActiveCredentialTypes;
    if (user.CredentialType == CredentialTypes::Device) device.IsForceLinkNeeded = false;
  });
  Logger().Debug("User and Session ID saved");
  Update(*_use.Runtime, [&](RuntimeData& runtime) { runtime.PreviousCredentialType = user.CredentialType; });
}

}  // namespace Common
