#pragma once
#include "engine/Forward.h"
#include "engine/scene/Link.h"
#include "framework/states/State.h"

// Doors to the social accounts. The states run on the map's machine, outside of its history; their payload is the
// parent of their popups:  GoTo(_use.Facebook).IgnoreInHistory().WithPayload(parent)

namespace Common {

/// Connects the account to Facebook; a Facebook player is offered to log out.
class FacebookSignInState : public State<Engine::Link<Engine::Node>> {};
/// The same for Sign in with Apple. Offer it only where IAppleSignInSupport says so.
class AppleSignInState : public State<Engine::Link<Engine::Node>> {};

struct IAppleSignInSupport {
  virtual ~IAppleSignInSupport() = default;
  virtual bool IsCurrentPlatformSupported() const = 0;
};

/// For the start of the services: starts the Facebook SDK, keeps its privacy switches in step with the policy for as
/// long as it runs, and logs out of a Facebook login that never reached the account.
class FacebookStartController : public Controller<> {};
/// For a relogin: fetches a Facebook player's name and picture where the picture isn't cached. Never fails.
class FacebookProfileRefreshController : public Controller<> {};

}  // namespace Common
