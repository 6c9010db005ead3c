#include "app/lifecycle/ApplicationLifecycleNotifier.h"

#include "engine/app/Lifecycle.h"

namespace Common {

ApplicationLifecycleNotifier::ApplicationLifecycleNotifier() {
  auto& lifecycle = Engine::Lifecycle::Current();
  _pause = lifecycle.PauseChanged.Subscribe([this](bool paused) {
    _logger->Debug(paused ? "Application pause: true" : "Application pause: false");
    ApplicationPauses(paused);
  });
  _focus = lifecycle.FocusChanged.Subscribe([this](bool focused) {
    _logger->Debug(focused ? "Application focus: true" : "Application focus: false");
    ApplicationFocuses(focused);
  });
  _quit = lifecycle.Quitting.Subscribe([this] {
    _logger->Debug("Application quit");
    ApplicationQuit();
  });
}

}  // namespace Common
