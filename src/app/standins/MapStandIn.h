#pragma once
class Container;

namespace Common {

/// Takes the place of the map: LevelsInTurnState, the map's stretches of the loading bar, and one cost for all levels.
// LATER(map): remove this folder.
void InstallMapStandIn(Container& container);

}  // namespace Common
