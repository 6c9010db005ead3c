#pragma once
#include "engine/motion/BezierCurve.h"

namespace Common {

enum class PathFollowType {
  None,
  FollowX,  ///< the object's x axis points along the path
  FollowY,
};

/// Keeps an object at a share of the way along a curve. Animations drive the progress.
class BezierPathFollow : public Engine::Component {
 public:
  static void Describe(Fields<BezierPathFollow>& f);
  void SetProgress(float progress);
  // Places in the world.
  void SetFirstPointPosition(Engine::vec3 position) { SetPointPosition(0, position); }
  void SetLastPointPosition(Engine::vec3 position);
  void SetPointPosition(int index, Engine::vec3 position);

 protected:
  void OnEnabled() override;
  void OnDisabled() override { _listening.Dispose(); }
  void OnFieldsApplied() override;

 private:
  void SetProgressDirty();
  void CalculateOrientation();

  float _progress = 0;
  Engine::Link<Engine::Node> _object;
  Engine::Link<Engine::BezierCurve> _bezierCurve;
  PathFollowType _pathFollowType = PathFollowType::None;
  Subscription _listening;
};

}  // namespace Common
