/*
 * Loads a cost config from the data store when its provider is built, then answers from memory.
 * SaveConfig first asks IsWorthStoring, then replaces the copy in memory, starts the write and
 * signals the change. The options system gets the same copy through the monitor that
 * RegisterInRoot sets up.
 */
#include "map/level-start/costs/CostOptionProviders.h"

namespace Features::Map::Data::LevelCost {

using namespace Common;

static bool IsWorthStoring(const ProgressLevelsCostConfig&) { return true; }
static bool IsWorthStoring(const HarvestCostConfig& config) { return !config.Harvest.IsEmpty(); }
static bool IsWorthStoring(const ShopFactorCostConfig& config) { return !config.ShopFactor.IsEmpty(); }
// Makes SaveConfig do nothing for this type, so its config stays as it was loaded.
static bool IsWorthStoring(const VipLevelsCostConfig&) { return false; }

// True when every cached glade map has a cost table or gem factors, or when every one has row
// prizes. With tables for map 0 and none for map 1, the prizes decide.
static bool IsWorthStoring(const GladeLevelsCostConfig& config) {
  auto areAll = [](auto& byMap, auto isFilled) {
    // all_of is true for an empty range, so emptiness is tested apart.
    return !byMap.empty() && std::ranges::all_of(byMap, [&](auto& map) { return isFilled(map.second.BaseConfig); });
  };
  auto hasTables = [](auto& tables) {
    return tables.FirstModeCostsConfig || tables.SecondModeCostsConfig || tables.ThirdModeCostsConfig ||
           !tables.GemsFactors.empty();
  };
  return areAll(config.GladeLevelCosts, hasTables) ||
         areAll(config.GladeRowPrizes, [](auto& prizes) { return !prizes.empty(); });
}

template <class T>
static std::string StorageKey() {
  return std::string(T::ConfigId) + "_costs_config";
}

template <class T>
CostOptionProvider<T>::CostOptionProvider(Named<IDataProvider, DataProviderId::SegmentConfig> store)
    : _store(std::move(store)), _config(_store->Get<T>(StorageKey<T>()).value_or(T())) {}

template <class T>
void CostOptionProvider<T>::SaveConfig(T config) {
  if (!IsWorthStoring(config)) return;
  _config = std::move(config);
  _store->SetAsync(StorageKey<T>(), _config).Forget();
  this->Changed();
}

template <class T>
void CostOptionProvider<T>::RegisterInRoot(OptionsRoot& root) {
  root.RegisterMonitor<T>(std::make_shared<OptionsMonitor<T>>(OptionsSteps<T>{.Providers = {Self(this)}}));
}

// The member bodies are visible only here, so a config type missing from this list fails to link.
template class CostOptionProvider<ProgressLevelsCostConfig>;
template class CostOptionProvider<GladeLevelsCostConfig>;
template class CostOptionProvider<VipLevelsCostConfig>;
template class CostOptionProvider<HarvestCostConfig>;
template class CostOptionProvider<ShopFactorCostConfig>;

}  // namespace Features::Map::Data::LevelCost
