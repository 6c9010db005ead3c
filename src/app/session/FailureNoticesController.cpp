#include "app/session/FailureNoticesController.h"

#include "base/FrameLoop.h"
#include "engine/input/Input.h"

namespace Common {

Task<> FailureNoticesController::OnInitialize(CancellationToken) {
  Listen(Engine::Input::Current().PointerPressed, [this](Engine::PointerEvent&) { _isTouched = true; });
  Listen(_use.Screens->RootStateSwitched, [this](const Ref<ControllerBase>&) { _isTouched = false; });
  return {};
}

Task<> FailureNoticesController::Running(CancellationToken token) {
  constexpr double kPause = 2;  // a screen that can't be entered at all names the file itself
  while (!token.IsCancelled()) {
    co_await Delay(kPause, token);
    auto damaged = _use.Content->DamagedBundle();
    if (damaged.empty() || _use.Notices->IsOpen || _use.Notices->Named.contains(damaged)) continue;
    co_await Tell(token);
  }
}

void FailureNoticesController::OnStateFailed() {
  if (std::exchange(_isTouched, false)) Tell(GetCancellationToken()).Forget();
}

Task<> FailureNoticesController::Tell(CancellationToken token) {
  co_await Children().RunToDispose(_use.Popup, {}, {.Token = token});
  _isTouched = false;  // that was the notice's button
}

}  // namespace Common
