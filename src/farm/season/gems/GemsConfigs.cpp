/*
 * Ties the JSON keys of the gem loot and promotion configurations to the fields of the raw
 * structs, which nest from the list of modes down to the amount on one card. Loot keys are in
 * camel case and promotion keys in snake case, and each has to match the JSON exactly. Promotions
 * by mode come as a bare list without a key of its own, so Read parses them by hand.
 */
#include "farm/season/gems/GemsConfigs.h"

#include "base/Fields.h"

namespace Features::GemsAccumulation {

void AmountDataRawConfig::Describe(Fields<AmountDataRawConfig>& f) { f("amount", &AmountDataRawConfig::Amount); }
void SkuDataRawConfig::Describe(Fields<SkuDataRawConfig>& f) { f("skuData", &SkuDataRawConfig::AmountData); }
// Only a reward under this key fills Gems. A card with another reward, such as {"0":{}}, parses
// too and leaves Gems empty, which later drops it from the loot.
void RewardItemRawConfig::Describe(Fields<RewardItemRawConfig>& f) { f("4200267", &RewardItemRawConfig::Gems); }
void LootItemRawConfig::Describe(Fields<LootItemRawConfig>& f) {
  f("weight", &LootItemRawConfig::Weight);
  f("reward", &LootItemRawConfig::Reward);
}
void LootModeRawConfig::Describe(Fields<LootModeRawConfig>& f) {
  f("mode", &LootModeRawConfig::Mode);
  f("minGemsLootCards", &LootModeRawConfig::MinGemsLootCards);
  f("maxGemsLootCards", &LootModeRawConfig::MaxGemsLootCards);
  f("noStarsMultiplier", &LootModeRawConfig::NoStarsMultiplier);
  f("oneStarMultiplier", &LootModeRawConfig::OneStarMultiplier);
  f("twoStarsMultiplier", &LootModeRawConfig::TwoStarsMultiplier);
  f("threeStarsMultiplier", &LootModeRawConfig::ThreeStarsMultiplier);
  f("lootConfig", &LootModeRawConfig::Loots);
}
void MyFarmLootRawConfig::Describe(Fields<MyFarmLootRawConfig>& f) { f("lootModes", &MyFarmLootRawConfig::LootModes); }

void GemsPromotionRawConfig::Describe(Fields<GemsPromotionRawConfig>& f) {
  f("level_end_multiplier", &GemsPromotionRawConfig::LevelEndMultiplier);
}
void GemPromotionPerModeRawConfig::Describe(Fields<GemPromotionPerModeRawConfig>& f) {
  f("mode", &GemPromotionPerModeRawConfig::Mode);
  f("level_end_multiplier", &GemPromotionPerModeRawConfig::LevelEndMultiplier);
}

GemsPromotionPerModesRawConfig GemsPromotionPerModesProvider::Read(const JsonText& value) {
  GemsPromotionPerModesRawConfig config;
  try {
    // A literal null leaves the list empty, and with an empty list GemsPromotionService falls back
    // to the global promotion.
    if (value.Text != "null") config.GemsPromotions = ParseJson<std::vector<GemPromotionPerModeRawConfig>>(value.Text);
  } catch (const JsonError&) {
    throw Error("Cannot unmarshal type GemsPromotionPerModesRawConfig", std::current_exception());
  }
  return config;
}

}  // namespace Features::GemsAccumulation
