#pragma once
class Container;

namespace Common {

/// The root states, and which of them comes first.
void InstallRootStates(Container& container);
/// Belongs after the installer of the notifier of root states.
void InstallRootStateTracker(Container& container);

}  // namespace Common
