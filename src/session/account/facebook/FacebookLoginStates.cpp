/*
 * Carries a Facebook login from the SDK to the player's account, and ends it again. The login
 * state gets a token, wraps it in a request and answers with the progress evaluation, whose next
 * state is the confirmation holding the same request. The confirmation connects the identity or
 * signs in with it, and records the login on the device only after that succeeds. The logout
 * leaves Facebook first and then runs the guest login.
 */
#include "session/account/facebook/FacebookLoginStates.h"

#include "base/Timeout.h"
#include "framework/states/ICoreState.h"
#include "session/account/FailedLogin.h"
#include "session/login/api/LoginEvents.h"

namespace Common::Account {

Task<StackInstruction> FacebookLoginState::RunningForResult(CancellationToken token) {
  if (!_use.Sdk->IsInitialized()) co_return GoBack();
  ConnectingLoader loader(*this, _use.Loader);
  auto result = co_await TryFacebookUserLogin(token);
  // The login controller turns a cancelled run into a time-out status, so without this check a
  // cancelled state would go on to the failed login.
  token.ThrowIfCancelled();
  if (result.Status == FacebookLoginStatus::Success) {
    Logger().Debug("Facebook login completed with success");
    co_return GetEvaluateUserProgressState(std::move(result.Token));
  }
  auto failure = "Failed Facebook login attempt. Reason " + ToText(result.Status);
  // Cancelling is the player's choice and leads back to the core state; a time-out or an error
  // shows the failed login instead.
  if (result.Status == FacebookLoginStatus::CanceledByUser) {
    Logger().Debug(failure);
    co_return GoBackTo<ICoreState>();
  }
  Logger().Error(failure);
  co_return GoToFailedLogin(*_use.Device, _use.LoginFailed);
}

Task<FacebookLoginResult> FacebookLoginState::TryFacebookUserLogin(CancellationToken token) {
  try {
    if (Payload().IsNeedLogoutFromFacebook) _use.Account->SignOut();
    if (Payload().Kind == FacebookLoginKind::Classic) {
      // Cleared before the SDK is asked, whereas a limited login is noted only once the
      // confirmation has succeeded.
      Update(*_use.Device, [](UnsyncedData& device) { device.IsUsedFacebookLimitedLogin = false; });
      if (_use.Sdk->IsLoggedIn()) _use.Sdk->RefreshCurrentAccessToken();
    }
    co_return co_await Children().RunForQuickResult(_use.Login, Payload().Kind, token);
  } catch (const Error&) {
    co_return {FacebookLoginStatus::FailedWithError};
  }
}

StackEntry FacebookLoginState::GetEvaluateUserProgressState(std::string facebookToken) {
  auto request =
      std::make_shared<FacebookUserLoginRequest>(std::move(facebookToken), Payload().Kind == FacebookLoginKind::Limited,
                                                 AuthReason::START, AuthState::FRESH_FACEBOOK_LOGIN);
  auto confirm = GoTo(_use.Confirm).IgnoreInHistory().WithPayload({Payload(), request});
  return GoTo(_use.Evaluate).IgnoreInHistory().WithPayload({request, confirm});
}

Task<StackInstruction> FacebookConfirmLoginState::RunningForResult(CancellationToken token) {
  auto& login = Payload().Login;
  auto response = co_await ConnectOrLogIn(token);
  token.ThrowIfCancelled();
  if (response == ResponseStatus::Success) {
    Update(*_use.Device, [&](UnsyncedData& device) {
      device.IsFirstFacebookConnection = false;
      device.IsUsedFacebookLimitedLogin = login.Kind == FacebookLoginKind::Limited;
    });
    _use.Saves->RequestSave();  // a start that doesn't know of the login would drop the account's name and picture
    co_return _use.Routes->LoggedIn(login.Connect.TargetTransform);
  }
  if (response.StatusCode == LoginErrorCodes::UserShouldReauthenticateToFacebook) {
    co_return _use.Routes->Reconnect(login.Connect, login.Kind);
  }
  _use.Account->SignOut();
  Logger().Error("Failed login through facebook. Result from controller:" + response.ToString());
  co_return GoToFailedLogin(*_use.Device, _use.LoginFailed);
}

Task<Response> FacebookConfirmLoginState::ConnectOrLogIn(CancellationToken token) {
  try {
    {
      // The inner block takes this loader down before the sign-in, which shows its own and hides
      // it for the age question.
      ConnectingLoader loader(*this, _use.Loader);
      co_await Children().RunToDispose(_use.Gather, {}, {.Token = token});
      auto connecting = Children().RunForQuickResult(_use.Connect, Payload().Request, token);
      auto connect = co_await WithTimeout(std::move(connecting), kLongestStep);
      if (connect.IsConfirmed) co_return Response();
      // Success without a confirmation is an answer too: the identity can't join this account, so
      // the sign-in below follows.
      if (connect.Status != ResponseStatus::Success) co_return {connect.Status, -1};
    }
    co_return (co_await Children().RunForQuickResult(_use.SignIn, Payload().Request, token)).Info;
  } catch (const Error&) {  // logged where it failed
    co_return Response::InternalError();
  }
}

Task<StackInstruction> FacebookLogoutState::RunningForResult(CancellationToken token) {
  ConnectingLoader loader(*this, _use.Loader);
  _use.Account->SignOut();
  co_await Children().RunToDispose(_use.Logout, {}, {.Token = token});
  // Reached even when the guest login failed, since the logout controller swallows that error.
  Update(*_use.Device, [](UnsyncedData& device) { device.IsUsedFacebookLimitedLogin = false; });
  co_return _use.Routes->LoggedOut(Payload());
}

}  // namespace Common::Account
