#include "tutorials/core/LabelPlace.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Visibility.h"

namespace Common::Tutorial {
using Engine::vec2;

Engine::Rect AreaOnScreen(const Engine::Node& node, const Engine::Camera* camera) {
  auto own = node.Bounds();
  bool hasSize = own.Size().x > 0 && own.Size().y > 0;
  if (!hasSize) own = WorldBounds(node);  // of what is below it
  Engine::Rect area{vec2(INFINITY), vec2(-INFINITY)};
  for (auto corner : {own.Min, own.Max, vec2(own.Min.x, own.Max.y), vec2(own.Max.x, own.Min.y)}) {
    auto world = hasSize ? node.ToWorld({corner, 0}) : Engine::vec3(corner, node.WorldPosition().z);
    vec2 pixel(camera ? camera->WorldToScreen(world) : world);
    area = {glm::min(area.Min, pixel), glm::max(area.Max, pixel)};
  }
  return area;
}

float Covered(const Engine::Rect& label, const Engine::Rect& area) {
  constexpr float kRounding = 1e-4f;
  auto common = glm::max(glm::min(label.Max, area.Max) - glm::max(label.Min, area.Min), 0.f);
  float share = common.x * common.y / (label.Size().x * label.Size().y);
  return share > kRounding ? share : 0;
}

bool IsFree(const Engine::Rect& label, const std::vector<InSight>& inSight, const Engine::Rect& room) {
  return Covered(label, room) > 0.999f && std::ranges::all_of(inSight, [&](auto& one) {
           return one.Weight < InSight::kDispensable || Covered(label, one.Area) == 0;
         });
}

/// The best place touches an edge of something along each axis, or has the wish's coordinate. So only those are tried.
vec2 FindLabelPlace(vec2 size, vec2 wish, const std::vector<InSight>& inSight, const Engine::Rect& room,
                    const std::function<float(const Engine::Rect& label)>& objection) {
  vec2 half = size / 2.f, lowest = room.Min + half, highest = glm::max(room.Max - half, lowest);
  std::vector<vec2> edges{wish, lowest, highest};
  for (auto& [area, weight] : inSight) {
    if (weight >= InSight::kDispensable) edges.insert(edges.end(), {area.Min - half, area.Max + half});
  }
  for (auto& edge : edges) edge = glm::clamp(edge, lowest, highest);

  constexpr float kForCovering = 10;
  float farthest = glm::length(room.Size()), least = INFINITY;
  vec2 best = wish;
  for (auto& across : edges) {
    for (auto& upwards : edges) {
      vec2 middle(across.x, upwards.y);
      // Of two places that are as near, the one towards the middle of the screen.
      float cost = glm::length(middle - wish) + glm::length(middle - room.Center()) / 16;
      if (cost >= least) continue;
      const Engine::Rect label{middle - half, middle + half};
      if (objection) cost += farthest * objection(label);
      for (auto& [area, weight] : inSight) {
        if (cost >= least) break;
        float covered = Covered(label, area);
        if (covered > 0) cost += weight * farthest * (1 + kForCovering * covered);
      }
      if (cost < least) {
        least = cost;
        best = middle;
      }
    }
  }
  return best;
}

}  // namespace Common::Tutorial
