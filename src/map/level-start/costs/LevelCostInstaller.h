#pragma once

class Container;

namespace Features::Map::Data::LevelCost {

/// The cost tables with their cache, loaders and server, and the discount.
void InstallLevelCosts(Container& container);

}  // namespace Features::Map::Data::LevelCost
