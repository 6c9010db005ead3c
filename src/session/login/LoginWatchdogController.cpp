#include "session/login/LoginWatchdogController.h"

#include <fmt/format.h>

#include "base/FrameLoop.h"

namespace Common {

Task<> LoginWatchdogController::OnInitialize(CancellationToken) {
  Listen(_use.Lifecycle->ApplicationPauses, [this](bool isPaused) {
    if (!isPaused) _connectAttempt = 0;
  });
  return {};
}

Task<> LoginWatchdogController::Running(CancellationToken token) {
  Logger().Debug(fmt::format("Connect attempt {} userStatus {}", _connectAttempt, _use.Online->IsOnline()));
  while (true) {
    co_await WaitTimeOut(token);
    auto runtime = _use.Runtime->Get();
    // An erased player is logged in by a new watchdog, once the privacy policy is accepted again.
    if (runtime->IsUserDeleteInSession && !runtime->IsServicesInitialized) co_return;
    if (_use.Login->IsLoggedIn() || !_use.Online->IsOnline() || runtime->IsUnderLoginWork) continue;
    auto device = _use.Device->Get();
    if (device->IsLoginBlocked && device->IsUserDeleted) co_return;
    if (device->IsLoginBlocked) continue;  // by the popup of a failed login, until it is closed
    co_await TryToLogin(token);
    if (_use.Login->IsLoggedIn()) _use.GameEvents->Flush();
  }
}

double LoginWatchdogController::GetWaitTimeout() const {
  constexpr double kLoginTimeouts[] = {0, 2, 5, 10, 30, 60};
  return kLoginTimeouts[std::min(size_t(_connectAttempt), std::size(kLoginTimeouts) - 1)];
}

// The length is read in each frame, so a return from the background ends the pause.
Task<> LoginWatchdogController::WaitTimeOut(CancellationToken token) {
  double waited = 0;
  do {
    co_await NextFrame(token);
    waited += FrameLoop::Main().Delta();
  } while (waited < GetWaitTimeout());
}

Task<> LoginWatchdogController::TryToLogin(CancellationToken token) {
  ++_connectAttempt;
  Logger().Debug(fmt::format("Connect attempt {} timeOut {}", _connectAttempt, GetWaitTimeout()));
  bool isTooYoung = false;
  try {
    auto status = co_await Children().RunToDisposeForResult(_use.Retry, {}, {.Token = token});
    isTooYoung = status == ResponseStatus::UserIsTooYoung;
  } catch (const Error&) {  // the controller has logged it
  }
  token.ThrowIfCancelled();
  // A wrong age may be corrected at once. A service that keeps refusing is asked with the growing pauses.
  if (isTooYoung && !_wasTooYoung) _connectAttempt = 0;
  _wasTooYoung = isTooYoung;
}

}  // namespace Common
