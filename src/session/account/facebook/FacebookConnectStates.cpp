/*
 * Decides where a player who wants Facebook goes next. The button state sends a connected player
 * to the menu and any other to the connect state, which picks a reconnect or a new login; the
 * check state sends a player there only when a reconnect is due. The device's record and the
 * limited login service decide, and the routes build the next step.
 */
#include "session/account/facebook/FacebookConnectStates.h"

#include "engine/scene/LinkFields.h"
#include "engine/ui/Button.h"
#include "framework/states/ICoreState.h"
#include "session/login/api/UserService.h"

namespace Common::Account {

Task<StackInstruction> FacebookSignInStateImplementation::RunningForResult(CancellationToken token) {
  if (!_use.Online->IsOnline()) {
    co_await Children().RunToDispose(_use.Alert, NativeAlertConfig::NoInternet(), {.Token = token});
    co_return GoBackTo<ICoreState>();
  }
  bool isConnected = _use.Device->Get()->CredentialType == CredentialTypes::Facebook;
  co_return isConnected ? _use.Routes->Menu(Payload()) : _use.Routes->Connect(Payload());
}

void FacebookConnectView::Describe(Fields<FacebookConnectView>& f) {
  f.Base<ClosableWindow>();
  f("_facebookConnectButton", &FacebookConnectView::_facebookConnectButton);
}

void FacebookConnectView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_facebookConnectButton, OnConnectButtonClick);
}

Task<> FacebookConnectStateImplementation::OnOpen(CancellationToken token) {
  // Without the invitation there is no window, and the login is chosen at once.
  if (!Payload().IsFirstConnect) co_return co_await TryConnectToFacebook();
  co_await OpenWindow(FacebookConnectView::TemplateKey, Payload().TargetTransform, token);
  // Needs the view, so it has to follow the opening of the window.
  OnTap(View().OnConnectButtonClick, &FacebookConnectStateImplementation::TryConnectToFacebook);
}

Task<> FacebookConnectStateImplementation::TryConnectToFacebook() {
  if (!_use.Online->IsOnline()) {
    // A tap brings no token, so the state's own one is used.
    co_await Children().RunToDispose(_use.Alert, NativeAlertConfig::NoInternet(), {.Token = GetCancellationToken()});
    Complete(GoBackTo<ICoreState>());
  } else if (_use.Device->Get()->IsUserBanned) {
    GoToPreviousState();
  } else if (auto kind = KindToReconnectWith(*_use.LimitedLogin, *_use.Device->Get())) {
    Complete(_use.Routes->Reconnect(Payload(), *kind));
  } else {
    Complete(_use.Routes->Login({Payload(), KindOfNewLogin(*_use.LimitedLogin)}));
  }
}

Task<StackInstruction> FacebookLimitedLoginCheckState::RunningForResult(CancellationToken) {
  auto& device = *_use.Device->Get();
  // Tests whether a kind is present, not which one: Classic and Limited both make it due.
  bool isDue = !device.IsUserBanned && KindToReconnectWith(*_use.LimitedLogin, device);
  co_return isDue ? _use.Routes->Connect(Payload()) : StateMachineTools::GoBack();
}

}  // namespace Common::Account
