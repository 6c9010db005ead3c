#pragma once
#include "base/Container.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "presentation/windows/ClosableWindow.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/alerts/NativePopupController.h"
#include "session/account/facebook/FacebookRoutes.h"

// The ways into the Facebook flow.

namespace Common::Account {

struct FacebookEntryNeeds {
  Ref<FacebookRoutes> Routes;
  Ref<IRepository<UnsyncedData>> Device;
  Ref<IFacebookLimitedLoginService> LimitedLogin;
  Ref<IUserOnlineStatusProvider> Online;
  Factory<NativePopupController> Alert;
};

/// Stands behind the Facebook buttons: the menu for a Facebook player, the connection for any other.
class FacebookSignInStateImplementation : public KeepsPayload<FacebookSignInState> {
 public:
  explicit FacebookSignInStateImplementation(FacebookEntryNeeds needs) : _use(std::move(needs)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  FacebookEntryNeeds _use;
};

/// Invites the player to connect for the first time.
class FacebookConnectView : public ClosableWindow {
 public:
  static constexpr auto TemplateKey = "FacebookFirstConnectPopup";
  Event<> OnConnectButtonClick;
  static void Describe(Fields<FacebookConnectView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _facebookConnectButton;
};

/// Chooses the kind of login; before the first connection it shows the invitation.
class FacebookConnectStateImplementation : public WindowBehind<FacebookConnectState, FacebookConnectView> {
 public:
  explicit FacebookConnectStateImplementation(FacebookEntryNeeds needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;

 private:
  Task<> TryConnectToFacebook();

  FacebookEntryNeeds _use;
};

/// Runs at each entry of the map: asks for a new login when the last one no longer fits the tracking permission.
class FacebookLimitedLoginCheckState : public KeepsPayload<State<PopupParent>> {
 public:
  explicit FacebookLimitedLoginCheckState(FacebookEntryNeeds needs) : _use(std::move(needs)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  FacebookEntryNeeds _use;
};

}  // namespace Common::Account
