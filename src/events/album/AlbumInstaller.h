#pragma once

class Container;

namespace Features::Collectibles {

/// The card album: its services, its badge and lessons on the map, and its screens.
void InstallCollectibles(Container& container);

}  // namespace Features::Collectibles
