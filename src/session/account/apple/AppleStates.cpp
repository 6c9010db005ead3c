/*
 * Runs the Apple flow as states that hand each other their data in payloads. The button state gets
 * an identity token and wraps it in a login request, which goes through the evaluation state to
 * the confirm state. That one connects the identity, logs in and leaves by the account switch;
 * signing out leaves the same way. Both read the device's credential type before and after the
 * login changes, because the account switch is told of the two.
 */
#include "session/account/apple/AppleStates.h"

#include "base/Timeout.h"
#include "framework/states/ICoreState.h"
#include "presentation/localization/Terms.h"
#include "session/account/FailedLogin.h"
#include "session/account/apple/AccountSwitch.h"

namespace Common::Account {

namespace AppleTerms = Localization::SettingsPopup;

static Task<std::string> AppleTitle() { return GetTranslation(AppleTerms::AppleConnect_Title); }

Task<StackInstruction> AppleSignInStateImplementation::RunningForResult(CancellationToken token) {
  if (!_use.Apple->IsCurrentPlatformSupported()) co_return GoBack();
  if (!_use.Online->IsOnline()) {
    co_await Children().RunToDispose(_use.Alert, NativeAlertConfig::NoInternet(), {.Token = token});
    // Goes all the way back to the core state, not one step as on an unsupported platform.
    co_return GoBackTo<ICoreState>();
  }
  // A valid saved credential alone isn't enough. A guest on a device that still holds one goes on
  // to sign in, because the device's own login must be Apple's as well.
  auto check = co_await _use.Apple->CheckCredentials(token);
  if (check.IsSuccess && IsAppleUser()) co_return ConnectedPopup();

  ConnectingLoader loader(*this, _use.Loader);
  auto result = co_await AskApple(token);
  if (result.IsCancelled) co_return GoBack();
  if (!result.IsSuccess) {
    Logger().Error("Failed sign in with AppleSignIn: " + result.Error);
    co_return GoToFailedLogin(*_use.Device, _use.LoginFailed);
  }
  auto request =
      std::make_shared<AppleIdUserLoginRequest>(result.IdentityToken, AuthReason::START, AuthState::FRESH_APPLE_LOGIN);
  // The way on to the confirm state is built first, since it travels inside the payload of the
  // evaluation. Both hold the same request object.
  auto confirm = GoTo(_use.Confirm).IgnoreInHistory().WithPayload({Payload(), request});
  co_return GoTo(_use.Evaluate).IgnoreInHistory().WithPayload({request, confirm});
}

bool AppleSignInStateImplementation::IsAppleUser() const {
  return _use.Device->Get()->CredentialType == CredentialTypes::Apple;
}

StackEntry AppleSignInStateImplementation::ConnectedPopup() {
  auto signOut = GoTo(_use.SignOut).IgnoreInHistory().WithPayload(Payload());
  return GoTo(_use.Popup)
      .IgnoreInHistory()
      .WithPayload(GenericPopupRequest::AppleConnectedPopupRequest(
          Payload(), AppleTitle(), GetTranslation(AppleTerms::AppleConnect_ConnectedText), signOut));
}

Task<AppleSignInResult> AppleSignInStateImplementation::AskApple(CancellationToken token) {
  try {
    if (IsAppleUser()) {
      auto quick = co_await _use.Apple->AttemptQuickLogin(token);
      // A quick login that fails without a cancel falls through to the full sign-in. A cancel is
      // returned as it is, so that the player isn't asked twice.
      if (quick.IsSuccess || quick.IsCancelled) co_return quick;
    }
    co_return co_await _use.Apple->SignIn(token);
  } catch (const Error& error) {
    // A thrown error counts as not cancelled, so the caller shows the failed login and doesn't
    // quietly go back.
    co_return AppleSignInResult::FromError(error.what(), false);
  }
}

Task<StackInstruction> AppleSignInConfirmState::RunningForResult(CancellationToken token) {
  auto parent = Payload().TargetTransform;
  // Must be read before the login, which may change the device's record.
  auto credentialFrom = _use.Device->Get()->CredentialType;
  auto status = co_await ConnectAndLogIn(token);
  token.ThrowIfCancelled();
  // An empty status also differs from Success, so a missing answer enters here too.
  if (status != ResponseStatus::Success) {
    // Only an answered refusal deletes the saved credential; after a timeout it stays for the next
    // attempt.
    if (status) _use.Apple->DeleteCredentials();
    // Three ways out: no status and UserIsSelfExcluded both lead to the failed login, and any
    // other refusal goes back.
    if (status && status != ResponseStatus::UserIsSelfExcluded) co_return GoBack();
    co_return GoToFailedLogin(*_use.Device, _use.LoginFailed);
  }
  _use.Facebook->SignOut();
  auto switched = AccountSwitchData::FromUserAction(parent, credentialFrom, _use.Device->Get()->CredentialType);
  auto popup = GenericPopupRequest::AppleLoggedInPopupRequest(parent, AppleTitle(),
                                                              GetTranslation(AppleTerms::AppleConnect_LoggedIn));
  co_await Children().RunToDispose(_use.Popup, popup, {.Token = token});
  co_return GoTo(_use.AccountSwitch).IgnoreInHistory().WithPayload(switched);
}

Task<std::optional<ResponseStatus>> AppleSignInConfirmState::ConnectAndLogIn(CancellationToken token) {
  try {
    // Declared outside the block so that the answer outlives the loader, which is gone before the
    // sign-in starts.
    BaseUserConnectResponse connect(ResponseStatus::InternalError);
    {
      ConnectingLoader loader(*this, _use.Loader);
      auto connecting = Children().RunForQuickResult(_use.Connect, Payload().Request, token);
      connect = co_await WithTimeout(std::move(connecting), kLongestStep);
    }
    if (connect.Status == ResponseStatus::Success) {
      co_return (co_await Children().RunForQuickResult(_use.SignIn, Payload().Request, token)).Info.Status;
    }
    Logger().Error("Failed connect attempt with AppleSignIn");
  } catch (const Error&) {
    // Lets a cancelled run end as cancelled and not as a failed login.
    token.ThrowIfCancelled();
    Logger().Error("Failed login attempt with AppleSignIn");
  }
  co_return std::nullopt;
}

Task<StackInstruction> AppleSignOutState::RunningForResult(CancellationToken token) {
  auto credentialFrom = _use.Device->Get()->CredentialType;
  {
    ConnectingLoader loader(*this, _use.Loader);
    co_await Children().RunToDispose(_use.Logout, {}, {.Token = token});
  }
  // Stands before the cancel check, so that a cancel during the popup or just after the logout
  // can't leave the credential behind.
  _use.Apple->DeleteCredentials();
  token.ThrowIfCancelled();
  auto switched = AccountSwitchData::FromUserAction(Payload(), credentialFrom, _use.Device->Get()->CredentialType);
  auto popup = GenericPopupRequest::AppleLoggedOutPopupRequest(Payload(), AppleTitle(),
                                                               GetTranslation(AppleTerms::AppleConnect_LoggedOut), {});
  co_await Children().RunToDispose(_use.Popup, popup, {.Token = token});
  co_return GoTo(_use.AccountSwitch).IgnoreInHistory().WithPayload(switched);
}

}  // namespace Common::Account
