/*
 * Places an object on a Bezier curve at a given progress and can turn one of its axes along the
 * path. New progress, applied fields, a moved point and a change of the curve all end in
 * SetProgressDirty, which sets the place first and then the turn. While disabled, the component no
 * longer hears the curve's changes.
 */
#include "presentation/animation/BezierPathFollow.h"

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/gtx/quaternion.hpp>

namespace Common {
using Engine::vec3;

static constexpr float kStep = 1 / 30.f;  // how far before and behind the object its direction is taken

void BezierPathFollow::Describe(Fields<BezierPathFollow>& f) {
  f("_progress", &BezierPathFollow::_progress);
  f("_object", &BezierPathFollow::_object);
  f("_bezierCurve", &BezierPathFollow::_bezierCurve);
  f("_pathFollowType", &BezierPathFollow::_pathFollowType);
}

void BezierPathFollow::OnEnabled() {
  if (_bezierCurve) _listening = _bezierCurve->Changed.Subscribe(this, &BezierPathFollow::SetProgressDirty);
  SetProgressDirty();
}

void BezierPathFollow::OnFieldsApplied() {
  if (IsActiveAndEnabled()) SetProgressDirty();
}

void BezierPathFollow::SetProgress(float progress) {
  _progress = progress;
  SetProgressDirty();
}

void BezierPathFollow::SetLastPointPosition(vec3 position) {
  if (_bezierCurve) SetPointPosition(_bezierCurve->Count() - 1, position);
}

void BezierPathFollow::SetPointPosition(int index, vec3 position) {
  if (!_bezierCurve || index < 0 || index >= _bezierCurve->Count()) return;
  _bezierCurve->MovePoint(index, position);
  SetProgressDirty();
}

void BezierPathFollow::SetProgressDirty() {
  if (!_object || !_bezierCurve || !_bezierCurve->Count()) return;
  _object->SetWorldPosition(_bezierCurve->At(_progress));
  if (_bezierCurve->Count() > 1) CalculateOrientation();
}

void BezierPathFollow::CalculateOrientation() {
  if (_pathFollowType == PathFollowType::None) return;
  float ahead, behind;
  // A closed curve wraps round: from 0 the look back lands near 0.967. An open one stops at its
  // ends, so at 1 the direction is taken from 0.967 to 1.
  if (_bezierCurve->IsClosed()) {
    ahead = glm::fract(_progress + kStep);
    behind = glm::fract(_progress - kStep);
  } else {
    ahead = std::clamp(_progress + kStep, kStep, 1.f);
    behind = std::clamp(_progress - kStep, 0.f, 1 - kStep);
  }
  vec3 direction = _bezierCurve->At(ahead) - _bezierCurve->At(behind);
  // Without a direction the object keeps its turn, as normalizing a zero vector would divide by
  // zero.
  if (glm::length(direction) <= 0) return;
  vec3 axis = _pathFollowType == PathFollowType::FollowX ? vec3(1, 0, 0) : vec3(0, 1, 0);
  auto turn = glm::rotation(axis, glm::normalize(direction));
  _object->SetEuler(glm::degrees(glm::eulerAngles(turn)));
}

}  // namespace Common
