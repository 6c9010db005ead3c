#pragma once
#include "engine/graphics/SortKey.h"
#include "engine/scene/Node.h"

namespace Engine {
class Camera;
class Graphic;

/// What a component says about everything drawn at and below its node. It is applied to what the scopes above say:
/// alphas are multiplied, clips and masks cut further. Clips and masks leave the node's own graphics as they are.
struct DrawScope {
  float Alpha = 1;
  bool IgnoresAlphaAbove = false;

  const Node* Clip = nullptr;  ///< only what lies in its rectangle is drawn
  vec4 ClipPadding{0};         ///< left, bottom, right, top: moves the edges inwards

  Graphic* Mask = nullptr;  ///< only what lies where this graphic of the same node has more alpha than the cutoff
  float MaskCutoff = 0.01f;
  bool ShowsMask = true;  ///< whether that graphic is drawn as well

  /// Tree: everything below is one unit, drawn in the order of the tree (a canvas). Group: what is below is sorted
  /// among itself (a sorting group). Both stand as one at the place Sorting in what is around them.
  enum class Unit : std::uint8_t { None, Tree, Group } Kind = Unit::None;
  SortKey Sorting;

  /// Which views show it. Overlay: in pixels of the screen (origin in its lower left corner), above all cameras.
  enum class Place : std::uint8_t { Same, World, Overlay } Where = Place::Same;
  const Camera* Only = nullptr;  ///< in the world: only this camera sees it
};

/// A component that changes how everything at and below its node is drawn. Its node must be touched (Change::Look) when
/// what it says changes.
class DrawModifier : public Component {
 public:
  virtual void OnScope(DrawScope& scope) const = 0;
  DrawModifier* AsDrawModifier() final { return this; }
};

}  // namespace Engine
