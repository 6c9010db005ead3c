/*
 * Runs the timed effects of a harvest and switches the glade decorations of a crop. Play aims the
 * movers at the target and starts flights and effects without waiting for them; the two Wait
 * methods let a caller follow the flights. Delays and waits take the Destroyed token.
 */
#include "map/scene/crops/CropEffectViews.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "engine/scene/LinkFields.h"

namespace Features::Map::Views::Crops {

void CropParticlesView::ParticleMovingObject::Describe(Fields<ParticleMovingObject>& f) {
  f("Particle", &ParticleMovingObject::Particle);
  f("Delay", &ParticleMovingObject::Delay);
}

void CropParticlesView::VFXObject::Describe(Fields<VFXObject>& f) {
  f("Effect", &VFXObject::Effect);
  f("Delay", &VFXObject::Delay);
  f("Duration", &VFXObject::Duration);
}

void CropParticlesView::Describe(Fields<CropParticlesView>& f) {
  f("_movingList", &CropParticlesView::_movingList);
  f("_vfx", &CropParticlesView::_vfx);
}

void CropParticlesView::DisableVFX() {
  for (auto& effect : _vfx) effect.Effect->SetActive(false);
}

void CropParticlesView::Play(Engine::Link<Engine::Node> particleTarget) {
  for (auto& moving : _movingList) {
    moving.Particle->SetTarget(particleTarget);
    Emit(moving).Forget();
  }
  PlayVFX().Forget();
}

// Takes its entry by value, so the coroutine keeps its own copy across the delay.
Task<> CropParticlesView::Emit(ParticleMovingObject moving) {
  co_await Delay(moving.Delay, Destroyed());
  co_await moving.Particle->EmitGroup(Destroyed());
}

Task<> CropParticlesView::PlayVFX() {
  DisableVFX();
  for (auto& effect : _vfx) {
    // Started before the delay, so Duration includes it: with Delay 1 and Duration 3 the effect
    // appears at second 1 and goes at second 3.
    if (effect.Duration > 0) EndVFX(effect).Forget();
    // Delays add up along the list: 1 and then 2 show the second effect at second 3.
    if (effect.Delay > 0) co_await Delay(effect.Delay, Destroyed());
    effect.Effect->SetActive(true);
  }
}

Task<> CropParticlesView::EndVFX(VFXObject effect) {
  co_await Delay(effect.Duration, Destroyed());
  effect.Effect->SetActive(false);
}

Task<> CropParticlesView::WaitForFirstParticleFinishMoving() {
  // Without movers no wait could ever end first, so it returns at once.
  if (_movingList.empty()) co_return;
  std::vector<Task<>> arrivals;
  for (auto& moving : _movingList) {
    arrivals.push_back(
        moving.Particle->WaitUntilSomeFinished(moving.Particle->DefaultSettings().ParticlesCount, Destroyed()));
  }
  // One mover's wait is enough; the others may still be in flight.
  co_await WhenAny(std::move(arrivals));
}

Task<> CropParticlesView::WaitForAllParticlesFinishMoving() {
  // The flights run side by side, so waiting in turn lasts only as long as the longest.
  for (auto& moving : _movingList) co_await moving.Particle->WaitUntilFinished(Destroyed());
}

void CropGoldenGladeView::Describe(Fields<CropGoldenGladeView>& f) {
  f("_gladeBadge", &CropGoldenGladeView::_gladeBadge);
  f("_gladeParticles", &CropGoldenGladeView::_gladeParticles);
}

void CropGoldenGladeView::EnableGladeParticles(bool enable) {
  if (_gladeParticles) _gladeParticles->SetActive(enable);
}

void CropGoldenGladeView::EnableGladeBadge(bool enable) {
  if (_gladeBadge) _gladeBadge->SetActive(enable);
}

}  // namespace Features::Map::Views::Crops
