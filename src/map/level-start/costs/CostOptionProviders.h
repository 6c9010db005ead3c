/*
 * Holds one cost config and serves it to two sides from the same member. Cost code reads and
 * replaces it through ICostOptionProvider, while the options system has it copied out by Configure
 * after RegisterInRoot has made the provider known. The version id is kept beside the config and
 * isn't part of what SaveConfig stores.
 */
#pragma once
#include "common/player/storage/DataProvider.h"
#include "map/level-start/api/ICostOptionProvider.h"

namespace Features::Map::Data::LevelCost {

/// Reads its record once; afterwards the one in memory counts and the store is only written.
template <class T>
class CostOptionProvider : public Object, public ICostOptionProvider<T>, public Common::IOptionsRegistrator {
 public:
  explicit CostOptionProvider(Named<Common::IDataProvider, Common::DataProviderId::SegmentConfig> store);

  // A reference to the live member, which SaveConfig overwrites; copy it before editing.
  const T& Config() const override { return _config; }
  void SaveConfig(T config) override;
  std::int64_t LatestConfigVersionId() const override { return _latestConfigVersionId; }
  void SaveConfigLatestVersion(std::int64_t latestConfigVersionId) override {
    _latestConfigVersionId = latestConfigVersionId;
  }

  void Configure(T& options) override { options = _config; }
  void RegisterInRoot(Common::OptionsRoot& root) override;

 private:
  // Declared before _config, whose initializer reads through it.
  Ref<Common::IDataProvider> _store;
  T _config;
  // Kept in memory only, so it is -1 again after a restart.
  std::int64_t _latestConfigVersionId = -1;
};

using ProgressLevelsCostOptionProvider = CostOptionProvider<ProgressLevelsCostConfig>;
using GladeLevelsCostOptionProvider = CostOptionProvider<GladeLevelsCostConfig>;
using VipLevelsCostOptionProvider = CostOptionProvider<VipLevelsCostConfig>;
using HarvestCostOptionProvider = CostOptionProvider<HarvestCostConfig>;
using ShopFactorOptionProvider = CostOptionProvider<ShopFactorCostConfig>;

/// The caches that are written, for the classes that need several.
struct CostCacheNeeds {
  Ref<ICostOptionProvider<ProgressLevelsCostConfig>> Progress;
  Ref<ICostOptionProvider<GladeLevelsCostConfig>> Glade;
  Ref<ICostOptionProvider<HarvestCostConfig>> Harvest;
  Ref<ICostOptionProvider<ShopFactorCostConfig>> ShopFactor;
};

}  // namespace Features::Map::Data::LevelCost
