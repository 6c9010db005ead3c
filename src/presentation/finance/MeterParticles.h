#pragma once
#include "assets/pools/PrefabsPool.h"
#include "presentation/graphics/ParticleMoving.h"

namespace Common {
class Audio;
class MeterParticles;

/// Where particles come from and go back to.
class IMeterParticlesPoolReference : public IDisposable {
 public:
  virtual MeterParticles& Get(Engine::Node& parent) = 0;
  virtual void Return(MeterParticles& particles) = 0;
};

/// A burst of coins or the like that flies to a meter. From a pool, it goes back there when all have landed.
class MeterParticles : public Engine::Component {
 public:
  static void Describe(Fields<MeterParticles>& f);
  void SetPool(const Ref<IMeterParticlesPoolReference>& pool) { _pool = pool; }
  void SetTarget(Engine::Node& target) { _particleMoving->SetTarget(target); }

  /// Both begin a burst. Their token is cancelled when the first have landed, at the latest by the next burst: changes
  /// of meters wait for it.
  CancellationToken SpawnParticlesFromSource(const Engine::Node& source);
  CancellationToken SpawnParticlesToTarget(Engine::Node& particleTarget);
  /// Ends when none is on its way.
  Task<> WaitUntilFinished() { return _particleMoving->WaitUntilFinished(Destroyed()); }

 protected:
  void OnEnabled() override { _defaultPosition = Owner().WorldPosition(); }
  void OnDisabled() override;

 private:
  CancellationToken Spawn();
  Task<> Fly();

  Engine::Link<ParticleMoving> _particleMoving;
  Engine::Link<Audio> _particlesSpawnAudio;
  Engine::vec3 _defaultPosition{0};
  CancellationSource _spawned;
  Weak<IMeterParticlesPoolReference> _pool;
};

// Each kind has a pool of its own.
struct CreditsMeterParticles : MeterParticles {
  static void Describe(Fields<CreditsMeterParticles>& f) { f.Base<MeterParticles>(); }
};
struct GemsMeterParticles : MeterParticles {
  static void Describe(Fields<GemsMeterParticles>& f) { f.Base<MeterParticles>(); }
};
/// Each collection has a currency of its own.
class DecoCurrencyMeterParticles : public MeterParticles {
 public:
  static void Describe(Fields<DecoCurrencyMeterParticles>& f);
  void SetUpDecoCurrencyParticles(Engine::Sprite sprite) { _decoCurrencyParticles->Sprites = {std::move(sprite)}; }

 private:
  Engine::Link<Engine::ParticleSystem> _decoCurrencyParticles;
};

template <class T>
class MeterParticlesPoolReference : public Object, public IMeterParticlesPoolReference {
 public:
  using Reference = typename PrefabsPool<T>::PrefabPoolReference;
  explicit MeterParticlesPoolReference(Ref<Reference> reference) : _reference(std::move(reference)) {}
  MeterParticles& Get(Engine::Node& parent) override { return _reference->Get(parent); }
  void Return(MeterParticles& particles) override { _reference->Return(static_cast<T&>(particles)); }
  void Dispose() override { _reference->Dispose(); }

 private:
  Ref<Reference> _reference;
};

}  // namespace Common
