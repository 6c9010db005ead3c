#pragma once

class Container;

namespace Features::Playfield::Installers {
/// What shows the end of a level. After InstallEcs; its systems ask for the canvases of the level.
void InstallLevelEndPresentation(Container& container);
}  // namespace Features::Playfield::Installers
