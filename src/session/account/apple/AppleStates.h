/*
 * Declares the states of the Apple flow and what each one needs to run. The button state either
 * offers to sign out or prepares a login request, the confirm state carries that request out, and
 * the sign-out state undoes the login. They share the sign-in manager, which holds the saved
 * credential, and the device's record, which tells how the player is logged in now. The two can
 * disagree, so the states ask both.
 */
#pragma once
#include "common/flags/IUserOnlineStatusProvider.h"
#include "presentation/windows/alerts/NativePopupController.h"
#include "presentation/windows/popups/GenericPopupController.h"
#include "presentation/windows/popups/PopupStates.h"
#include "session/account/apple/AppleSignInManager.h"
#include "session/account/facebook/FacebookAccount.h"
#include "session/account/link/EvaluateUserProgressState.h"
#include "session/account/link/SignInController.h"

namespace Common::Account {

// Declared only by name, since this header does no more than mention it inside a Factory.
class AccountSwitchState;

struct AppleSignInConfirmPayload {
  // Parent of the popup after the login, and handed on to the account switch.
  PopupParent TargetTransform;
  Ref<IUserLoginRequest> Request;  ///< with the identity token
};

/// Connects the Apple identity where it can be, and logs in with it.
class AppleSignInConfirmState : public KeepsPayload<State<AppleSignInConfirmPayload>> {
 public:
  struct Needs {
    Ref<AppleSignInManager> Apple;
    Ref<FacebookAccount> Facebook;
    // Read before and after the login to tell the account switch what changed.
    Ref<IRepository<UnsyncedData>> Device;
    Factory<ConnectLoginController> Connect;
    // Runs only after Connect has answered Success, and with the same request.
    Factory<SignInController> SignIn;
    Factory<GenericPopupController> Popup;
    Factory<AccountSwitchState> AccountSwitch;
    Factory<LoginFailedState> LoginFailed;
    Factory<LoaderController> Loader;
  };
  explicit AppleSignInConfirmState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  /// None where no login was answered.
  Task<std::optional<ResponseStatus>> ConnectAndLogIn(CancellationToken token);

  Needs _use;
};

/// Back to the device's guest.
class AppleSignOutState : public KeepsPayload<State<PopupParent>> {
 public:
  struct Needs {
    Ref<AppleSignInManager> Apple;
    Ref<IRepository<UnsyncedData>> Device;
    // Run to its end under the loader before the saved credential is deleted.
    Factory<LogoutController> Logout;
    Factory<GenericPopupController> Popup;
    Factory<AccountSwitchState> AccountSwitch;
    Factory<LoaderController> Loader;
  };
  explicit AppleSignOutState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  Needs _use;
};

/// Stands behind the Apple buttons: offers an Apple player to sign out, and asks Apple for any other's identity.
class AppleSignInStateImplementation : public KeepsPayload<AppleSignInState> {
 public:
  struct Needs {
    Ref<AppleSignInManager> Apple;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<IUserOnlineStatusProvider> Online;
    Factory<NativePopupController> Alert;
    // A state to go to, not a child to wait for as in the other two classes; the sign-out entry
    // travels in its request.
    Factory<GenericPopupStateWithBackground> Popup;
    Factory<EvaluateUserProgressState> Evaluate;
    // Not entered from here directly: its entry is given to Evaluate.
    Factory<AppleSignInConfirmState> Confirm;
    Factory<AppleSignOutState> SignOut;
    Factory<LoginFailedState> LoginFailed;
    Factory<LoaderController> Loader;
  };
  explicit AppleSignInStateImplementation(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  // Asks the device's record, not the credential saved by the manager.
  bool IsAppleUser() const;
  StackEntry ConnectedPopup();
  // Turns a thrown Error into a failed result, so the caller has only results to check.
  Task<AppleSignInResult> AskApple(CancellationToken token);

  Needs _use;
};

}  // namespace Common::Account
