#pragma once
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/text/Text.h"
#include "presentation/animation/AnimationAdapter.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/graphics/ParticleMoving.h"

// Board, piggy and target are switched off in their templates, and switch themselves on when they are asked to play.

namespace Features::Playfield::Piggy::View {

/// Counts the savings up.
class PiggyLevelEndBoardView : public Engine::Component {
 public:
  static constexpr float CreditsIncrementDuration = 1.3f;

  void InitView(std::int64_t initialCredits);
  void UpdateCreditsText(std::int64_t amount);
  Task<> Show(CancellationToken token);
  Task<> Hide(CancellationToken token);
  /// Cancelled, it shows the target at once and ends normally.
  Task<> AnimateCreditsAccumulation(std::int64_t targetCredits, CancellationToken token);

  static void Describe(Fields<PiggyLevelEndBoardView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Text> _creditsText;
  std::int64_t _initialCredits = 0;
};

class PiggyLevelEndAnimationView : public Engine::Component {
 public:
  Task<> PlayJumpAnimation(CancellationToken token);

  static void Describe(Fields<PiggyLevelEndAnimationView>& f);

 private:
  Engine::Link<Common::AnimationAdapter> _animationAdapter;
};

/// Where the coins land.
class PiggyCoinTargetView : public Engine::Component {
 public:
  Engine::Link<Engine::Node> ParticleTarget() const { return _particleTarget; }
  void PlayCoinTargetAnimation();

  static void Describe(Fields<PiggyCoinTargetView>& f);

 private:
  Engine::Link<Engine::ClipPlayer> _animation;
  Engine::Link<Engine::Node> _particleTarget;
};

/// The burst of one card. Taken from a pool.
class PiggyCardParticlesView : public Engine::Component {
 public:
  void PlayStarsParticles();
  /// Ends when all coins have landed.
  Task<> SpawnCoinParticlesToTarget(Engine::Link<Engine::Node> target);

  static void Describe(Fields<PiggyCardParticlesView>& f);

 private:
  Engine::Link<Common::ParticleMoving> _particleMoving;
  Engine::Link<Engine::ParticleSystem> _ringStarsParticleSystem, _bigStarsParticleSystem;
  Engine::Link<Common::Audio> _coinStartAudioConfig, _coinFinishAudioConfig;
};

/// The fan that played cards fly into. The z of a holder's position is the tilt of its card, in degrees.
class PiggyLevelEndCardPositionsView : public Engine::Component {
 public:
  std::vector<Engine::Link<Engine::Node>> CardPositions;

  static void Describe(Fields<PiggyLevelEndCardPositionsView>& f);
};

}  // namespace Features::Playfield::Piggy::View
