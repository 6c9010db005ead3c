#pragma once
class Container;

namespace Common {

void InstallGameSession(Container& container);

}  // namespace Common
