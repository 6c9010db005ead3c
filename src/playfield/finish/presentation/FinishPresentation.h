#pragma once

class Container;

namespace Features::Playfield::Installers {
/// What shows the end of a level. After InstallEcs; levels then need the canvases of InstallPlayfieldViews.
void InstallLevelEndPresentation(Container& container);
}  // namespace Features::Playfield::Installers
