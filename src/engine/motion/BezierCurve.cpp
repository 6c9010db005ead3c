/*
 * Finds places on a line of cubic segments by share of its length, so that equal shares cover
 * about equal ways in the node's space. At measures the line when _lengths is empty, looks up the
 * step there and answers in the world. A change of the points has to pass through OnFieldsApplied,
 * which empties that table.
 */
#include "engine/motion/BezierCurve.h"

#include <glm/geometric.hpp>

#include "engine/scene/VectorFields.h"

namespace Engine {

static constexpr size_t kSteps = 16;  // that a segment is measured in

void BezierCurve::Point::Describe(Fields<Point>& f) {
  f("place", &Point::Place);
  f("before", &Point::Before, Write::NotZero);
  f("after", &Point::After, Write::NotZero);
}
void BezierCurve::Describe(Fields<BezierCurve>& f) {
  f("points", &BezierCurve::_points);
  f("closed", &BezierCurve::_isClosed, Write::NotZero);
}

void BezierCurve::OnFieldsApplied() {
  // Emptied before Changed is raised, so that a listener who calls At gets the new line.
  _lengths.clear();
  Changed();
}

void BezierCurve::MovePoint(int index, vec3 world) {
  _points[size_t(index)].Place = Owner().ToLocal(world);
  OnFieldsApplied();
}

vec3 BezierCurve::OnSegment(size_t segment, float share) const {
  // The remainder leads from the last point back to the first, for the extra segment of a closed
  // line.
  auto &from = _points[segment], &to = _points[(segment + 1) % _points.size()];
  float left = 1 - share;
  return left * left * left * from.Place + 3 * left * left * share * (from.Place + from.After) +
         3 * left * share * share * (to.Place + to.Before) + share * share * share * to.Place;
}

void BezierCurve::Measure() const {
  size_t segments = _points.size() - (_isClosed ? 0 : 1);
  float length = 0;
  vec3 last = _points[0].Place;
  for (size_t i = 1; i <= segments * kSteps; ++i) {
    // i stands for the end of a step: 16 gives segment 0 at share 1, and 17 gives segment 1 at
    // 1/16.
    vec3 next = OnSegment((i - 1) / kSteps, float((i - 1) % kSteps + 1) / kSteps);
    length += glm::distance(last, next);
    _lengths.push_back(length);
    last = next;
  }
}

vec3 BezierCurve::At(float share) const {
  if (_points.size() < 2) return WorldPoint(0);
  if (_lengths.empty()) Measure();
  float wanted = std::clamp(share, 0.f, 1.f) * _lengths.back();
  auto step = size_t(std::ranges::lower_bound(_lengths, wanted) - _lengths.begin());
  step = std::min(step, _lengths.size() - 1);
  // Points that lie on each other make steps of no length, which must not be divided by.
  float before = step ? _lengths[step - 1] : 0, length = _lengths[step] - before;
  float part = length > 0 ? (wanted - before) / length : 0;
  // Step 20 with a part of 0.5 is segment 1 at (4 + 0.5) / 16, about 0.28.
  return Owner().ToWorld(OnSegment(step / kSteps, (float(step % kSteps) + part) / kSteps));
}

}  // namespace Engine
