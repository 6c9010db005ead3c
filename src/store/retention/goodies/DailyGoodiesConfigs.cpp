/*
 * Gives the JSON names of the board's data and checks the values once they are read. The level
 * costs and the multipliers are bare lists, so only their elements are described here, not the
 * configurations around them. The Validate overloads judge a whole configuration, stop at the
 * first bad value and change nothing.
 */
#include "store/retention/goodies/DailyGoodiesConfigs.h"

#include <algorithm>

#include "common/rewards/Sku.h"

namespace Features::DailyGoodies {

void DailyGoodiesDailyBonusData::Describe(Fields<DailyGoodiesDailyBonusData>& f) {
  f("skuId", &DailyGoodiesDailyBonusData::SkuId);
  f("weight", &DailyGoodiesDailyBonusData::Weight);
}

void DailyGoodiesDailyData::Describe(Fields<DailyGoodiesDailyData>& f) {
  f("day", &DailyGoodiesDailyData::Day);
  f("value", &DailyGoodiesDailyData::Value);
  f("quantity", &DailyGoodiesDailyData::Quantity);
  f("bonuses", &DailyGoodiesDailyData::Bonuses);
}

void DailyGoodiesConfigData::Describe(Fields<DailyGoodiesConfigData>& f) {
  f("tolerance", &DailyGoodiesConfigData::Tolerance);
  f("dailyConfigs", &DailyGoodiesConfigData::DailyDataDescription);
}

void DailyGoodiesLevelCostData::Describe(Fields<DailyGoodiesLevelCostData>& f) {
  f("skuId", &DailyGoodiesLevelCostData::SkuId);
  f("levelCost", &DailyGoodiesLevelCostData::LevelCost);
}

void DailyGoodiesMultiplierData::Describe(Fields<DailyGoodiesMultiplierData>& f) {
  f("multiplier", &DailyGoodiesMultiplierData::Multiplier);
  f("weight", &DailyGoodiesMultiplierData::Weight);
}

// The pointer leads into DailyDataDescription and holds only as long as that list is neither
// changed nor destroyed.
const DailyGoodiesDailyData* DailyGoodiesConfigData::FindDay(int day) const {
  auto found = std::ranges::find(DailyDataDescription, day, &DailyGoodiesDailyData::Day);
  return found == DailyDataDescription.end() ? nullptr : &*found;
}

bool Validate(const DailyGoodiesConfigData& config) {
  // The exact size, together with finding each day from 1 to 28 below, also rules out duplicates:
  // 28 entries with day 5 twice must lack some other day, and FindDay returns null for it.
  if (config.Tolerance < 0 || config.DailyDataDescription.size() != config.DaysTotal) return false;
  for (int day = 1; day <= config.DaysTotal; ++day) {
    auto* entry = config.FindDay(day);
    if (!entry || entry->Value <= 0 || entry->Quantity < 1 || entry->Bonuses.empty()) return false;
    if (std::ranges::any_of(entry->Bonuses, [](auto& bonus) { return bonus.Weight < 0; })) return false;
  }
  return true;
}

// A configuration given as "null" is read with no Entries and is therefore refused here.
bool Validate(const DailyGoodiesLevelCostConfigData& config) {
  return !config.Entries.empty() &&
         std::ranges::all_of(config.Entries, [](auto& entry) { return entry.LevelCost > 0; });
}

bool Validate(const DailyGoodiesMultiplierConfigData& config) {
  return !config.Entries.empty() &&
         std::ranges::all_of(config.Entries, [](auto& entry) { return entry.Multiplier > 0 && entry.Weight >= 0; });
}

}  // namespace Features::DailyGoodies
