#pragma once

class Container;

namespace Features::Farm {

/// The farm's screen with its states and popups, and its badge on the map.
void InstallFarmScreens(Container& container);

}  // namespace Features::Farm
