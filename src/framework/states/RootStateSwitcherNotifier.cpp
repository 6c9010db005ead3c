/*
 * Binds the notifier and the decorator that feeds it, and turns two of the machine's hooks into
 * the notifier's events.
 */
#include "framework/states/RootStateSwitcherNotifier.h"

#include "base/Container.h"

void InstallRootStateSwitcher(Container& container) {
  container.Bind<RootStateSwitcherNotifier>().Single();
  container.Bind<RootStateSwitchStateMachineDecorator>();
}

Task<> RootStateSwitchStateMachineDecorator::OnBeforeExecute(Ref<ControllerBase> state, const StateStack&) {
  _rootStateSwitcherNotifier->RootStateSwitched(state);
  return {};
}

Task<> RootStateSwitchStateMachineDecorator::OnAfterStop(Ref<ControllerBase> state, const StateStack&) {
  // Listeners get the stopped state first, then none as the running one.
  _rootStateSwitcherNotifier->RootStateStopped(state);
  _rootStateSwitcherNotifier->RootStateSwitched(nullptr);
  return {};
}
