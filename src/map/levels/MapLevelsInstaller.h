#pragma once
class Container;

namespace Features::Map {

/// The systems of the map's stones and crops.
void InstallMapLevels(Container& container);

}  // namespace Features::Map
