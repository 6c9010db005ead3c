#pragma once
class Container;

namespace Features::AnimalsOnMap {
void InstallAnimalsOnMap(Container& container);
}
