#pragma once
#include "engine/scene/Node.h"

namespace Engine {

/// What stops touches where it is: pictures, and boxes in the world. A component answers Component::AsTouchable with
/// it.
struct ITouchable {
  virtual ~ITouchable() = default;
  /// Whether a point of its node's plane, in the node's space, meets it.
  virtual bool IsMetAt(vec2 local) const = 0;
};

/// A thing under a pointer.
struct TouchHit {
  Link<Node> Met;
  Link<Camera> SeenThrough;  ///< none: it lies on the screen itself
  vec3 WorldPosition{0};
};

/// Everything under the point, uppermost first, in the order in which it is drawn. Left out is what canvas groups let
/// touches go through, and what masks hide.
std::vector<TouchHit> TouchAll(vec2 screen);
/// Only what stands in the world this camera shows, without the user interface. For views that hand touches on to what
/// lies behind them.
std::vector<TouchHit> TouchWorld(vec2 screen, const Camera& camera);

/// The rectangle of its node, or a box of its own, as something that can be touched.
class BoxCollider : public Component, public ITouchable {
 public:
  /// Zero size: as large as the node.
  void SetBox(vec2 center, vec2 size) { _center = center, _size = size; }

  const ITouchable* AsTouchable() const override { return this; }
  bool IsMetAt(vec2 local) const override;
  static void Describe(Fields<BoxCollider>& f);

 private:
  vec2 _center{0}, _size{0};
};

}  // namespace Engine
