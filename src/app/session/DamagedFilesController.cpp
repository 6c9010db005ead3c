#include "app/session/DamagedFilesController.h"

#include "base/FrameLoop.h"
#include "framework/states/ControllerTools.h"

namespace Common {

Task<> DamagedFilesController::Running(CancellationToken token) {
  constexpr double kPause = 2;  // a screen that can't be entered at all names the file itself
  while (!token.IsCancelled()) {
    co_await Delay(kPause, token);
    auto damaged = _content->DamagedBundle();
    if (damaged.empty() || InternalControllerTools::TryGetController<FailurePopupController>()) continue;
    if (!_named.insert(damaged).second) continue;
    co_await Children().RunToDispose(_notice, {}, {.Token = token});
  }
}

}  // namespace Common
