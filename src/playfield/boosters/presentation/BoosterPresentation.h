#pragma once

class Container;

namespace Features::Playfield::Installers {

/// The systems that show streaks, undo, wild and add-N cards, and the boosters' prices. After InstallBoosterSystems.
void InstallBoosterPresentation(Container& container);

}  // namespace Features::Playfield::Installers
