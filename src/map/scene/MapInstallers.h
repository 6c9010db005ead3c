#pragma once
class Container;

namespace Features::Map {

/// The map's root state with everything that builds its screen.
void InstallMapControllers(Container& container);
/// The loaders of a map's configurations, and what the container gives out while a map is shown.
void InstallMapData(Container& container);

}  // namespace Features::Map
