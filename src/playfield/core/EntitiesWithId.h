#pragma once
#include <ranges>

#include "ecs/ContextsExtensions.h"

namespace Features::Playfield::Extensions {

/// In the order of the list, each looked up when it is reached; none for an id that no entity has.
inline auto GetEntitiesWithId(const PlayFieldContext& playField, const std::vector<int>& ids) {
  return ids | std::views::transform([&playField](int id) { return GetEntityWithId(playField, id); });
}

}  // namespace Features::Playfield::Extensions
