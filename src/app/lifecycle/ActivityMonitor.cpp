#include "app/lifecycle/ActivityMonitor.h"

namespace Common {

ActivityMonitor::ActivityMonitor() {
  auto& lifecycle = Engine::Lifecycle::Current();
  _focus = lifecycle.FocusChanged.Subscribe([this](bool focused) { focused ? OnFocusIn() : OnFocusOut(); });
  _pause = lifecycle.PauseChanged.Subscribe([this](bool paused) { paused ? OnPause() : OnResume(); });
  _quit = lifecycle.Quitting.Subscribe([this] { OnQuit(); });
}

}  // namespace Common
