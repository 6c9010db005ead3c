/*
 * Takes the player from a stored login failure to a popup and back. The chain's state reads
 * IsLoginFailed from the device's record and either goes to the popup or steps back. Closing the
 * popup clears the flag, so the next pass steps back unless another failure has been stored.
 */
#include "session/login/failed/LoginFailedStates.h"

#include "framework/states/ICoreState.h"
#include "map/hub/api/MapChain.h"
#include "session/login/LoginInstallers.h"

namespace Features::LoginFailed {

Task<> LoginFailedStateImplementation::OnInitialize(CancellationToken) {
  if (_device->Get()->IsLoginFailed) {
    Complete(GoTo(_popup).IgnoreInHistory().WithoutPayload());
  } else {
    GoToPreviousState();
  }
  return {};
}

Task<> LoginFailedPopupState::OnOpen(CancellationToken token) {
  co_await OpenWindow("LoginFailedPopup", _use.Background->BackgroundCanvasTransform(), token);
  OnTap(View().ContinueClicked(), &LoginFailedPopupState::OnClose);
  OnTap(View().SupportClicked(), &LoginFailedPopupState::AskForSupport);
  // Set only after the window has opened: if opening throws, the record isn't left blocked by a
  // popup that nobody can close.
  Common::Update(*_use.Device, [](auto& device) { device.IsLoginBlocked = true; });
}

Task<> LoginFailedPopupState::AskForSupport() {
  try {
    auto answer = co_await Children().RunToDisposeForResult(
        _use.Alert, Common::NativeAlertConfig::ContactSupportConfirm(), {.Token = GetCancellationToken()});
    // Any other answer leaves the popup open and the flags as they are.
    if (answer != Engine::AlertAnswer::Positive) co_return;
    _use.Support->RequestToServiceNow(Compliance::ContactSupportOrigin::SelfExclusion);
  } catch (const Error&) {
    // The popup stays open after a failure, so the player can try again or continue.
    co_return Logger().Warning("The support was not reached", std::current_exception());
  }
  co_await OnClose();
}

Task<> LoginFailedPopupState::OnClose() {
  // One update clears all three flags, before the state completes, so what follows already finds
  // the login unblocked.
  Common::Update(*_use.Device,
                 [](auto& device) { device.IsLoginFailed = device.IsUserBanned = device.IsLoginBlocked = false; });
  Complete(GoBackTo<Common::ICoreState>());
  return {};
}

}  // namespace Features::LoginFailed

void Common::InstallLoginFailed(Container& container) {
  using namespace Features::LoginFailed;
  Engine::RegisterComponents<LoginFailedPopupView>();
  container.Bind<LoginFailedStateImplementation>().As<LoginFailedState>();
  container.Bind<LoginFailedPopupState>();
  Features::Hub::JoinMapChain<LoginFailedState>(container, "LoginFailedState");
}
