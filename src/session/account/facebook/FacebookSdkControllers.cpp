/*
 * Wraps the Facebook SDK in controllers for its initialization, its part in the start of the
 * services, and a single login. The start runs the initialization first, because everything after
 * it talks to the SDK. A login races against a watcher that shares its cancellation source, so
 * whichever ends first stops the other.
 */
#include "session/account/facebook/FacebookSdkControllers.h"

#include "base/FrameLoop.h"
#include "base/Guid.h"
#include "session/login/api/UserService.h"

namespace Common::Account {

Task<> FacebookInitController::OnInitialize(CancellationToken token) {
  return _sdk->IsInitialized() ? Task<>() : _sdk->Init(std::move(token));
}

Task<> FacebookInitController::Running(CancellationToken) {
  // An initialization can end without an exception and still leave the SDK unready; throwing here
  // keeps the start from going on.
  if (!_sdk->IsInitialized()) throw FacebookIsNotInitializedException();
  _sdk->ActivateApp();
  return {};
}

Task<> FacebookStartController::Running(CancellationToken token) {
  co_await Children().RunToDispose(_use.Init, {}, {.Token = token});
  token.ThrowIfCancelled();
  PrivacyUpdate();
  Listen(_use.Policy->OnAccept, &FacebookStartController::PrivacyUpdate);
  if (!_use.Sdk->IsLoggedIn()) co_return;
  _use.Sdk->RefreshCurrentAccessToken();
  // An SDK login with any other credential type on the device was never confirmed, so it is
  // dropped with its pictures.
  if (_use.Device->Get()->CredentialType == CredentialTypes::Facebook) co_return;
  Logger().Warning("Logged out from facebook because login flow not complete.");
  _use.Sdk->LogOut();
  _use.Pictures->DeleteImages(false);
}

void FacebookStartController::PrivacyUpdate() {
  _use.Sdk->SetTrackingEnabled(_use.Policy->PrivacyPolicyState() != PrivacyPolicyState::AnyNotAccepted);
}

Task<> FacebookLoginController::OnInitialize(FacebookLoginKind kind, CancellationToken) {
  _kind = kind;
  Listen(_lifecycleNotifier->ApplicationFocuses, [this](bool isFocused) { _isInForeground = isFocused; });
  return {};
}

Task<FacebookLoginResult> FacebookLoginController::RunningForResult(CancellationToken token) {
  const std::vector<std::string> permissions{"public_profile"};
  bool isLimited = _kind == FacebookLoginKind::Limited;
  auto login = CancellationSource::Linked({token});
  TimeOutCancelInForeground(login).Forget();
  Engine::FacebookLoginAnswer answer;
  try {
    answer = co_await (isLimited ? _sdk->LogInLimited(permissions, NewGuid(), login.Token())
                                 : _sdk->LogIn(permissions, login.Token()));
  } catch (const OperationCanceled&) {
    co_return {FacebookLoginStatus::FailedWithTimeout};
  }
  login.Cancel();  // ends the watcher
  auto& received = isLimited ? answer.AuthenticationToken : answer.AccessToken;
  // Checked before the token, since a cancelled login would otherwise pass for an error with an
  // empty token.
  if (!_sdk->IsLoggedIn()) co_return {FacebookLoginStatus::CanceledByUser};
  co_return {received.empty() ? FacebookLoginStatus::FailedWithError : FacebookLoginStatus::Success, received};
}

Task<> FacebookLoginController::TimeOutCancelInForeground(CancellationSource login) {
  auto token = GetCancellationToken(login.Token());
  // Adds up frame times, not clock time: a minute on the SDK's screen adds nothing, while 150
  // counted frames of 1/30 s use up the 5 seconds.
  for (double elapsed = 0; elapsed < TimeOutSec;) {
    co_await NextFrame(token);
    if (_isInForeground && !_sdk->IsAsking()) elapsed += FrameLoop::Main().Delta(Clock::Unscaled);
  }
  login.Cancel();
}

}  // namespace Common::Account
