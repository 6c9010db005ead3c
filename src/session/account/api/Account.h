#pragma once
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/rewards/Transactions.h"
#include "framework/states/State.h"
#include "map/scene/api/MapRequests.h"

// What the decorators of the map's machine need of login and accounts. The states and controllers are classes to derive
// from: container.Bind<LoginFailedStateImplementation>().As<LoginFailedState>().

namespace Common {

/// The credits for the first Facebook login.
struct IFacebookFirstLoginBonusController {
  virtual ~IFacebookFirstLoginBonusController() = default;
  /// Granted and not shown yet; none otherwise.
  virtual Ref<RewardWithAmount> AvailableRewardData() const = 0;
  /// It is shown now.
  virtual void OnRewardStarted() = 0;
  Event<> RewardReceived;
};
class AddCreditsPopupState : public State<RequestAddCreditsPopupStateEvent> {};

/// Asks the player to link the account, where that is due.
class ForceLinkController : public Controller<> {};
/// Logs out and in again as a guest.
class LogoutController : public Controller<> {};

class LoginFailedState : public State<> {};
/// Marks the state that shows the popup of a failed login.
struct ILoginFailedPopupState {
  virtual ~ILoginFailedPopupState() = default;
};
/// Marks the states that connect or log out an account.
struct IAccountChangingState {
  virtual ~IAccountChangingState() = default;
};

/// What a device keeps of one kind of social account.
struct ISocialAccount {
  virtual ~ISocialAccount() = default;
  /// Ends its session and deletes its credentials and pictures from the device. Nothing happens when there are none.
  virtual void SignOut() = 0;
};

}  // namespace Common
