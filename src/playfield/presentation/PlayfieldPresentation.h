#pragma once

class Container;

namespace Features::Playfield::Installers {
/// What shows a level in play. After InstallEcs; levels then need the canvases of InstallPlayfieldViews.
void InstallPlayfieldPresentation(Container& container);
}  // namespace Features::Playfield::Installers
