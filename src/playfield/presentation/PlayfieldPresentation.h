#pragma once

class Container;

namespace Features::Playfield::Installers {
/// What shows a level in play. After InstallEcs; its systems ask for the canvases of the level.
void InstallPlayfieldPresentation(Container& container);
}  // namespace Features::Playfield::Installers
