#pragma once
class Container;

namespace Common {

/// Binds the stock popup's states and controllers, the dark background, and registers the components of windows.
void InstallWindows(Container& container);

}  // namespace Common
