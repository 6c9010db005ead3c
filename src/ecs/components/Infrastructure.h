#pragma once
#include "ecs/components/Forward.h"
#include "engine/scene/Link.h"

// What the map's world and the playfield's share.

namespace Ecs::Components::Infrastructure {

struct IdComponent {
  int Id = 0;  // the entity's own creation index
};
struct SortingGroupComponent {
  Engine::Link<Engine::SortingGroup> SortingGroup;
};
struct TickComponent {
  float DeltaTime = 0;  // of the current tick, in seconds
};
/// A countdown: removed when the time is up.
struct TimerComponent {
  float Current = 0;  // seconds left
  float Max = 0;      // seconds it started with
};

}  // namespace Ecs::Components::Infrastructure
