/*
 * Moves thrown sprites with simple hand-made physics and blows confetti in gusts, both until they
 * are stopped. Play starts a looping task whose waits hang on the token of _playing, and
 * StopInternal cancels that source. The thrower takes an inactive particle from _instances, throws
 * and activates it, and a second task deactivates it after its lifetime. A particle's active flag
 * is therefore what marks it as free for the next throw.
 */
#include "playfield/views/finish/WinParticles.h"

#include "base/FrameLoop.h"
#include "base/Random.h"
#include "engine/scene/LinkFields.h"
#include "engine/scene/VectorFields.h"
#include "engine/templates/TreeCopy.h"
#include "engine/ui/Image.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Playfield::Views::FinishLevel::FinishLevelParticles {
using Engine::vec3;

void FinishLevelWithParticleAnimation::Describe(Fields<FinishLevelWithParticleAnimation>& f) {
  f("StartVelocity", &FinishLevelWithParticleAnimation::StartVelocity);
  f("ConstantForce", &FinishLevelWithParticleAnimation::ConstantForce);
  f("TimeScale", &FinishLevelWithParticleAnimation::TimeScale);
  f("CollisionFriction", &FinishLevelWithParticleAnimation::CollisionFriction);
}

// ---- one

void FinishLevelWithWinParticleView::Describe(Fields<FinishLevelWithWinParticleView>& f) {
  f("_groundHorizontal", &FinishLevelWithWinParticleView::_groundHorizontal);
  f("_particle", &FinishLevelWithWinParticleView::_particle);
  f("_image", &FinishLevelWithWinParticleView::_image);
}

void FinishLevelWithWinParticleView::Throw(const FinishLevelWithParticleAnimation& animation, Direction direction,
                                           const Engine::Sprite& sprite) {
  _animation = animation;
  _direction = direction;
  _velocity = animation.StartVelocity;
  _image->SetPicture(sprite);
  // The particle is reused, so it goes back to its parent's origin, and the trail of its last
  // flight is cleared after that move.
  Owner().SetPosition(vec3(0));
  _particle->Clear();
}

void FinishLevelWithWinParticleView::OnUpdate() {
  float step = float(FrameLoop::Main().Delta()) * _animation.TimeScale;
  // Only the step is mirrored, not _velocity, so StartVelocity.x and ConstantForce.x are both
  // written for Left and turn round together for Right.
  float side = _direction == Direction::Left ? 1 : -1;
  Owner().SetPosition(Owner().Position() + vec3(_velocity.x * side, _velocity.y, 0) * step);
  _velocity += _animation.ConstantForce * step;
  vec3 place = Owner().WorldPosition();
  float ground = _groundHorizontal->WorldPosition().y;
  if (place.y >= ground) return;
  // Each axis has its own factor, and a negative y is what makes a bounce: a velocity of (3, -10)
  // with a friction of (0.5, -0.6) becomes (1.5, 6).
  _velocity *= _animation.CollisionFriction;
  place.y = ground;
  Owner().SetWorldPosition(place);
}

// ---- all

void FinishLevelWithWinParticlesView::Describe(Fields<FinishLevelWithWinParticlesView>& f) {
  f("_animations", &FinishLevelWithWinParticlesView::_animations);
  f("_template", &FinishLevelWithWinParticlesView::_template);
  f("_particlesWarmCount", &FinishLevelWithWinParticlesView::_particlesWarmCount);
  f("_delayBetweenParticles", &FinishLevelWithWinParticlesView::_delayBetweenParticles);
  f("_particleLifetime", &FinishLevelWithWinParticlesView::_particleLifetime);
  f("_particleHolders", &FinishLevelWithWinParticlesView::_particleHolders);
  f("_particleSprites", &FinishLevelWithWinParticlesView::_particleSprites);
  f("_particleAudio", &FinishLevelWithWinParticlesView::_particleAudio);
}

void FinishLevelWithWinParticlesView::OnCreated() { _template->Owner().SetActive(false); }

void FinishLevelWithWinParticlesView::StopInternal() {
  _playing.Cancel();
  for (auto& particle : _instances) {
    // The cancel also ends the waiting AsleepParticle tasks before they can hide their particles,
    // so those are hidden here.
    if (particle) particle->Owner().SetActive(false);
  }
}

// With the default times a throw comes every 0.35 seconds and lasts 2, so six fly at once, which
// is the default warm count. When none is free the pool grows by one.
FinishLevelWithWinParticleView& FinishLevelWithWinParticlesView::GetParticle() {
  for (auto& particle : _instances) {
    if (!particle->Owner().IsActive()) return *particle;
  }
  return MakeParticle();
}
FinishLevelWithWinParticleView& FinishLevelWithWinParticlesView::MakeParticle() {
  auto copy = Engine::TreeCopy::Of(_template->Owner());
  auto& particle = *copy->Get<Particle>();
  _instances.emplace_back(particle);
  Owner().Adopt(std::move(copy));
  return particle;
}

Task<> FinishLevelWithWinParticlesView::Effect() {
  // An empty list would leave nothing to pick from, and no holders would mean a remainder by zero
  // below.
  if (_animations.empty() || _particleHolders.empty() || _particleSprites.empty()) co_return;
  // A loop that still runs is ended first, so two never throw at the same time.
  _playing.Cancel();
  _playing = CancellationSource::Linked({Destroyed()});
  auto token = _playing.Token();
  while (int(_instances.size()) < _particlesWarmCount) MakeParticle();
  Random random;
  auto any = [&](auto& list) -> auto& { return list[size_t(random.Next(0, int(list.size())))]; };
  for (size_t i = 1;; ++i) {
    auto& particle = GetParticle();
    // The holder and the side both follow from i. With two holders, odd throws leave holder 1 to
    // the right and even ones leave holder 0 to the left.
    particle.Owner().SetParent(*_particleHolders[i % _particleHolders.size()], Engine::Keep::LocalPlace);
    particle.Throw(any(_animations), i % 2 ? Particle::Direction::Right : Particle::Direction::Left,
                   any(_particleSprites));
    // Activated only after Throw, so it does not show up at its old place with its old picture.
    particle.Owner().SetActive(true);
    AsleepParticle(particle, token).Forget();
    _particleAudio->Play();
    co_await Delay(_delayBetweenParticles, token);
  }
}

Task<> FinishLevelWithWinParticlesView::AsleepParticle(Engine::Link<Particle> particle, CancellationToken token) {
  co_await Delay(_particleLifetime, token);
  particle->Owner().SetActive(false);
}

// ---- confetti

void FinishLevelWithWinConfettiView::Describe(Fields<FinishLevelWithWinConfettiView>& f) {
  f("_particle", &FinishLevelWithWinConfettiView::_particle);
  f("_emissionTime", &FinishLevelWithWinConfettiView::_emissionTime);
  f("_emissionPause", &FinishLevelWithWinConfettiView::_emissionPause);
}
void FinishLevelWithWinConfettiView::StopInternal() {
  _playing.Cancel();
  // A cancel in the middle of a gust leaves Emits on, since the loop never reaches the line that
  // turns it off.
  if (_particle) _particle->Emits = false;
}
Task<> FinishLevelWithWinConfettiView::Blow() {
  _playing.Cancel();
  _playing = CancellationSource::Linked({Destroyed()});
  auto token = _playing.Token();
  while (true) {
    _particle->Emits = true;
    co_await Delay(_emissionTime, token);
    _particle->Emits = false;
    co_await Delay(_emissionPause, token);
  }
}

}  // namespace Features::Playfield::Views::FinishLevel::FinishLevelParticles
