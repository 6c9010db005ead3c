#pragma once
#include <string>

namespace Common {

struct IRootStateTracker {
  virtual ~IRootStateTracker() = default;
  /// What analytics call the root state that runs; "Loading" between two of them, nothing before the first. Listeners
  /// of RootStateSwitcherNotifier see the new name already.
  virtual const std::string& Current() const = 0;
};

}  // namespace Common
