/*
 * Maps the messages' members to their JSON field names. The names are the contract with the
 * server, so a member can be renamed freely while a string can't. The same name can stand for
 * different things: progressionCosts is a list of map hashes inside hash and a flag beside it.
 */
#include "map/level-start/costs/LevelCostMessages.h"

namespace Features::Map::Data::LevelCost {

void HashDto::Describe(Fields<HashDto>& f) { f("baseHash", &HashDto::BaseHash); }

void RequestedMapBasedConfig::Describe(Fields<RequestedMapBasedConfig>& f) {
  f("mapId", &RequestedMapBasedConfig::MapId);
  f("baseHash", &RequestedMapBasedConfig::BaseHash);
}

// A progress request leaves the glade members unset, and a glade request leaves progression and
// harvest unset.
void RequestedConfigsHash::Describe(Fields<RequestedConfigsHash>& f) {
  f("progressionCosts", &RequestedConfigsHash::ProgressionCosts);
  f("harvest", &RequestedConfigsHash::Harvest);
  f("shopFactor", &RequestedConfigsHash::ShopFactor);
  f("gladeLevelCosts", &RequestedConfigsHash::GladeLevelCosts);
  f("gladeRowPrizes", &RequestedConfigsHash::GladeRowPrizes);
  f("vipLevelCosts", &RequestedConfigsHash::VipLevelCosts);
}

void LevelCostRequest::Describe(Fields<LevelCostRequest>& f) {
  f("hash", &LevelCostRequest::ConfigHash);
  f("maps", &LevelCostRequest::Maps);
  f("progressionCosts", &LevelCostRequest::IsProgressionCostsRequired);
  f("shopFactor", &LevelCostRequest::IsShopFactorRequired);
  f("harvest", &LevelCostRequest::IsHarvestConfigRequired);
  f("gladeLevelCosts", &LevelCostRequest::IsGladeLevelCostsRequired);
  f("gladeRowPrizes", &LevelCostRequest::IsGladeRowPrizesRequired);
  f("vipLevelCosts", &LevelCostRequest::IsVipLevelCostsPrizesRequired);
}

// Has no VIP costs, in line with requests whose VIP flag stays false.
void LevelCostResponse::Describe(Fields<LevelCostResponse>& f) {
  f("progressLevelCosts", &LevelCostResponse::ProgressLevelCosts);
  f("gladeLevelCosts", &LevelCostResponse::GladeLevelCosts);
  f("shopFactor", &LevelCostResponse::ShopFactor);
  f("harvest", &LevelCostResponse::Harvest);
  f("gladeRowPrizes", &LevelCostResponse::GladeRowPrizes);
  f("configVersionId", &LevelCostResponse::ConfigVersionId);
}

}  // namespace Features::Map::Data::LevelCost
