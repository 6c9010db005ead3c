#pragma once

class Container;

namespace Features::Playfield::Installers {

/// Chance, the card generator, and the simulator that chooses the deals of levels. After InstallEcs and
/// InstallHelpingHand.
void InstallPlayfieldSimulator(Container& container);

}  // namespace Features::Playfield::Installers
