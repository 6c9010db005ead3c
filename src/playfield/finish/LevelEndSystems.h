#pragma once

class Container;

namespace Features::Playfield::Installers {

/// The systems that end a level. After InstallEcs.
void InstallLevelEndSystems(Container& container);

}  // namespace Features::Playfield::Installers
