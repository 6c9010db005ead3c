#pragma once
class Container;

namespace Common {

void InstallSplashScreen(Container& container);

}  // namespace Common
