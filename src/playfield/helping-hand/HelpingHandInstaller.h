#pragma once

class Container;

namespace Features::Playfield::Installers {

/// The settings of the level in play, and the systems. After InstallEcs.
void InstallHelpingHand(Container& container);

}  // namespace Features::Playfield::Installers
