/*
 * Declares the function that registers the farm's tutorials in a container.
 */
#pragma once

class Container;

namespace Common::Tutorial {

void InstallFarmTutorials(Container& container);

}  // namespace Common::Tutorial
