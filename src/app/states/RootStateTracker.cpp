/*
 * Keeps the analytics name of the current root state, renewed at each switch that the notifier
 * reports. Until the first switch the name is empty.
 */
#include "app/states/RootStateTracker.h"

#include "base/Errors.h"
#include "framework/controllers/ControllerBase.h"

namespace Common {

RootStateTracker::RootStateTracker(Ref<RootStateSwitcherNotifier> notifier, Many<RootStateName> names)
    : _names(std::move(names)),
      _switched(
          notifier->RootStateSwitched.Subscribe([this](Ref<ControllerBase> state) { _current = NameOf(state); })) {}

std::string RootStateTracker::NameOf(const Ref<ControllerBase>& state) const {
  // A switch to no state at all counts as loading.
  if (!state) return "Loading";
  for (auto& name : _names) {
    // The first match wins. IsOf also accepts derived types, so a derived state with a name of its
    // own has to come before its base.
    if (name->IsOf(*state)) return name->Name;
  }
  throw ArgumentOutOfRange("rootStateController", "No name is bound for " + state->Name());
}

}  // namespace Common
