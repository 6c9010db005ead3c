#pragma once

#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "framework/controllers/Controller.h"

// What the piggy bank binds to have its piggy placed on the map. Without these the dog stands there alone.
namespace Features::AnimalsOnMap {

struct IPiggyOnMap {
  virtual ~IPiggyOnMap() = default;
  virtual bool ShouldPiggyAppearOnMap() const = 0;
  /// An active piggy stands near the player, a sleeping one on the map's first spot.
  virtual bool IsPiggyActive() const = 0;
};

/// A door: shows the piggy below the node of its spot, until the map is left. The map's entry doesn't wait for it.
class PiggyOnMapController : public Controller<Engine::Link<Engine::Node>> {};

}  // namespace Features::AnimalsOnMap
