#pragma once

class Container;

namespace Common::Tutorial {

/// The lessons on the map, in the level-start popup and in the harvest popup.
void InstallMapTutorials(Container& container);

}  // namespace Common::Tutorial
