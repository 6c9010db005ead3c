#include "session/login/LoginEventSenders.h"

#include "common/texts/UpperCaseGuid.h"
#include "session/login/api/UserService.h"

namespace Common {

Task<> LoginEventSender::Initialize() {
  _quit = _use.Lifecycle->ApplicationQuit.Subscribe([this] { SendLoginDisabledEvent("EXIT"); });
  return {};
}

// The balance and the online status are among the fields of every event.
EventStream::Event LoginEventSender::Create(const char* name) const {
  return _use.Events->Create(name, NewUpperCaseGuid());
}

void LoginEventSender::SendLoginStartedEvent(AuthState auth, AuthReason reason) {
  _use.Stream->SendAuthorized(Create("zeb_login_started")
                                  .With("login_type", auth == AuthState::UNKNOWN ? "" : ToText(auth))
                                  .With("reason", reason == AuthReason::UNKNOWN ? "" : ToText(reason)));
  _use.Stream->Flush();
}

void LoginEventSender::SendLoginSuccessEvent(const std::string& previousUserId, LoginType loginType) {
  _use.Stream->SendAuthorized(Create("zeb_login_success")
                                  .With("device_model", _use.DeviceInfo->GetDeviceModelName())
                                  .With("device_name", _use.DeviceInfo->GetDeviceName())
                                  .With("is_apple", loginType == LoginType::Apple)
                                  .With("is_facebook", loginType == LoginType::Facebook)
                                  .With("platform_id", std::to_string(int(_use.DeviceInfo->GetPlatformType())))
                                  .With("previous_zeb_user_id", previousUserId)
                                  .With("zeb_user_id", _use.Device->Get()->UserID)
                                  .With("sn_type_id", int(loginType == LoginType::Facebook)));
  _use.Stream->Flush();
}

void LoginEventSender::TrySendLoginErrorEvent(const Response& response, LoginType loginType) {
  auto code = response.StatusCode;
  if (response == ResponseStatus::NoInternetException) SendLoginDisabledEvent("NETWORK_UNAVAILABLE");
  if (code == LoginErrorCodes::InvalidSessionToken) SendLoginDisabledEvent("SESSION_INVALID");
  if (code == LoginErrorCodes::UnknownError) {
    SendLoginDisabledEvent("ERROR");
  } else if (loginType == LoginType::Apple) {
    SendLoginDisabledEvent(code == LoginErrorCodes::TokenHasExpired ? "APPLE_CONNECT_EXPIRED" : "APPLE_CONNECT_FAILED");
  } else if (code == LoginErrorCodes::UserShouldReauthenticateToFacebook) {
    SendLoginDisabledEvent("FACEBOOK_NEED_REAUTHENTICATE");
  }
  _use.Stream->SendAsync(Create("zeb_login_error")
                             .With("error", code)
                             .With("reason", LoginEventTools::GetAuthErrorReason(response, loginType)));
  _use.Stream->Flush();
}

void LoginEventSender::SendLoginDisabledEvent(const char* reason) const {
  _use.Stream->SendAsync(Create("zeb_login_disabled").With("reason", reason));
  _use.Stream->Flush();
}

void ForceLinkEventSender::SendForceLinkSuccessEvent() {
  Send(_use.Events->Create("force_link_success").With("previous_user_id", _use.Device->Get()->PreviousUserID));
}

void ForceLinkEventSender::SendForceLinkFailedEvent(bool isStandaloneLinked, bool isInstallationTokenLinked) {
  Send(_use.Events->Create("force_link_failed")
           .With("failed_installation_token", int(!isInstallationTokenLinked))
           .With("failed_standalone_token", int(!isStandaloneLinked)));
}

void ForceLinkEventSender::SendForceLinkSkipped() { Send(_use.Events->Create("force_link_skipped")); }

void ForceLinkEventSender::Send(EventStream::Event event) const {
  event.With("on_app_upd", int(_use.Migrator->WasApplicationUpdated()))
      .With("sn", _use.Device->Get()->CredentialType == CredentialTypes::Apple ? "Apple" : "Facebook");
  _use.Stream->SendAuthorized(std::move(event));
  _use.Stream->Flush();
}

}  // namespace Common
