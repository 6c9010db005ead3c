#pragma once
#include "engine/Forward.h"
#include "engine/scene/Link.h"
#include "framework/states/State.h"
#include "presentation/flows/Background.h"
#include "session/account/api/Account.h"

// Doors to the social accounts. The states run on the map's machine, outside of its history; their payload is the
// parent of their popups:  GoTo(_use.Facebook).IgnoreInHistory().WithPayload(parent)

namespace Common {

/// The node below which a flow places its popups.
using PopupParent = Engine::Link<Engine::Node>;

/// Connects the account to Facebook; a Facebook player is offered to log out.
class FacebookSignInState : public State<PopupParent> {};
/// The same for Sign in with Apple. Offer it only where IAppleSignInSupport says so.
class AppleSignInState : public State<PopupParent> {};

struct FacebookConnectPayload {
  PopupParent TargetTransform;
  bool IsFirstConnect = false;  ///< UnsyncedData's IsFirstFacebookConnection: an invitation comes first
};
/// Logs in with Facebook, also for a Facebook player whose device has lost that login.
class FacebookConnectState : public State<FacebookConnectPayload>,
                             public IAccountChangingState,
                             public UseBackgroundAttribute {};

struct IAppleSignInSupport {
  virtual ~IAppleSignInSupport() = default;
  virtual bool IsCurrentPlatformSupported() const = 0;
};

/// Helps at a relogin: fetches a Facebook player's name and picture where the picture isn't cached. Never fails.
class FacebookProfileRefreshController : public Controller<> {};

}  // namespace Common
