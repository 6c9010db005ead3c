/*
 * Declares the call that binds the modes' services to a container.
 */
#pragma once

class Container;

namespace Features::Modes {

void InstallModes(Container& container);

}  // namespace Features::Modes
