#pragma once
class Container;

namespace Common {

/// Binds the decorators of the map's machine.
void InstallMapDecorators(Container& container);

}  // namespace Common
