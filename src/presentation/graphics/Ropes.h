#pragma once
#include "engine/graphics/Graphic.h"
#include "engine/graphics/Sprite.h"

namespace Common {

/// A strip of cloth along a chain of nodes between two pins. The nodes lie in the space of its own node.
class RopeStrip : public Engine::SortedGraphic {
 public:
  static void Describe(Fields<RopeStrip>& f);
  void StartSimulation() { _enableSimulation = true; }
  void StopSimulation() { _enableSimulation = false; }  ///< it stays as it hangs
  const Engine::Link<Engine::Node>& StartPointTransform() const { return _start; }
  const Engine::Link<Engine::Node>& EndPointTransform() const { return _end; }

 protected:
  struct RopeNode {
    Engine::vec3 Place{0}, Previous{0};
    Engine::vec3 Seen{0};               ///< where the strip shows it
    Engine::Link<Engine::Node> Target;  ///< the pin that it follows
  };
  void OnCreated() override;
  void OnLateUpdate() override;
  void OnFill(Engine::MeshBuilder& mesh) override;
  void OnSizeChanged() override {}

  virtual void Simulate(float seconds) = 0;
  virtual float Spacing() const = 0;     ///< of the nodes at rest
  virtual float BoneLength() const = 0;  ///< a piece of this length isn't stretched
  void Bind();
  Engine::vec3 PositionOf(const RopeNode& node) const;

  Engine::Link<Engine::Node> _start, _end;
  int _count = 10;
  int _simulations = 2;  // how often a step pulls the nodes back to their distances
  std::vector<RopeNode> _nodes;

 private:
  Engine::Sprite _texture;
  float _width = 1, _tesselation = 1;
  float _boundSpacing = 1;  // what the strip was cut for: a longer rope is stretched
  bool _simulateOnAwake = true, _bindOnAwake = true, _enableSimulation = false;
};

/// The rope of the rope cards. It moves in steps of a fixed length, and is laid straight when a pin jumps.
class DravRope : public RopeStrip {
 public:
  static void Describe(Fields<DravRope>& f);
  void Bind(int count, Engine::Link<Engine::Node> start, Engine::Link<Engine::Node> end);
  void Bind(float ropeLength, Engine::Link<Engine::Node> start, Engine::Link<Engine::Node> end);
  /// A longer rope looks stretched.
  void UpdateLength(float ropeLength) { _nodeLength = ropeLength / float(_count); }
  Engine::vec3 Gravity() const { return _gravity; }

 protected:
  void Simulate(float seconds) override;
  float Spacing() const override { return _nodeLength; }
  float BoneLength() const override { return _initNodeLength; }

 private:
  void LayStraightAfterJump();
  void Integrate();
  void Relax();

  float _frictionFactor = 0.97f;       // how much of its speed a node keeps in a step
  float _maxPositionDelta = 100;       // further apart than this, a pin has jumped
  Engine::vec3 _gravity{0, -3000, 0};  // units a second squared
  float _fixedUpdateDeltaTime = 0.0083f;
  float _nodeLength = 10, _initNodeLength = 10;
};

/// A lighter rope: one step a frame, its nodes pulled to their distances from both ends.
class Rope : public RopeStrip {
 public:
  static void Describe(Fields<Rope>& f);
  void Bind(int count, Engine::Link<Engine::Node> start, Engine::Link<Engine::Node> end);
  void Bind(float ropeLength, Engine::Link<Engine::Node> start, Engine::Link<Engine::Node> end);
  void UpdateNodesDistance(float ropeLength) { _nodeDistance = ropeLength / float(_count); }
  int NodesCount() const { return _count; }

 protected:
  void Simulate(float seconds) override;
  float Spacing() const override { return _nodeDistance; }
  float BoneLength() const override { return _nodeDistance * 2; }

 private:
  void LayStraight();
  void Pull(RopeNode& a, RopeNode& b) const;

  float _nodeDistance = 0.2f, _tension = 0.5f, _frictionFactor = 0, _maxVelocity = 100, _gravityMultiplayer = 1;
};

}  // namespace Common
