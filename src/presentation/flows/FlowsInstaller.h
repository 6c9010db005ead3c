#pragma once
class Container;

namespace Common {

/// Binds the decorators that all machines share.
void InstallStateMachineDecorators(Container& container);

}  // namespace Common
