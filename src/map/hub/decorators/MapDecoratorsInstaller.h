#pragma once
class Container;

namespace Common {

/// Joins those of the hub's own decorators whose services and states are bound. After all other installers.
void InstallMapDecorators(Container& container);

}  // namespace Common
