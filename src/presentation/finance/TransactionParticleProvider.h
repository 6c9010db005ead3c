#pragma once
#include "assets/provider/IAssetProvider.h"
#include "common/finance/meters/TransactionAnimationController.h"
#include "common/rewards/Transactions.h"
#include "presentation/finance/MeterParticles.h"

namespace Common {

struct AnimateParticlesConfig {
  RewardList Rewards;  ///< nothing happens when none is of the kind
  Common::RewardSkuId RewardSkuId{};
  Engine::Link<Engine::Node> ParticlesStartPosition;
};

/// Lets what the player gets fly to its meter.
class ITransactionParticleProvider {
 public:
  virtual ~ITransactionParticleProvider() = default;
  /// Loads the particles of a kind, credits, gems or deco currency, for the screen that has its meter. Later calls only
  /// change below which node they begin.
  virtual Task<> Initialize(Ref<IAssetProvider> assetProvider, std::string key, RewardSkuId kind,
                            Engine::Link<Engine::Node> spawnParent, int defaultPoolSize) = 0;
  /// Where particles of the kind fly to, one for each meter.
  virtual std::vector<Engine::Node*> GetParticleTarget(RewardSkuId kind) = 0;
  /// A burst towards the first meter of the kind; none without particles or without a meter.
  virtual MeterParticles* GetDefaultParticles(RewardSkuId kind) = 0;

  /// Lets them fly, also below another node, and the meters count to the balance as they land. Ends when all have
  /// landed.
  virtual Task<> AnimateParticles(AnimateParticlesConfig config, Engine::Link<Engine::Node> targetParent = {}) = 0;
  /// The same with the meter lifted to that node, above a popup, until it has counted.
  virtual Task<> AnimateParticlesFade(AnimateParticlesConfig config, Engine::Link<Engine::Node> targetParent) = 0;
};

class TransactionParticleProvider : public Object, public ITransactionParticleProvider, public IDisposable {
 public:
  struct Needs {
    Ref<TransactionAnimationController> Meters;
    Ref<PrefabsPool<CreditsMeterParticles>> Credits;
    Ref<PrefabsPool<GemsMeterParticles>> Gems;
    Ref<PrefabsPool<DecoCurrencyMeterParticles>> DecoCurrency;
    Many<IRepository<DecoCurrencyData>> DecoCurrencyData;
    Lazy<IAssetProvider> AssetProvider;
  };
  explicit TransactionParticleProvider(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize(Ref<IAssetProvider> assetProvider, std::string key, RewardSkuId kind,
                    Engine::Link<Engine::Node> spawnParent, int defaultPoolSize) override;
  std::vector<Engine::Node*> GetParticleTarget(RewardSkuId kind) override;
  MeterParticles* GetDefaultParticles(RewardSkuId kind) override;
  Task<> AnimateParticles(AnimateParticlesConfig config, Engine::Link<Engine::Node> targetParent) override;
  Task<> AnimateParticlesFade(AnimateParticlesConfig config, Engine::Link<Engine::Node> targetParent) override;
  void Dispose() override;

 private:
  struct Default {
    Ref<IMeterParticlesPoolReference> Pool;
    Engine::Link<Engine::Node> SpawnParent;
  };
  Task<> ShowCollection(Engine::Link<DecoCurrencyMeterParticles> particles);
  CancellationToken Start(MeterParticles& particles, const AnimateParticlesConfig& config,
                          const Engine::Link<Engine::Node>& parent);

  Needs _use;
  std::map<RewardSkuId, Default> _defaults;
};

}  // namespace Common
