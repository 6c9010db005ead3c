/*
 * Builds a frame from eight corners, four of the parent's rectangle and four of the node's own,
 * with two triangles for each side. Without a parent it adds nothing.
 */
#include "presentation/graphics/BooleanGraphic.h"

namespace Common {
using Engine::Rect;
using Engine::vec2;
using Engine::vec3;

void BooleanGraphic::OnFill(Engine::MeshBuilder& mesh) {
  auto* parent = Owner().Parent();
  if (!parent) return;
  vec2 place(Owner().Position());
  // The parent's bounds are moved by the node's position, so both rectangles share the node's
  // space.
  Rect inner = Owner().Bounds(), outer{parent->Bounds().Min - place, parent->Bounds().Max - place};
  auto color = Engine::Pack(Color());
  auto corners = [&](const Rect& rect) {
    for (vec2 at : {rect.Min, vec2(rect.Min.x, rect.Max.y), rect.Max, vec2(rect.Max.x, rect.Min.y)}) {
      mesh.Add({vec3(at, 0), Engine::MeshBuilder::kPlainUv, color, Engine::MeshBuilder::kPlain});
    }
  };
  corners(outer);
  corners(inner);
  // Corners 0 to 3 are outer, 4 to 7 inner. Side 3 wraps to next = 0 and closes the ring with 3,
  // 4, 7 and 3, 0, 4.
  for (int side = 0; side < 4; ++side) {
    int next = (side + 1) % 4;
    mesh.Triangle(side, next + 4, side + 4);
    mesh.Triangle(side, next, next + 4);
  }
}

}  // namespace Common
