#pragma once

class Container;

namespace Features::Playfield::Installers {

/// The views of the power-ups, and the systems that show them at work.
void InstallPowerUpPresentation(Container& container);

}  // namespace Features::Playfield::Installers
