/*
 * Lets rewards fly to their meters as bursts of pooled particles. Initialize must have stored a
 * pool for a kind before a burst of it can be had; without one the meters are still updated, only
 * with nothing to wait for. A flight takes an instance, starts it and passes its token to the
 * meters, so that they count when the first particles land. The instance returns to its pool by
 * itself.
 */
#include "presentation/finance/TransactionParticleProvider.h"

#include "base/FrameLoop.h"
#include "base/Log.h"

namespace Common {

// Takes its arguments by value because the coroutine may still wait for the prefab when the
// caller's own are gone. The wrapper hides T, so that pools of all three kinds fit into one map.
template <class T>
static Task<Ref<IMeterParticlesPoolReference>> LoadPool(Ref<PrefabsPool<T>> pool, Ref<IAssetProvider> assetProvider,
                                                        std::string key, int size) {
  auto prefab = co_await assetProvider->LoadAsync<T>(std::move(key));
  co_return std::make_shared<MeterParticlesPoolReference<T>>(pool->GetPoolReference(prefab, size));
}

Task<> TransactionParticleProvider::Initialize(Ref<IAssetProvider> assetProvider, std::string key, RewardSkuId kind,
                                               Engine::Link<Engine::Node> spawnParent, int defaultPoolSize) {
  if (!_defaults.contains(kind)) {
    Ref<IMeterParticlesPoolReference> pool;
    switch (kind) {
      case RewardSkuId::Credits: pool = co_await LoadPool(_use.Credits, assetProvider, key, defaultPoolSize); break;
      case RewardSkuId::Gems: pool = co_await LoadPool(_use.Gems, assetProvider, key, defaultPoolSize); break;
      case RewardSkuId::DecoCurrency:
        pool = co_await LoadPool(_use.DecoCurrency, assetProvider, key, defaultPoolSize);
        break;
      default: throw ArgumentError("The sku id is not supported.", "rewardSkuId");
    }
    // Another call for the same kind may have stored its pool while this one was loading. The
    // first one stored stays, since bursts may already use it, and the later one is given up.
    auto [entry, isFirst] = _defaults.try_emplace(kind, pool);
    if (!isFirst) pool->Dispose();  // loaded twice at once
  }
  _defaults[kind].SpawnParent = spawnParent;
}

std::vector<Engine::Node*> TransactionParticleProvider::GetParticleTarget(RewardSkuId kind) {
  std::vector<Engine::Node*> targets;
  for (auto* meter : _use.Meters->MetersOf(kind)) targets.push_back(&meter->ParticleTarget());
  return targets;
}

MeterParticles* TransactionParticleProvider::GetDefaultParticles(RewardSkuId kind) {
  auto found = _defaults.find(kind);
  auto meters = _use.Meters->MetersOf(kind);
  // All checks come before the pool is touched, so that no instance is taken out when there is
  // nowhere to begin or to fly to.
  if (found == _defaults.end() || !found->second.SpawnParent || meters.empty()) return nullptr;
  auto& particles = found->second.Pool->Get(*found->second.SpawnParent);
  // Fly needs the pool to give the instance back after its flight.
  particles.SetPool(found->second.Pool);
  particles.SetTarget(meters.front()->ParticleTarget());
  return &particles;
}

// A config for Credits whose only reward is of kind Gems gives false, and then neither particles
// nor meters are touched.
static bool HasReward(const AnimateParticlesConfig& config) {
  return std::ranges::any_of(config.Rewards, [&](auto& reward) { return reward->Kind == config.RewardSkuId; });
}

CancellationToken TransactionParticleProvider::Start(MeterParticles& particles, const AnimateParticlesConfig& config,
                                                     const Engine::Link<Engine::Node>& parent) {
  auto& node = particles.Owner();
  if (parent) node.SetParent(*parent);
  node.SetScale(Engine::vec3(1));
  // This comes last because it sets the world position, which a change of parent afterwards could
  // shift.
  return particles.SpawnParticlesFromSource(*config.ParticlesStartPosition);
}

Task<> TransactionParticleProvider::AnimateParticles(AnimateParticlesConfig config,
                                                     Engine::Link<Engine::Node> targetParent) {
  if (!HasReward(config)) co_return;
  Engine::Link<MeterParticles> particles = GetDefaultParticles(config.RewardSkuId);
  TransactionAnimationSettings settings{.PlayAudio = true};
  if (particles) settings.Wait = Start(*particles, config, targetParent);
  _use.Meters->Update(config.RewardSkuId, settings);
  if (particles) co_await particles->WaitUntilFinished();
}

// Gives the burst the icon of the current collection: with CollectionId 7 the key is
// "DecoCurrency_7[deco_icon_7]". Without data the sprites stay as they are. A failed load is only
// logged, so the flight goes on, while a cancellation is passed on and ends it.
Task<> TransactionParticleProvider::ShowCollection(Engine::Link<DecoCurrencyMeterParticles> particles) {
  auto data = _use.DecoCurrencyData.empty() ? nullptr : _use.DecoCurrencyData.front()->Get();
  if (!data) co_return;
  auto id = std::to_string(data->CollectionId);
  try {
    auto icon = co_await _use.AssetProvider->LoadAsync<Engine::Sprite>("DecoCurrency_" + id + "[deco_icon_" + id + "]");
    particles->SetUpDecoCurrencyParticles(icon);
  } catch (const OperationCanceled&) {
    throw;
  } catch (const std::exception&) {
    GetLogger<TransactionParticleProvider>()->Error("The currency flies without its icon", std::current_exception());
  }
}

Task<> TransactionParticleProvider::AnimateParticlesFade(AnimateParticlesConfig config,
                                                         Engine::Link<Engine::Node> targetParent) {
  if (!HasReward(config)) co_return;
  Engine::Link<MeterParticles> particles = GetDefaultParticles(config.RewardSkuId);
  TransactionAnimationSettings settings{.PlayAudio = true};
  if (!particles) {
    _use.Meters->Update(config.RewardSkuId, settings);
    co_return;
  }
  // The list cannot be empty here: GetDefaultParticles has just found a meter, and nothing was
  // awaited since. It is also the meter that the particles have as their target.
  Engine::Link<TransactionMeter> meter = _use.Meters->MetersOf(config.RewardSkuId).front();
  // The icon is awaited before the meter is lifted, so a slow load doesn't leave the meter above
  // the popup with nothing flying.
  if (auto* currency = dynamic_cast<DecoCurrencyMeterParticles*>(particles.Get())) co_await ShowCollection(currency);
  meter->SetParent(*targetParent);
  meter->FadeIn();
  settings.Wait = Start(*particles, config, targetParent);
  _use.Meters->Update(config.RewardSkuId, settings);
  co_await particles->WaitUntilFinished();
  co_await NextFrame();  // the meter takes what was held
  // Landing is not the end of counting, so the meter goes back to its own parent only after the
  // transaction is complete.
  co_await meter->WaitForCurrentTransactionComplete();
  meter->ResetParent();
}

void TransactionParticleProvider::Dispose() {
  // The map is emptied before the pools are disposed, so a second call finds nothing to dispose.
  for (auto& [_, particles] : std::exchange(_defaults, {})) particles.Pool->Dispose();
}

}  // namespace Common
