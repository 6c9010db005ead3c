#pragma once

class Container;

namespace Features::Missions {

void InstallMissions(Container& container);

}  // namespace Features::Missions
