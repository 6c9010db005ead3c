#pragma once
#include "engine/motion/Curve.h"
#include "engine/motion/Tween.h"

namespace Common {

/// Moves its node from one thing to another, along a line that is bent to the left by a curve.
class CurveMovementComponent : public Engine::Component {
 public:
  static void Describe(Fields<CurveMovementComponent>& f);

  // A move that comes while one runs ends at once.
  void Move() { Move(CancellationToken()).Forget(); }
  Task<> Move(CancellationToken token) { return Move(_fromTarget, _toTarget, _duration, _ease, std::move(token)); }
  Task<> Move(Engine::Link<Engine::Node> fromTarget, Engine::Link<Engine::Node> toTarget, float duration,
              Engine::Ease ease, CancellationToken token = {});

  // None: where its own node stands.
  void SetFromPosition(Engine::Link<Engine::Node> fromTarget) { _fromTarget = fromTarget; }
  void SetToPosition(Engine::Link<Engine::Node> toTarget) { _toTarget = toTarget; }
  void SetProgress(float progress);
  /// Looks anew where the targets are.
  void Invalidate();

 protected:
  void OnCreated() override { SetPositions(); }
  void OnFieldsApplied() override;

 private:
  Engine::vec3 PlaceOf(const Engine::Link<Engine::Node>& target) const;
  void SetPositions();
  void SetProgressDirty();

  float _progress = 0;
  Engine::Curve _curve;
  float _curveScale = 1;
  Engine::Link<Engine::Node> _fromTarget, _toTarget;
  float _duration = 1;
  Engine::Ease _ease = Engine::Ease::Linear;
  Engine::vec3 _fromPosition{0}, _toPosition{0};
  bool _isMoving = false;
};

}  // namespace Common
