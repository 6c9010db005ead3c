#pragma once
#include "base/Task.h"
#include "engine/motion/Curve.h"
#include "engine/particles/ParticleSystem.h"

namespace Common {

/// What particles fly to, when they shall spread over the rectangle of its node.
class ParticleMovingTarget : public Engine::Component {
 public:
  static void Describe(Fields<ParticleMovingTarget>&) {}
  Engine::vec3 GetWorldPointPosition() const { return Owner().WorldPosition(); }
  /// One of 256 points in the rectangle: the same seed always gives the same one.
  Engine::vec3 GetWorldRectTransformRandomPosition(std::uint32_t seed) const;
};

struct EmitSettings {
  int ParticlesCount = 5;
  float Delay = 0.1f;  ///< seconds after each group
  int GroupsCount = 1;
  static void Describe(Fields<EmitSettings>& f);
};
struct EmitCurveSettings {
  Engine::Curve ParticlesAmount;  ///< in each frame, over the duration as a whole
  float Duration = 0;
  static void Describe(Fields<EmitCurveSettings>& f);
};
struct EmitBurstSettings {
  std::vector<EmitSettings> bursts;  ///< one after the other
  static void Describe(Fields<EmitBurstSettings>& f);
};

/// Emits particles of the system on its node and makes each arrive at a target as its life ends. The target may be seen
/// by another camera, or lie on the screen itself.
class ParticleMoving : public Engine::Component {
 public:
  enum class EmissionMode { Constant, Curve, Burst };
  enum class TargetType { Point, RectTransform };
  enum class Space { World, Screen };  ///< Screen: always the way through the screen, also within one view
  static void Describe(Fields<ParticleMoving>& f);

  void SetTarget(Engine::Link<Engine::Node> target) { _target = target; }
  const EmitSettings& DefaultSettings() const { return _default; }
  int ParticlesCount() const { return System().Count(); }
  void Clear() { System().Clear(); }

  /// Emits as many as the component is set to. A constant one ends when the first particle has arrived, the others with
  /// the last.
  Task<> Emit(CancellationToken token);
  Task<> Emit(int particlesCount, CancellationToken token);  ///< ends when the first one has arrived
  // These end when all have arrived.
  Task<> EmitGroup(CancellationToken token) { return EmitGroup(_default, std::move(token)); }
  Task<> EmitGroup(EmitSettings settings, CancellationToken token);
  Task<> EmitCurve(EmitCurveSettings settings, CancellationToken token);
  Task<> EmitBurst(EmitBurstSettings burstSettings, CancellationToken token);

  // A hidden one has finished.
  Task<> WaitUntilFinished(CancellationToken token);
  /// Waits until so many are on their way and then until one of them has arrived.
  Task<> WaitUntilSomeFinished(int count, CancellationToken token);

 protected:
  void OnCreated() override { System().InWorld = true; }
  void OnLateUpdate() override;

 private:
  Engine::ParticleSystem& System() const;
  Task<> EmitGroups(EmitSettings settings, CancellationToken token);
  Engine::vec3 TargetFor(std::uint32_t seed) const;
  bool IsFlying() const { return IsActiveAndEnabled() && System().Count() > 0; }

  mutable Engine::Link<Engine::ParticleSystem> _system;
  Engine::Link<Engine::Node> _target;
  TargetType _targetType = TargetType::Point;
  Space _targetSpace = Space::World;
  bool _keepZ = true;
  float _destroyDistance = 0.1f;  // in the world: nearer than this a particle has arrived
  // How far the way to the target replaces their own: wholly, without keys. A template's keys are added to those here.
  Engine::Curve _targetMovingOverLifetime;
  EmissionMode _emissionMode = EmissionMode::Constant;
  EmitSettings _default;
  EmitCurveSettings _defaultCurve;
  EmitBurstSettings _defaultBursts;
};

}  // namespace Common
