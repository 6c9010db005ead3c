#pragma once
#include "base/Task.h"
#include "engine/graphics/Sprite.h"
#include "engine/particles/ParticleSystem.h"

namespace Common {
class Audio;
}
namespace Engine {
class Image;
}

// What flies around the window of a won level until it closes.

namespace Features::Playfield::Views::FinishLevel::FinishLevelParticles {

/// How a thrown thing flies. Lengths are in units of the window.
struct FinishLevelWithParticleAnimation {
  Engine::vec2 StartVelocity{0};
  Engine::vec2 ConstantForce{0};  ///< added to the velocity each second
  float TimeScale = 1;
  Engine::vec2 CollisionFriction{1};  ///< what is left of the velocity when it meets the ground
  static void Describe(Fields<FinishLevelWithParticleAnimation>& f);
};

/// A thing that is thrown, bounces on the ground and leaves a trail.
class FinishLevelWithWinParticleView : public Engine::Component {
 public:
  enum class Direction { Left, Right };
  /// Begins to fly from where its parent stands.
  void Throw(const FinishLevelWithParticleAnimation& animation, Direction direction, const Engine::Sprite& sprite);
  static void Describe(Fields<FinishLevelWithWinParticleView>& f);

 protected:
  void OnUpdate() override;

 private:
  Engine::Link<Engine::Node> _groundHorizontal;
  Engine::Link<Engine::ParticleSystem> _particle;
  Engine::Link<Engine::Image> _image;
  FinishLevelWithParticleAnimation _animation;
  Direction _direction = Direction::Left;
  Engine::vec2 _velocity{0};
};

/// Throws one thing after the other, to the left and to the right in turn.
class FinishLevelWithWinParticlesView : public Engine::Component {
 public:
  void Play() { Effect().Forget(); }  ///< a stopped one begins anew
  void StopInternal();
  static void Describe(Fields<FinishLevelWithWinParticlesView>& f);

 protected:
  void OnCreated() override;
  void OnDisabled() override { StopInternal(); }

 private:
  using Particle = FinishLevelWithWinParticleView;
  Task<> Effect();
  Particle& GetParticle();
  Particle& MakeParticle();
  Task<> AsleepParticle(Engine::Link<Particle> particle, CancellationToken token);

  std::vector<FinishLevelWithParticleAnimation> _animations;
  Engine::Link<Particle> _template;
  int _particlesWarmCount = 6;
  float _delayBetweenParticles = 0.35f, _particleLifetime = 2;  // seconds
  std::vector<Engine::Link<Engine::Node>> _particleHolders;
  std::vector<Engine::Sprite> _particleSprites;
  Engine::Link<Common::Audio> _particleAudio;

  std::vector<Engine::Link<Particle>> _instances;
  CancellationSource _playing;
};

/// Confetti that blows in gusts.
class FinishLevelWithWinConfettiView : public Engine::Component {
 public:
  void Play() { Blow().Forget(); }
  void StopInternal();
  static void Describe(Fields<FinishLevelWithWinConfettiView>& f);

 protected:
  void OnEnabled() override { _particle->Emits = false; }
  void OnDisabled() override { StopInternal(); }

 private:
  Task<> Blow();

  Engine::Link<Engine::ParticleSystem> _particle;
  float _emissionTime = 5, _emissionPause = 1;  // seconds
  CancellationSource _playing;
};

}  // namespace Features::Playfield::Views::FinishLevel::FinishLevelParticles
