#pragma once
#include "base/Fields.h"
#include "common/data/GameModes.h"
#include "common/data/OrderedMap.h"
#include "common/rewards/Sku.h"

// The tables from which every price and credit reward of a level comes, as the server sends them and the device keeps
// them.

namespace Features::Map::Data::LevelCost {

/// Holds from its level up to the level before the next entry.
struct LevelValueEntry {
  std::int32_t Level = 0;
  float Value = 0;
  static void Describe(Fields<LevelValueEntry>& f);
};

/// Holds up to its crop, from the crop after the previous entry's.
struct GladeLevelValueEntry {
  std::int32_t Crop = 0;
  std::vector<float> Value;  ///< by row of the glade
  static void Describe(Fields<GladeLevelValueEntry>& f);
};

/// The tables of one price mode.
template <class T>
struct LevelCostsModeConfig {
  std::vector<T> LevelStartCosts, LevelWonPrizes, WildCosts, UndoCosts, Plus5Costs;
  std::vector<T> RemoveCardsCosts, ClearPlayablesCosts, WildDropCosts;
  std::vector<T> RemoveBombsCosts, RemoveValueChangersCosts, RemoveCodeBreakersCosts;
  std::vector<T> TriggerProbabilities, LevelCostWithFreeRoundDiscounts;
  static void Describe(Fields<LevelCostsModeConfig>& f);
};

/// The tables of one map.
template <class T>
struct LevelCostsBaseConfig {
  std::vector<T> GemsFactors;
  std::optional<LevelCostsModeConfig<T>> FirstModeCostsConfig, SecondModeCostsConfig, ThirdModeCostsConfig;

  /// None where the mode has no tables.
  const LevelCostsModeConfig<T>* GetLevelCostByModes(Common::GamePriceMode mode) const;
  static void Describe(Fields<LevelCostsBaseConfig>& f);
};

template <class T>
struct LevelCostsConfig {
  std::int32_t BaseHash = 0;  ///< the server's; the client only sends it back
  LevelCostsBaseConfig<T> BaseConfig;
  std::int32_t Index = 0;             ///< of the map
  std::int64_t ConfigVersionId = -1;  ///< under which the server last confirmed the tables
  static void Describe(Fields<LevelCostsConfig>& f);
};

struct ShopFactorConfig {
  std::int32_t BaseHash = 0;
  std::vector<LevelValueEntry> BaseConfig;
  bool IsEmpty() const { return BaseConfig.empty(); }
  static void Describe(Fields<ShopFactorConfig>& f);
};

struct BaseHarvestConfig {
  std::int32_t HarvestBaseCredits = 0;
  std::vector<LevelValueEntry> CropHarvestPrizes;
  static void Describe(Fields<BaseHarvestConfig>& f);
};

struct HarvestConfig {
  std::int32_t BaseHash = 0;
  BaseHarvestConfig BaseConfig;
  bool IsEmpty() const { return BaseConfig.CropHarvestPrizes.empty(); }
  static void Describe(Fields<HarvestConfig>& f);
};

/// One prize of a glade's row.
struct Sku {
  Common::SkuId Id{};
  std::map<std::string, std::int64_t> RawAdditionalData;
  static void Describe(Fields<Sku>& f);
};

struct GladeRowCompletePrize {
  std::int32_t CropId = 0;               ///< the highest crop that the entry covers
  std::vector<std::vector<Sku>> Prizes;  ///< by row
  static void Describe(Fields<GladeRowCompletePrize>& f);
};

struct GladeRowPrizesConfig {
  std::int32_t BaseHash = 0;
  std::vector<GladeRowCompletePrize> BaseConfig;
  std::int32_t Index = 0;
  static void Describe(Fields<GladeRowPrizesConfig>& f);
};

/// The keys are indexes of maps, in the order in which the maps were first stored.
template <class T>
using ByMap = Common::OrderedMap<std::int32_t, T>;

// ---- what the loaders hand out

/// The costs of one main map. The asset that seeds the first map has the same form.
struct ProgressLevelCostData {
  LevelCostsBaseConfig<LevelValueEntry> ProgressLevelCost;
  HarvestConfig Harvest;
  ShopFactorConfig ShopFactor;
  static void Describe(Fields<ProgressLevelCostData>& f);
};

struct GladeLevelCostData {
  LevelCostsBaseConfig<GladeLevelValueEntry> GladeLevelCosts;
  std::vector<GladeRowCompletePrize> GladeRowPrizes;
  ShopFactorConfig ShopFactor;
};

// ---- the five records that the device keeps; see ICostOptionProvider

struct ProgressLevelsCostConfig {
  static constexpr auto ConfigId = "progress_levels";
  ByMap<LevelCostsConfig<LevelValueEntry>> ProgressLevelCosts;
  static void Describe(Fields<ProgressLevelsCostConfig>& f);
};

struct GladeLevelsCostConfig {
  static constexpr auto ConfigId = "glade_levels";
  ByMap<LevelCostsConfig<GladeLevelValueEntry>> GladeLevelCosts;
  ByMap<GladeRowPrizesConfig> GladeRowPrizes;
  static void Describe(Fields<GladeLevelsCostConfig>& f);
};

struct VipLevelsCostConfig {
  static constexpr auto ConfigId = "vip_levels";
  ByMap<LevelCostsConfig<LevelValueEntry>> VipLevelCosts;  ///< by tier
  static void Describe(Fields<VipLevelsCostConfig>& f);
};

struct HarvestCostConfig {
  static constexpr auto ConfigId = "harvest";
  HarvestConfig Harvest;
  static void Describe(Fields<HarvestCostConfig>& f);
};

struct ShopFactorCostConfig {
  static constexpr auto ConfigId = "shop_factor";
  ShopFactorConfig ShopFactor;
  static void Describe(Fields<ShopFactorCostConfig>& f);
};

}  // namespace Features::Map::Data::LevelCost

namespace Features {
namespace LevelCost = Map::Data::LevelCost;
}
