#pragma once
#include "engine/graphics/Graphic.h"

namespace Engine {

/// A thing under a pointer.
struct TouchHit {
  Link<Node> Met;
  Link<Camera> SeenThrough;  ///< none: it lies on the screen itself
  vec3 WorldPosition{0};
};

/// The uppermost thing under the point that stops touches, as it is drawn. Left out is what canvas groups let touches
/// go through, and what masks hide. Nothing met: its links are none.
TouchHit TouchFirst(vec2 screen);
/// Only what stands in the world and is seen by this camera, without canvases of cameras and screen. For views that
/// hand touches on to what lies behind them.
std::vector<TouchHit> TouchWorld(vec2 screen, const Camera& camera);

/// Where a point of the screen lies on the plane of a node, in the node's space. The node is seen as its canvas is; one
/// without canvas through the given camera.
std::optional<vec2> ScreenToLocal(const Node& node, vec2 screen, const Camera* camera = nullptr);

/// An unseen area that can be touched: the rectangle of its node or a box of its own. It lies where the picture of the
/// same node, or else the first one below it, is drawn.
class BoxCollider : public Graphic {
 public:
  /// Size zero: as large as the node.
  void SetBox(vec2 center, vec2 size) { _center = center, _size = size; }

  std::optional<SortKey> Sorting() const override;
  bool StopsTouchAt(vec2 local) const override;
  bool MayStopTouches() const override { return true; }
  static void Describe(Fields<BoxCollider>& f);

 protected:
  void OnFill(MeshBuilder&) override {}

 private:
  vec2 _center{0}, _size{0};
};

}  // namespace Engine
