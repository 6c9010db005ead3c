#pragma once
#include "framework/states/BaseStateMachineDecorator.h"

class Container;

/// Tells which root state runs: the map, a level, a farm. The application has one.
struct RootStateSwitcherNotifier {
  Event<Ref<ControllerBase>> RootStateSwitched;  ///< about to run; none between two root states
  Event<Ref<ControllerBase>> RootStateStopped;
};
void InstallRootStateSwitcher(Container& container);

/// Feeds the notifier; the root machine carries it.
class RootStateSwitchStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  explicit RootStateSwitchStateMachineDecorator(Ref<RootStateSwitcherNotifier> notifier)
      : _rootStateSwitcherNotifier(std::move(notifier)) {}
  Task<> OnBeforeExecute(Ref<ControllerBase> state, const StateStack& stacked) override;
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override;

 private:
  Ref<RootStateSwitcherNotifier> _rootStateSwitcherNotifier;
};
