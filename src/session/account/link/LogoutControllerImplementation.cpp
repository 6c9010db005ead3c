/*
 * Drops the stored authorization, then logs in as a guest within a time limit and sends an event
 * with the outcome.
 */
#include "session/account/link/LogoutControllerImplementation.h"

#include "base/Timeout.h"
#include "session/account/ConnectingLoader.h"

namespace Common::Account {

Task<> LogoutControllerImplementation::Running(CancellationToken token) {
  _use.Context->RemoveContext();
  // The need concerned the account being left, so it must not outlast it.
  Update(*_use.Device, [](UnsyncedData& device) { device.IsForceLinkNeeded = false; });
  auto guest = std::make_shared<GuestUserLoginRequest>(AuthReason::START, AuthState::FRESH_GUEST_LOGIN);
  try {
    auto login = Children().RunForQuickResult(_use.Login, guest, token);
    // A login that throws or takes too long skips both events.
    auto status = (co_await WithTimeout(std::move(login), kLongestStep)).Info.Status;
    _use.Stream->SendAsync(status == ResponseStatus::Success
                               ? _use.Events->Create("logout")
                               : _use.Events->Create("logout_failed").With("response_status", status));
  } catch (const Error&) {  // logged where it failed; the logout itself stands
  }
}

}  // namespace Common::Account
