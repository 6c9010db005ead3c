#pragma once

class Container;

namespace Features::Playfield::Installers {

/// The rules of frog, mouse, squirrel and the dog's bones. After InstallEcs.
void InstallAnimalSystems(Container& container);

}  // namespace Features::Playfield::Installers
