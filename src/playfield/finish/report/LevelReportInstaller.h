#pragma once

class Container;

namespace Features::Playfield::Installers {

/// The statistics of a level and the events about it. After InstallEcs.
void InstallLevelReport(Container& container);

}  // namespace Features::Playfield::Installers
