#pragma once
class Container;

namespace Common {

/// Binds the decorators of machines. What they ask for, see contracts/, is bound by whoever has it.
void InstallStateMachineDecorators(Container& container);

}  // namespace Common
