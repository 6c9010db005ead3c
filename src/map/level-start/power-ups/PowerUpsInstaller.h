#pragma once

class Container;

namespace Features::PowerUps {

/// Offering, picking and buying power-ups. What they do in a level belongs to the playfield.
void InstallPowerUps(Container& container);

}  // namespace Features::PowerUps
