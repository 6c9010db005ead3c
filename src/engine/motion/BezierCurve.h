#pragma once
#include "base/Event.h"
#include "engine/scene/Node.h"

namespace Engine {

/// A smooth line through points, for things that fly along it.
class BezierCurve : public Component {
 public:
  struct Point {
    vec3 Place{0};             ///< in the space of its node
    vec3 Before{0}, After{0};  ///< what pulls the line on its way here and on, counted from Place
    static void Describe(Fields<Point>& f);
  };
  static void Describe(Fields<BezierCurve>& f);

  int Count() const { return int(_points.size()); }
  bool IsClosed() const { return _isClosed; }
  vec3 WorldPoint(int index) const { return Owner().ToWorld(_points[size_t(index)].Place); }
  void MovePoint(int index, vec3 world);
  /// The place in the world after this share of its length. It needs a point.
  vec3 At(float share) const;
  Event<> Changed;

 protected:
  void OnFieldsApplied() override;

 private:
  void Measure() const;
  vec3 OnSegment(size_t segment, float share) const;

  std::vector<Point> _points;
  bool _isClosed = false;
  mutable std::vector<float> _lengths;  // from the start to the end of each step; empty: to be measured
};

}  // namespace Engine
