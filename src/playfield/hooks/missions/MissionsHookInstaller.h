/*
 * Declares the one call that adds the missions to a level.
 */
#pragma once

class Container;

namespace Features::Playfield::Missions {

void InstallMissionsHook(Container& container);

}  // namespace Features::Playfield::Missions
