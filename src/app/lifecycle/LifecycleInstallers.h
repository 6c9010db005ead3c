#pragma once
class Container;

namespace Common {

void InstallApplicationLifecycle(Container& container);
void InstallTicker(Container& container);

}  // namespace Common
