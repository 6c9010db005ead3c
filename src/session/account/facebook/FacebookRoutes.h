#pragma once
#include "base/Container.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "framework/controllers/KeepsPayload.h"
#include "presentation/windows/popups/PopupStates.h"
#include "session/account/api/SignIn.h"
#include "session/account/facebook/FacebookLimitedLogin.h"

namespace Common::Account {

class FacebookLoginState;
class FacebookLogoutState;

struct FacebookLoginPayload {
  FacebookConnectPayload Connect;
  FacebookLoginKind Kind;
  bool IsNeedLogoutFromFacebook = false;  ///< of the SDK, before the new login
};

/// The entries that several states of the Facebook flow answer with. Going back passes over all but LoggedIn.
class FacebookRoutes : public Object {
 public:
  struct Needs {
    Ref<IRepository<UnsyncedData>> Device;
    Factory<FacebookConnectState> Connect;
    Factory<FacebookLoginState> Login;
    Factory<FacebookLogoutState> Logout;
    Factory<GenericPopupStateWithBackground> Popup;
    Factory<FacebookReconnectGenericPopupState> Reconnect;
  };
  explicit FacebookRoutes(Needs needs) : _use(std::move(needs)) {}

  StackEntry Connect(PopupParent parent) const;
  StackEntry Login(FacebookLoginPayload payload) const;
  /// Asks to log in anew; declining logs the player out.
  StackEntry Reconnect(FacebookConnectPayload connect, FacebookLoginKind kind) const;
  /// Offers to log out.
  StackEntry Menu(PopupParent parent) const;
  StackEntry LoggedIn(PopupParent parent) const;
  StackEntry LoggedOut(PopupParent parent) const;

 private:
  StackEntry Logout(PopupParent parent) const;

  Needs _use;
};

}  // namespace Common::Account
