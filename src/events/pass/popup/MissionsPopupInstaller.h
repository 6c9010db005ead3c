/*
 * Declares the call that registers the missions popup in a container.
 */
#pragma once

class Container;

namespace Features::Missions {

void InstallMissionsPopup(Container& container);

}  // namespace Features::Missions
