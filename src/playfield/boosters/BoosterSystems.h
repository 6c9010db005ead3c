#pragma once

class Container;

namespace Features::Playfield::Installers {

/// The systems of streaks, undo and what the player can use in a level. After InstallEcs.
void InstallBoosterSystems(Container& container);

}  // namespace Features::Playfield::Installers
