#pragma once
#include "engine/graphics/Camera.h"

namespace Common {

// Boxes along the axes, to find out what a camera sees.

struct BoundBoxPoints {
  Engine::vec2 MinPoint, MaxPoint;
};
struct IBoundBoxView {
  virtual ~IBoundBoxView() = default;
  virtual Engine::vec2 BoundBoxSize() const = 0;
  virtual Engine::vec3 BoundBoxWorldPosition() const = 0;
};
struct IBecomeVisible {
  virtual ~IBecomeVisible() = default;
  virtual void ObjectBecomeVisible() = 0;
};
struct IBecomeInvisible {
  virtual ~IBecomeInvisible() = default;
  virtual void ObjectBecomeInvisible() = 0;
};

/// Half of what the camera sees, height first. Swap the two before GetExtremePoints.
Engine::vec2 GetOrthoCameraHalfSize(const Engine::Camera& camera);
Engine::vec2 GetPerspectiveCameraHalfSizeByDistanceToPlane(const Engine::Camera& camera, float cameraDistance);
BoundBoxPoints GetExtremePoints(Engine::vec3 boxPosition, Engine::vec2 boxHalfSize);
/// Whether they overlap; touching isn't enough.
bool AABBTest(const BoundBoxPoints& boundBoxPoints, const BoundBoxPoints& cameraPoints);

/// A box around something. Tells the parts at and below its node when it comes into view and when it leaves.
class BoundBoxView : public Engine::Component, public IBoundBoxView {
 public:
  static void Describe(Fields<BoundBoxView>& f);
  Engine::vec2 BoundBoxSize() const override { return Engine::vec2(_boundBoxSize); }
  Engine::vec3 BoundBoxWorldPosition() const override { return _boundBoxPosition + Owner().WorldPosition(); }
  bool IsVisible() const { return _isVisible; }
  void BoundBoxBecomeVisible();
  void BoundBoxBecomeInvisible();

 private:
  Engine::vec3 _boundBoxPosition{0}, _boundBoxSize{0};
  bool _isVisible = false;
};

}  // namespace Common
