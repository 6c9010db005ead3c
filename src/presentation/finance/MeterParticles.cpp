/*
 * Moves a burst of particles from a source to a target and tells waiters when the first have
 * landed. Both public spawn methods place the node and end in Spawn, which renews the shared
 * cancellation source and starts Fly. Fly cancels that source after the emission and, once none is
 * on its way, gives a pooled instance back.
 */
#include "presentation/finance/MeterParticles.h"

#include "engine/scene/LinkFields.h"
#include "presentation/audio/AudioComponents.h"

namespace Common {

void MeterParticles::Describe(Fields<MeterParticles>& f) {
  f("_particleMoving", &MeterParticles::_particleMoving);
  f("_particlesSpawnAudio", &MeterParticles::_particlesSpawnAudio);
}
void DecoCurrencyMeterParticles::Describe(Fields<DecoCurrencyMeterParticles>& f) {
  f.Base<MeterParticles>();
  f("_decoCurrencyParticles", &DecoCurrencyMeterParticles::_decoCurrencyParticles).On("_particleMoving");
}

void MeterParticles::OnDisabled() {
  if (_pool.lock()) Owner().SetWorldPosition(_defaultPosition);
}

CancellationToken MeterParticles::SpawnParticlesFromSource(const Engine::Node& source) {
  Owner().SetWorldPosition(source.WorldPosition());
  return Spawn();
}
CancellationToken MeterParticles::SpawnParticlesToTarget(Engine::Node& particleTarget) {
  if (_pool.lock()) Owner().SetWorldPosition(_defaultPosition);
  SetTarget(particleTarget);
  return Spawn();
}

CancellationToken MeterParticles::Spawn() {
  // Whoever still waits for the previous burst is released here. The link to Destroyed() releases
  // waiters when the component goes before anything has landed.
  std::exchange(_spawned, CancellationSource::Linked({Destroyed()})).Cancel();
  auto token = _spawned.Token();
  Fly().Forget();
  return token;
}

Task<> MeterParticles::Fly() {
  if (_particlesSpawnAudio) _particlesSpawnAudio->Play();
  co_await _particleMoving->Emit(Destroyed());
  _spawned.Cancel();
  co_await WaitUntilFinished();
  if (auto pool = _pool.lock()) pool->Return(*this);
}

}  // namespace Common
