/*
 * Puts its node at a share of the way between two stored places and pushes it aside by the value
 * of a curve. SetProgressDirty works from the stored places, so new targets count only once these
 * are read again, as by Invalidate or Move. Move runs the progress from 0 to 1 with a tween.
 */
#include "presentation/animation/CurveMovementComponent.h"

#include <glm/geometric.hpp>

#include "base/RaisedFlag.h"

namespace Common {
using Engine::vec3;

void CurveMovementComponent::Describe(Fields<CurveMovementComponent>& f) {
  f("_progress", &CurveMovementComponent::_progress);
  f("_curve", &CurveMovementComponent::_curve);
  f("_curveScale", &CurveMovementComponent::_curveScale);
  f("_fromTarget", &CurveMovementComponent::_fromTarget);
  f("_toTarget", &CurveMovementComponent::_toTarget);
  f("_duration", &CurveMovementComponent::_duration);
  f("_ease", &CurveMovementComponent::_ease);
}

vec3 CurveMovementComponent::PlaceOf(const Engine::Link<Engine::Node>& target) const {
  return target ? target->WorldPosition() : Owner().WorldPosition();
}

void CurveMovementComponent::SetPositions() {
  _fromPosition = PlaceOf(_fromTarget);
  _toPosition = PlaceOf(_toTarget);
}

void CurveMovementComponent::SetProgressDirty() {
  vec3 way = _toPosition - _fromPosition;
  float length = glm::length(way);
  vec3 direction = length > 0 ? way / length : vec3(0);
  float aside = _curve.At(_progress) * _curveScale;
  // The left of the way is its direction turned by 90 degrees in the xy plane: for (0, 1, 0) it is
  // (-1, 0, 0).
  Owner().SetWorldPosition(_fromPosition + way * _progress + vec3(-direction.y, direction.x, 0) * aside);
}

void CurveMovementComponent::SetProgress(float progress) {
  _progress = progress;
  SetProgressDirty();
}

void CurveMovementComponent::Invalidate() {
  SetPositions();
  SetProgressDirty();
}

// An animation has moved the progress; the targets may have moved too.
void CurveMovementComponent::OnFieldsApplied() {
  if (!IsActiveAndEnabled()) return;
  // A missing target keeps its stored place. Reading the node's own would shift the start with
  // each step: halfway from 0 to 10 it would become 5.
  if (_fromTarget) _fromPosition = _fromTarget->WorldPosition();
  if (_toTarget) _toPosition = _toTarget->WorldPosition();
  SetProgressDirty();
}

Task<> CurveMovementComponent::Move(Engine::Link<Engine::Node> fromTarget, Engine::Link<Engine::Node> toTarget,
                                    float duration, Engine::Ease ease, CancellationToken token) {
  if (_isMoving) co_return;
  _fromTarget = fromTarget;
  _toTarget = toTarget;
  SetPositions();
  // Lowered when the coroutine ends, also by cancellation, so the next move can run.
  RaisedFlag moving(_isMoving);
  auto move = Engine::TweenValue(*this, 0.f, 1.f, duration, [this](float share) { SetProgress(share); });
  co_await move.By(ease).Await(std::move(token));
}

}  // namespace Common
