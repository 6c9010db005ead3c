#pragma once
#include "engine/graphics/Graphic.h"

namespace Engine {

/// The space that a view shows, to its four sides.
class ViewVolume {
 public:
  explicit ViewVolume(const mat4& viewProjection);
  /// Whether the box around the graphic's mesh reaches into it. A box just outside a corner may count as inside.
  bool Meets(Graphic& graphic) const;

 private:
  vec4 _sides[4];  // planes whose normals point inwards
};

/// Whether an active graphic at or below the node lies in the view of a camera that shows it, or on the screen itself.
/// What covers or masks it doesn't count. True as soon as something has moved: it needs no picture.
bool IsVisible(const Node& node);

/// What the active graphics at and below the node cover, in x and y of the world. Without any: the node's place.
Rect WorldBounds(const Node& node);

}  // namespace Engine
