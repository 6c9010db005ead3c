#pragma once
#include "map/level-start/api/LevelCostRecords.h"

// What goes to the level-cost server and comes back. The client sends the hashes of the tables that it holds; the
// server leaves out those that are current.

namespace Features::Map::Data::LevelCost {

struct HashDto {
  std::int32_t BaseHash = 0;
  static void Describe(Fields<HashDto>& f);
};

struct RequestedMapBasedConfig {
  std::int32_t MapId = 0;
  std::int32_t BaseHash = 0;  ///< 0: nothing is cached
  static void Describe(Fields<RequestedMapBasedConfig>& f);
};

struct RequestedConfigsHash {
  std::optional<std::vector<RequestedMapBasedConfig>> ProgressionCosts, GladeLevelCosts, GladeRowPrizes;
  std::optional<HashDto> Harvest, ShopFactor;
  JsonText VipLevelCosts;  ///< always null: nothing asks for them
  static void Describe(Fields<RequestedConfigsHash>& f);
};

struct LevelCostRequest {
  RequestedConfigsHash ConfigHash;
  std::vector<std::int32_t> Maps;
  bool IsProgressionCostsRequired = false, IsShopFactorRequired = false, IsHarvestConfigRequired = false;
  bool IsGladeLevelCostsRequired = false, IsGladeRowPrizesRequired = false, IsVipLevelCostsPrizesRequired = false;
  static void Describe(Fields<LevelCostRequest>& f);
};

struct LevelCostResponse {
  ByMap<LevelCostsConfig<LevelValueEntry>> ProgressLevelCosts;
  ByMap<LevelCostsConfig<GladeLevelValueEntry>> GladeLevelCosts;
  ShopFactorConfig ShopFactor;
  HarvestConfig Harvest;
  ByMap<GladeRowPrizesConfig> GladeRowPrizes;
  std::int64_t ConfigVersionId = -1;
  static void Describe(Fields<LevelCostResponse>& f);
};

}  // namespace Features::Map::Data::LevelCost
