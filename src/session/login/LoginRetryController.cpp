#include "session/login/LoginRetryController.h"

namespace Common {

Task<> LoginRetryController::OnInitialize(CancellationToken) {
  auto device = _use.Device->Get();
  _lastUserId = device->UserID;
  _loginType = LoginEventTools::GetLoginTypeFromUnsyncedData(*device);
  return {};
}

Task<ResponseStatus> LoginRetryController::RunningForResult(CancellationToken token) {
  SendLoginStartedEvent();
  auto response = co_await _use.Users->Relogin(token);
  token.ThrowIfCancelled();
  if (response.Info != ResponseStatus::Success) co_return co_await HandleFailure(response.Info, token);

  if (_loginType == LoginType::Facebook && _use.FacebookProfile) {
    co_await Children().RunToDispose(*_use.FacebookProfile, {}, {.Token = token});
  }
  if (_use.ForceLink) co_await Children().RunToDispose(*_use.ForceLink, {}, {.Token = token});
  token.ThrowIfCancelled();
  _use.Events->SendLoginSuccessEvent(_lastUserId, _loginType);
  co_await Children().RunToDispose(_use.SaveUserData, {}, {.Token = token});
  co_return ResponseStatus::Success;
}

void LoginRetryController::SendLoginStartedEvent() const {
  using enum AuthState;
  if (_loginType == LoginType::Apple) return _use.Events->SendLoginStartedEvent(UNKNOWN, AuthReason::UNKNOWN);
  auto asGuest =
      _use.Device->Get()->CredentialType == CredentialTypes::Device ? VALID_TOKEN_GUEST_LOGIN : FRESH_GUEST_LOGIN;
  _use.Events->SendLoginStartedEvent(_loginType == LoginType::Facebook ? VALID_TOKEN_FACEBOOK_LOGIN : asGuest,
                                     AuthReason::START);
}

Task<ResponseStatus> LoginRetryController::HandleFailure(Response failure, CancellationToken token) {
  _use.Events->TrySendLoginErrorEvent(failure, _loginType);
  Logger().Warning("Received error for userId " + _lastUserId + " with loginType " + ToText(_loginType) + " status " +
                   failure.ToString());
  if (failure != ResponseStatus::LoginFailedException) co_return failure.Status;
  auto request = std::make_shared<GuestUserLoginRequest>(AuthReason::START, AuthState::FRESH_GUEST_LOGIN);
  auto login = co_await Children().RunForResult(_use.Login, request, {.Token = token});
  co_return login.Value ? login.Value->Info.Status : failure.Status;
}

}  // namespace Common
