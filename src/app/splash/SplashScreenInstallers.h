#pragma once
class Container;

namespace Common {

void InstallSplashScreen(Container& container);
void InstallDynamicSplashScreen(Container& container);

}  // namespace Common
