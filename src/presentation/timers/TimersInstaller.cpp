/*
 * Registers the timer's view with the engine and binds its controller in the container.
 */
#include "presentation/timers/TimersInstaller.h"

#include "base/Container.h"
#include "presentation/timers/AnimatedTimer.h"

void Common::InstallTimers(Container& container) {
  Engine::RegisterComponents<AnimatedTimerView>();
  container.Bind<AnimatedTimerController>();
}
