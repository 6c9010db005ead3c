/*
 * Declares the call that binds the settings into a container.
 */
#pragma once

class Container;

namespace Features::Settings {

void InstallSettings(Container& container);

}  // namespace Features::Settings
