/*
 * Answers whether graphics lie in a view and how much of the world they cover. Both questions turn
 * each mesh box into an upright box in the world with WorldBox. For visibility, ViewsOf finds
 * which views show the node, and ViewVolume tests the box against the four sides of each.
 */
#include "engine/graphics/Visibility.h"

#include <glm/gtc/matrix_access.hpp>

#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawScope.h"

namespace Engine {

namespace {

Box WorldBox(Graphic& graphic) {
  auto [center, half] = graphic.MeshBox();
  auto& world = graphic.Matrix();
  // The sizes of the axes add up, so the box holds the mesh however it is turned. Half sizes 2 and
  // 1, turned by 90 degrees, become 1 and 2.
  return {vec3(world * vec4(center, 1)),
          glm::abs(vec3(world[0])) * half.x + glm::abs(vec3(world[1])) * half.y + glm::abs(vec3(world[2])) * half.z};
}

/// What the nearest canvas above says about the views that show the node.
DrawScope ViewsOf(const Node& node) {
  for (auto* at = &node; at; at = at->Parent()) {
    for (auto& component : at->Components()) {
      DrawScope says;
      if (auto* modifier = component->AsDrawModifier(); modifier && modifier->IsEnabled()) modifier->OnScope(says);
      // A modifier that leaves Where at Same, as SortingGroup does, doesn't end the search.
      if (says.Where != DrawScope::Place::Same) return says;
    }
  }
  return {};
}

bool IsInView(Graphic& graphic) {
  if (!graphic.IsActiveAndEnabled() || graphic.Mesh().IsEmpty()) return false;
  auto views = ViewsOf(graphic.Owner());
  if (views.Where == DrawScope::Place::Overlay) return ViewVolume(Screen::Projection()).Meets(graphic);
  return std::ranges::any_of(Camera::Enabled(), [&](auto& camera) {
    return camera->Shows(graphic.Owner(), views.Only) && ViewVolume(camera->ViewProjection()).Meets(graphic);
  });
}

}  // namespace

ViewVolume::ViewVolume(const mat4& viewProjection) {
  // A point is in view while -w <= x <= w, and likewise for y. Each sum of rows is one of these
  // conditions as a plane; its length doesn't matter, because only the sign is used.
  vec4 x = glm::row(viewProjection, 0), y = glm::row(viewProjection, 1), w = glm::row(viewProjection, 3);
  _sides[0] = w + x;
  _sides[1] = w - x;
  _sides[2] = w + y;
  _sides[3] = w - y;
}

bool ViewVolume::Meets(Graphic& graphic) const {
  auto [center, half] = WorldBox(graphic);
  for (auto& side : _sides) {
    // Tests the corner farthest along the normal. With normal (1, 0, 0) and offset 1, a centre at
    // -1.5 with half size 0.4 gives -0.1 and is outside; 0.5 gives 0 and still counts.
    if (glm::dot(vec3(side), center) + side.w + glm::dot(glm::abs(vec3(side)), half) < 0) return false;
  }
  return true;
}

bool IsVisible(const Node& node) {
  return std::ranges::any_of(node.AllBelow<Graphic>(Search::ActiveOnly), [](auto* each) { return IsInView(*each); });
}

Rect WorldBounds(const Node& node) {
  // Empty at first, since a rectangle at zero would stretch the result to the world's origin.
  std::optional<Rect> all;
  for (auto* graphic : node.AllBelow<Graphic>(Search::ActiveOnly)) {
    if (!graphic->IsEnabled() || graphic->Mesh().IsEmpty()) continue;
    auto [center, half] = WorldBox(*graphic);
    Rect own{center - half, center + half};
    all = all ? Rect{glm::min(all->Min, own.Min), glm::max(all->Max, own.Max)} : own;
  }
  return all.value_or(Rect{node.WorldPosition(), node.WorldPosition()});
}

}  // namespace Engine
