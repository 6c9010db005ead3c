#pragma once

class Container;

namespace Features::Playfield::Installers {
/// The systems that show obstacles and move large boards. After InstallObstacleSystems.
void InstallObstaclePresentation(Container& container);
}  // namespace Features::Playfield::Installers
