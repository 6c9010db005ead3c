#pragma once
class Container;

namespace Common {

/// The user service's client, and the controllers that keep the player logged in.
void InstallLogin(Container& container);
void InstallServicesStart(Container& container);
void InstallLoginFailed(Container& container);
void InstallPrivacyPolicy(Container& container);

/// For testers: a player who has accepted no policy yet has accepted the built-in one.
void SkipPrivacyPopup(Container& container);

}  // namespace Common
