#pragma once
class Container;

namespace Features::Playfield::Installers {

/// The root state of levels, the states of their flow, and the ways out of a level.
void InstallPlayfieldStates(Container& container);
/// The systems of levels, and what they need as long as the application runs. After InstallEcs.
void InstallPlayfieldSystems(Container& container);

}  // namespace Features::Playfield::Installers
