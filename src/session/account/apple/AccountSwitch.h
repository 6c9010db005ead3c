#pragma once
#include "framework/states/BaseStateMachineDecorator.h"
#include "presentation/flows/Loader.h"
#include "session/account/apple/AppleStates.h"

namespace Common::Account {

/// The credentials are CredentialTypes.
struct AccountSwitchData {
  static AccountSwitchData FromUserAction(PopupParent parent, std::string credentialFrom, std::string credentialTo) {
    return {parent, std::move(credentialFrom), std::move(credentialTo)};
  }
  static AccountSwitchData FromCredentialRevoked(PopupParent parent) {
    return {parent, CredentialTypes::Apple, CredentialTypes::Device, true};
  }
  PopupParent Transform;
  std::string CredentialFrom, CredentialTo;
  bool Revoked = false;
};

/// Tells a player who has left an Apple account, or a guest who has entered one. After a revocation it asks whether to
/// sign in again.
class AccountSwitchState : public KeepsPayload<State<AccountSwitchData>> {
 public:
  AccountSwitchState(Factory<GenericPopupStateWithBackground> popup, Factory<AppleSignInState> signIn,
                     Factory<AppleSignOutState> signOut)
      : _popup(std::move(popup)), _signIn(std::move(signIn)), _signOut(std::move(signOut)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  GenericPopupRequest AccountSwitchedRequest() const;
  GenericPopupRequest LogoutConfirmRequest() const;

  Factory<GenericPopupStateWithBackground> _popup;
  Factory<AppleSignInState> _signIn;
  Factory<AppleSignOutState> _signOut;
};

/// Brings a revocation onto the map: at once when the hub is alone, else when the running state has stopped.
class AccountSwitchStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  AccountSwitchStateMachineDecorator(Ref<CredentialRevokedNotifier> notifier, Ref<IOverlayCanvas> canvas,
                                     Factory<AccountSwitchState> state)
      : _notifier(std::move(notifier)), _canvas(std::move(canvas)), _state(std::move(state)) {}
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override;

 protected:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override;

 private:
  void TryShow();

  Ref<CredentialRevokedNotifier> _notifier;
  Ref<IOverlayCanvas> _canvas;
  Factory<AccountSwitchState> _state;
};

}  // namespace Common::Account
