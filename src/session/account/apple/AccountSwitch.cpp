/*
 * Tells the player on the map that the account has changed. The decorator looks for a noted switch
 * when the machine starts, when one is announced and after a state has stopped; it consumes the
 * note and shows AccountSwitchState, which picks a popup or goes back.
 */
#include "session/account/apple/AccountSwitch.h"

#include "presentation/localization/Terms.h"

namespace Common::Account {

Task<StackInstruction> AccountSwitchState::RunningForResult(CancellationToken) {
  auto& change = Payload();
  bool isToApple = change.CredentialTo == CredentialTypes::Apple;
  // Apple to Device sets hasLeftApple, and Device to Apple sets hasGuestEntered. Apple to Apple,
  // or a third type to Apple, sets neither and shows no popup.
  bool hasLeftApple = change.CredentialFrom == CredentialTypes::Apple && !isToApple;
  bool hasGuestEntered = change.CredentialFrom == CredentialTypes::Device && isToApple;
  if (!hasLeftApple && !hasGuestEntered) co_return GoBack();
  auto request = hasLeftApple && change.Revoked ? LogoutConfirmRequest() : AccountSwitchedRequest();
  co_return GoTo(_popup).IgnoreInHistory().WithPayload(request);
}

GenericPopupRequest AccountSwitchState::AccountSwitchedRequest() const {
  return {Payload().Transform,
          GetTranslation(Localization::SettingsPopup::AppleConnect_Title),
          GetTranslation(Localization::CommonTerms::Common_AccountSwitch_Body),
          {PopupButtonConfiguration::GoldOk()},
          PopupClosing::CloseButtonAndBackdrop,
          GenericPopupRequest::DefaultPopupWidth};
}

// Only the buttons close this popup, so the player has to choose: Cancel leads to the sign-out
// state, Ok to a new sign-in.
GenericPopupRequest AccountSwitchState::LogoutConfirmRequest() const {
  auto parent = Payload().Transform;
  PopupButtonConfiguration cancel{Localization::CommonTerms::Common_Cancel, GenericPopupButtonColors::Red};
  cancel.ControllerInfo = StateMachineTools::GoTo(_signOut).IgnoreInHistory().WithPayload(parent);
  PopupButtonConfiguration ok{Localization::CommonTerms::Common_Ok};
  ok.ControllerInfo = StateMachineTools::GoTo(_signIn).IgnoreInHistory().WithPayload(parent);
  return {parent,
          GetTranslation(Localization::SettingsPopup::AppleConnect_Title),
          GetTranslation(Localization::CommonTerms::Common_ReLogin_Apple_Body),
          {cancel, ok},
          PopupClosing::ButtonsOnly};
}

Task<> AccountSwitchStateMachineDecorator::OnInitialize(IStackController* machine, CancellationToken token) {
  co_await BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
  // A switch noted before this listener existed raises no event here, so it is looked up once.
  TryShow();
  Listen(_notifier->AccountSwitched, [this] {
    // Otherwise the note stays unconsumed, and OnAfterStop finds it.
    if (_stackController->StackSize() == 1 && !_stackController->HasPendingSwitch()) TryShow();
  });
}

Task<> AccountSwitchStateMachineDecorator::OnAfterStop(Ref<ControllerBase>, const StateStack&) {
  TryShow();
  return {};
}

void AccountSwitchStateMachineDecorator::TryShow() {
  if (!_notifier->IsAccountSwitched()) return;
  // Consumed before the state is shown, or the next state to stop would bring the same popup
  // again.
  _notifier->ConsumeAccountSwitch();
  _stackController->ShowNow(StateMachineTools::GoTo(_state).IgnoreInHistory().WithPayload(
      AccountSwitchData::FromCredentialRevoked(_canvas->Transform())));
}

}  // namespace Common::Account
