/*
 * Computes boxes for a camera's view and for objects, compares them, and passes changes of
 * visibility on to the parts of a node. The caller joins these steps: it runs AABBTest and then
 * calls BoundBoxBecomeVisible or BoundBoxBecomeInvisible.
 */
#include "presentation/graphics/BoundBox.h"

#include <glm/trigonometric.hpp>

namespace Common {
using Engine::vec2;

vec2 GetOrthoCameraHalfSize(const Engine::Camera& camera) {
  // An orthographic size of 5 with aspect 2 gives (5, 10).
  return {camera.OrthographicSize(), camera.OrthographicSize() * camera.Aspect()};
}

vec2 GetPerspectiveCameraHalfSizeByDistanceToPlane(const Engine::Camera& camera, float cameraDistance) {
  // The angle is halved because it spans the full height: 60 degrees at distance 10 gives 10 *
  // tan(30°), about 5.77.
  float height = cameraDistance * std::tan(glm::radians(camera.FieldOfView() / 2));
  return {height, height * camera.Aspect()};
}

BoundBoxPoints GetExtremePoints(Engine::vec3 boxPosition, vec2 boxHalfSize) {
  return {vec2(boxPosition) - boxHalfSize, vec2(boxPosition) + boxHalfSize};
}

bool AABBTest(const BoundBoxPoints& a, const BoundBoxPoints& b) {
  return a.MaxPoint.x > b.MinPoint.x && a.MinPoint.x < b.MaxPoint.x && a.MaxPoint.y > b.MinPoint.y &&
         a.MinPoint.y < b.MaxPoint.y;
}

void BoundBoxView::Describe(Fields<BoundBoxView>& f) {
  f("_boundBoxPosition", &BoundBoxView::_boundBoxPosition);
  f("_boundBoxSize", &BoundBoxView::_boundBoxSize);
}

void BoundBoxView::BoundBoxBecomeVisible() {
  // Parts are told at a change alone, so a caller may repeat this every frame. Parts inactive at
  // that moment are passed over.
  if (std::exchange(_isVisible, true)) return;
  for (auto* part : Owner().AllBelow<IBecomeVisible>(Engine::Search::ActiveOnly)) part->ObjectBecomeVisible();
}

void BoundBoxView::BoundBoxBecomeInvisible() {
  if (!std::exchange(_isVisible, false)) return;
  for (auto* part : Owner().AllBelow<IBecomeInvisible>(Engine::Search::ActiveOnly)) part->ObjectBecomeInvisible();
}

}  // namespace Common
