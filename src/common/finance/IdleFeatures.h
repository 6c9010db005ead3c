#pragma once

class Container;

namespace Common {

/// Fallbacks for what the goods of live features need, as those features answer while no event runs: no season, no
/// deco store, no dice quest, no room for energy. A feature's own bindings take their place.
void InstallIdleFeatures(Container& container);

}  // namespace Common
