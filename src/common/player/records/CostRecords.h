/*
 * Holds costs, prizes and a shop factor as lists of level and value pairs. The single elements are
 * held by reference and the VIP ones by value in a list; values are whole numbers.
 */
#pragma once
#include "common/data/JsonData.h"

namespace Common {

struct CostElementPair : JsonData {
  std::int64_t Level = 0, Value = 0;
  static void Describe(Fields<CostElementPair>& f);
};
struct CostElement : JsonData {
  std::vector<CostElementPair> Pairs;
  static void Describe(Fields<CostElement>& f);
};
struct Costs : JsonData {
  std::int64_t Version = 0;
  Ref<CostElement> InitialCredits, HarvestBaseCredits, LevelStartCosts, WildCardCosts, StreakPlusCosts, UndoCosts,
      Additional5CardsCosts, LevelWonPrize, CropHarvestPrize, ShopFactor, GladeStartCosts, GladeWonPrize,
      GladeRowComplete, GladeWildCardCosts, GladeUndoCosts, GladeAdditional5CardsCosts;
  std::vector<CostElement> VipCosts;
  static void Describe(Fields<Costs>& f);
};

}  // namespace Common
