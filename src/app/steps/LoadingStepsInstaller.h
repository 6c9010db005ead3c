/*
 * Declares the installer for the loading steps and their runner.
 */
#pragma once
class Container;

namespace Common {

void InstallLoadingSteps(Container& container);

}  // namespace Common
