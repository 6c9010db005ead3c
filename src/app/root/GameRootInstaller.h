#pragma once
class Container;

namespace Common {

/// The root of the controller tree, what runs it, and the loading that it shows first.
void InstallGameRoot(Container& container);

}  // namespace Common
