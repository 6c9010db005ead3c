#pragma once
#include "common/player/repositories/SaveNotifier.h"
#include "session/account/facebook/FacebookGatherLoginInfoController.h"
#include "session/account/facebook/FacebookRoutes.h"
#include "session/account/facebook/FacebookSdkControllers.h"
#include "session/account/link/EvaluateUserProgressState.h"
#include "session/account/link/SignInController.h"

// From the login with the SDK to the player's account, and out again.

namespace Common::Account {

struct FacebookConfirmLoginPayload {
  FacebookLoginPayload Login;
  Ref<IUserLoginRequest> Request;  ///< with the SDK's token
};

/// Connects the Facebook identity to the player's account; where it has an account of its own, logs in to that one.
/// When the service can't say which, it fails: a login would give the identity a new user.
class FacebookConfirmLoginState : public KeepsPayload<State<FacebookConfirmLoginPayload>> {
 public:
  struct Needs {
    Ref<FacebookRoutes> Routes;
    Ref<FacebookAccount> Account;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<IRequestSaveNotifier> Saves;
    Factory<FacebookGatherLoginInfoController> Gather;
    Factory<ConnectLoginController> Connect;
    Factory<SignInController> SignIn;
    Factory<LoginFailedState> LoginFailed;
    Factory<LoaderController> Loader;
  };
  explicit FacebookConfirmLoginState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  Task<Response> ConnectOrLogIn(CancellationToken token);

  Needs _use;
};

/// Runs the SDK's login of either kind.
class FacebookLoginState : public KeepsPayload<State<FacebookLoginPayload>> {
 public:
  struct Needs {
    Ref<Engine::IFacebookSdk> Sdk;
    Ref<FacebookAccount> Account;
    Ref<IRepository<UnsyncedData>> Device;
    Factory<FacebookLoginController> Login;
    Factory<EvaluateUserProgressState> Evaluate;
    Factory<FacebookConfirmLoginState> Confirm;
    Factory<LoginFailedState> LoginFailed;
    Factory<LoaderController> Loader;
  };
  explicit FacebookLoginState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  Task<FacebookLoginResult> TryFacebookUserLogin(CancellationToken token);
  StackEntry GetEvaluateUserProgressState(std::string facebookToken);

  Needs _use;
};

/// Back to the device's guest.
class FacebookLogoutState : public KeepsPayload<State<PopupParent>>, public IAccountChangingState {
 public:
  struct Needs {
    Ref<FacebookRoutes> Routes;
    Ref<FacebookAccount> Account;
    Ref<IRepository<UnsyncedData>> Device;
    Factory<LogoutController> Logout;
    Factory<LoaderController> Loader;
  };
  explicit FacebookLogoutState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  Needs _use;
};

}  // namespace Common::Account
