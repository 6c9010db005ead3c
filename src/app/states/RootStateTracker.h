#pragma once
#include "base/Container.h"
#include "common/lifecycle/IRootStateTracker.h"
#include "framework/states/RootStateSwitcherNotifier.h"

namespace Common {

/// What analytics call a root state, and those that derive from it.
struct RootStateName {
  const char* Name;
  bool (*IsOf)(const ControllerBase& state);
};
/// Installers call it for each root state that they bind.
template <class T>
void BindRootStateName(Container& container, const char* name) {
  container.Bind(std::make_shared<RootStateName>(
      name, [](const ControllerBase& state) { return dynamic_cast<const T*>(&state) != nullptr; }));
}

class RootStateTracker : public Object, public IRootStateTracker {
 public:
  RootStateTracker(Ref<RootStateSwitcherNotifier> notifier, Many<RootStateName> names);
  const std::string& Current() const override { return _current; }

 private:
  std::string NameOf(const Ref<ControllerBase>& state) const;

  Many<RootStateName> _names;
  std::string _current;
  Subscription _switched;
};

}  // namespace Common
