#pragma once
#include "framework/controllers/Controller.h"

class Container;

namespace Common::Account {

/// The SDK and its start.
void InstallFacebookSdk(Container& container);
/// The controller that starts the SDK, as a step of the loading.
Ref<Controller<>> CreateFacebookInitStep(Container& container);
void InstallFacebookPicture(Container& container);
void InstallFacebookFirstLogin(Container& container);
void InstallFacebookLimitedLogin(Container& container);
/// The states of the Facebook flow, what both kinds of account share, and the map's buttons.
void InstallFacebookLogin(Container& container);
/// Sign in with Apple, and the popups that tell of a change of account.
void InstallAccountSwitch(Container& container);

}  // namespace Common::Account
