#pragma once

class Container;

namespace Features::Playfield::Installers {

/// The views of the animals, and the systems that show them.
void InstallAnimalPresentation(Container& container);

}  // namespace Features::Playfield::Installers
