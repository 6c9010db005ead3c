#pragma once
#include "engine/graphics/Graphic.h"
#include "engine/graphics/Sprite.h"
#include "engine/motion/Curve.h"

namespace Engine {

struct Particle {
  vec3 Position, Velocity;     ///< in the space of the system's node, or of the world
  float Remaining, Lifetime;   ///< seconds; without any remaining it goes in the next step
  float Size, Rotation, Spin;  ///< degrees, and degrees a second
  PackedColor Color;
  std::uint32_t Seed;  ///< its own, for treating particles unlike
};

/// Many small pictures that come, move and go. They live by game time, whether somebody sees them or not.
///
/// A pair of numbers is a range that each particle takes its own value from. Lengths are in units of the node.
class ParticleSystem : public SortedGraphic {
 public:
  static void Describe(Fields<ParticleSystem>& f);

  // ---- settings; they may change at any time
  float Duration = 5;  ///< of one round, in seconds
  bool Loops = true, PlaysAtStart = true;
  vec2 Lifetime{1}, Speed{100}, Size{20}, Rotation{0}, Spin{0};
  vec4 StartColor{1}, OtherStartColor{1};  ///< each particle is a mix of both
  vec2 Force{0}, Drift{0};                 ///< Force adds to the velocity each second, Drift moves without changing it
  bool InWorld = false;                    ///< particles stay behind when the node moves
  int MostParticles = 1000;

  bool Emits = true;
  float Rate = 10, RatePerDistance = 0;  ///< particles a second, and for each unit that the node moves
  struct Burst {
    float Time = 0;
    int Count = 30;
    static void Describe(Fields<Burst>& f);
  };
  std::vector<Burst> Bursts;

  enum class Form { Point, Circle, Rectangle };
  Form Shape = Form::Circle;
  vec2 ShapeSize{50};                  ///< where particles begin: its whole width and height
  float Direction = 90, Spread = 360;  ///< where they go, in degrees; from a circle with a full spread: outwards

  Curve SizeOverLife, AlphaOverLife;  ///< from 0 to 1; without keys nothing changes
  std::vector<Sprite> Sprites;        ///< of one atlas; none: plain squares
  vec2 StartFrame{0};                 ///< which of them, as a share of their number
  float FrameCycles = 0;              ///< how many times a particle goes through all of them in its life
  bool Glows = false;                 ///< light in place of colour
  std::uint32_t Seed = 0;             ///< 0: another one for each system

  // ---- running it; what stands below with it
  void Play();  ///< goes on, or begins anew when it had ended
  void Stop();  ///< no new particles; those that are there live on
  void Clear();
  bool IsPlaying() const { return _isPlaying; }
  bool IsAlive() const { return _isPlaying || !_particles.empty(); }

  void Emit(int count);
  /// What is written here shows in the next picture.
  std::vector<Particle>& Particles();
  int Count() const { return int(_particles.size()); }
  float LongestLifetime() const { return std::max(Lifetime.x, Lifetime.y); }
  /// Lets time pass at once.
  void Simulate(float seconds);

  std::optional<SortKey> Sorting() const override;
  const mat4& Matrix() const override;

 protected:
  void OnEnabled() override;
  void OnUpdate() override;
  void OnParentChanged() override { _isInCanvas.reset(); }
  void OnSizeChanged() override {}
  void OnFill(MeshBuilder& mesh) override;

 private:
  void Step(float seconds);
  void EmitFor(float from, float to, float seconds);
  void Move(float seconds);
  float Random(vec2 range);
  template <class F>
  void All(F call);

  std::vector<Particle> _particles;
  float _time = 0, _owed = 0;  // since the start of the round; parts of particles that are to come
  std::optional<vec3> _lastPlace;
  std::uint32_t _random = 0;
  bool _isPlaying = false;
  mutable std::optional<bool> _isInCanvas;
};

/// Makes the particle systems at and below its node part of the canvas: drawn in the order of the tree.
class CanvasParticles : public Component {
 public:
  static void Describe(Fields<CanvasParticles>&) {}
  bool Draws(const ParticleSystem& system) const;
};

}  // namespace Engine
