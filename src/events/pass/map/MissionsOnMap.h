#pragma once

class Container;

namespace Features::Missions {

/// Joins the farmer pass to the map: its chain, hub, lessons, harvest and decorators.
void InstallMissionsOnMap(Container& container);

}  // namespace Features::Missions
