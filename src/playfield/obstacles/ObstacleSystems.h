#pragma once

class Container;

namespace Features::Playfield::Installers {
/// The rules of bombs, ropes, code breakers, value changers, reflection and surprise cards, wide boards and ladders.
/// Called after InstallBoosterSystems.
void InstallObstacleSystems(Container& container);
}  // namespace Features::Playfield::Installers
