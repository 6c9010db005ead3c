#pragma once

class Container;

namespace Features::Playfield::Installers {

/// The systems that every level has. After InstallEcs.
void InstallCoreSystems(Container& container);

}  // namespace Features::Playfield::Installers
