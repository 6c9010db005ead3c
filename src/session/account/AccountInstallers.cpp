/*
 * Binds the classes of the Facebook and Apple accounts in a container, one function for each part
 * that can be installed by itself. Some bindings also join a list that others run: the start of
 * the services, the map's chain or the decorators of its machine. The parts lean on each other
 * through interfaces: the buttons that InstallFacebookLogin adds ask for IAppleSignInSupport,
 * which InstallAccountSwitch binds.
 */
#include "session/account/AccountInstallers.h"

#include "engine/device/PretendSocialSignIn.h"
#include "map/hub/api/MapChain.h"
#include "map/hub/api/MapDecorators.h"
#include "session/account/SocialButtonsOnMap.h"
#include "session/account/apple/AccountSwitch.h"
#include "session/account/facebook/FacebookConnectStates.h"
#include "session/account/facebook/FacebookFirstLoginBonus.h"
#include "session/account/facebook/FacebookLoginStates.h"
#include "session/account/link/ForceLinkControllerImplementation.h"
#include "session/account/link/LogoutControllerImplementation.h"
#include "session/account/link/SignInController.h"
#include "session/login/api/ServicesStart.h"

namespace Common::Account {

void InstallFacebookSdk(Container& container) {
  container.Bind<Engine::PretendFacebook>().As<Engine::IFacebookSdk>().Single();
  container.Bind<FacebookInitController>();
  container.Bind<FacebookStartController>().Joins<ServicesStart>("Facebook");
}

// Resolves what InstallFacebookSdk binds, so that must have run on the same container before.
Ref<Controller<>> CreateFacebookInitStep(Container& container) { return container.Resolve<FacebookInitController>(); }

void InstallFacebookPicture(Container& container) {
  container.Bind<FacebookPictureService>().As<Features::Map::IFacebookPictureService>().Single();
}

void InstallFacebookFirstLogin(Container& container) {
  // One object behind both interfaces: the bonus that the bootstrap initializes is the one later
  // asked for its reward.
  container.Bind<FacebookFirstLoginBonusController>()
      .As<IFacebookFirstLoginBonusController, IBootstrapInitialize>()
      .Single();
  container.Bind<AddCreditsPopupStateImplementation>().As<AddCreditsPopupState>();
}

void InstallFacebookLimitedLogin(Container& container) {
  container.Bind<FacebookLimitedLoginServiceMock>().As<IFacebookLimitedLoginService>().Single();
  container.Bind<FacebookLimitedLoginCheckState>();
  Features::Hub::JoinMapChain<FacebookLimitedLoginCheckState>(container, "FacebookLimitedLoginCheckState",
                                                              [](auto& arrival) { return arrival.Canvas; });
}

void InstallFacebookLogin(Container& container) {
  container.Bind<EvaluateConnectController>();
  container.Bind<ConnectLoginController>();
  container.Bind<SignInController>();
  container.Bind<EvaluateUserProgressState>();
  container.Bind<ForceLinkControllerImplementation>().As<ForceLinkController>();
  container.Bind<LogoutControllerImplementation>().As<LogoutController>();

  Engine::RegisterComponents<FacebookConnectView>();
  // InstallAccountSwitch binds ISocialAccount too, so a container with both parts holds one for
  // each kind of account.
  container.Bind<FacebookAccount>().As<ISocialAccount>().Single();
  container.Bind<FacebookLoginController>();
  container.Bind<FacebookGatherLoginInfoController>();
  container.Bind<FacebookProfileRefreshControllerImplementation>().As<FacebookProfileRefreshController>();
  container.Bind<FacebookRoutes>().Transient();
  container.Bind<FacebookSignInStateImplementation>().As<FacebookSignInState>();
  container.Bind<FacebookConnectStateImplementation>().As<FacebookConnectState>();
  container.Bind<FacebookLoginState>();
  container.Bind<FacebookConfirmLoginState>();
  container.Bind<FacebookLogoutState>();

  InstallSocialButtons(container);
}

void InstallAccountSwitch(Container& container) {
  container.Bind<Engine::PretendAppleSignIn>().As<Engine::IAppleSignIn>().Single();
  // Must be shared: AppleSignInManager reports a revocation to it and the decorator below reads it
  // there. With two instances the map would never learn of the switch.
  container.Bind<CredentialRevokedNotifier>().Single();
  // Eager because the constructor subscribes to the plugin's revocations; one that came before the
  // manager existed would be missed.
  container.Bind<AppleSignInManager>().As<IAppleSignInSupport, ISocialAccount>().Eager();
  container.Bind<AppleSignInStateImplementation>().As<AppleSignInState>();
  container.Bind<AppleSignInConfirmState>();
  container.Bind<AppleSignOutState>();
  container.Bind<AccountSwitchState>();
  container.Bind<AccountSwitchStateMachineDecorator>().Joins<Features::Hub::MapDecorators>("AccountSwitch");
}

}  // namespace Common::Account
