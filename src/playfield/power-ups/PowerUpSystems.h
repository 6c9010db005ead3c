#pragma once

class Container;

namespace Features::Playfield::Installers {

/// What the six power-ups do to the board. After InstallEcs.
void InstallPowerUpSystems(Container& container);

}  // namespace Features::Playfield::Installers
