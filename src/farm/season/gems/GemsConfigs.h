/*
 * Holds the raw shape of three configurations: the loot of gem cards, one global promotion and a
 * list of promotions by mode. Optional fields keep a missing JSON object apart from a zero, so
 * that ReadLootModes can skip a card without gems yet reject gems without an amount. The structs
 * derived from SegmentedConfig are whole configurations with a ConfigId; the others are parts
 * nested in them.
 */
#pragma once
#include "common/configurations/SegmentedOptionProvider.h"

// The configurations of gem loot and its promotions, as the server writes them.

namespace Features::GemsAccumulation {

struct AmountDataRawConfig {
  std::int32_t Amount = 0;
  static void Describe(Fields<AmountDataRawConfig>& f);
};
struct SkuDataRawConfig {
  // Empty when the gems come without skuData; the whole loot configuration is then rejected,
  // instead of granting 0 gems.
  std::optional<AmountDataRawConfig> AmountData;
  static void Describe(Fields<SkuDataRawConfig>& f);
};
struct RewardItemRawConfig {
  std::optional<SkuDataRawConfig> Gems;
  static void Describe(Fields<RewardItemRawConfig>& f);
};
struct LootItemRawConfig {
  std::int32_t Weight = 0;
  std::optional<RewardItemRawConfig> Reward;
  static void Describe(Fields<LootItemRawConfig>& f);
};
struct LootModeRawConfig {
  std::string Mode;
  // Both may be equal, but a minimum above the maximum makes the configuration invalid.
  std::int32_t MinGemsLootCards = 0, MaxGemsLootCards = 0;
  float NoStarsMultiplier = 0, OneStarMultiplier = 0, TwoStarsMultiplier = 0, ThreeStarsMultiplier = 0;
  std::vector<LootItemRawConfig> Loots;
  static void Describe(Fields<LootModeRawConfig>& f);
};
struct MyFarmLootRawConfig : Common::SegmentedConfig {
  static constexpr auto ConfigId = "my_farm_loot_config";
  std::vector<LootModeRawConfig> LootModes;
  static void Describe(Fields<MyFarmLootRawConfig>& f);
};

struct GemsPromotionRawConfig : Common::SegmentedConfig {
  static constexpr auto ConfigId = "gems_promotions";
  std::int32_t LevelEndMultiplier = 0;  ///< percent
  static void Describe(Fields<GemsPromotionRawConfig>& f);
};
struct GemPromotionPerModeRawConfig {
  std::int32_t Mode = 0;  ///< not read: an entry's position names its mode
  std::int32_t LevelEndMultiplier = 0;
  static void Describe(Fields<GemPromotionPerModeRawConfig>& f);
};
struct GemsPromotionPerModesRawConfig : Common::SegmentedConfig {
  static constexpr auto ConfigId = "gems_promotions_per_modes";
  // Used only with exactly one entry for each of the three modes, in the order of the modes.
  std::vector<GemPromotionPerModeRawConfig> GemsPromotions;
  // Names no keys, because GemsPromotionPerModesProvider::Read fills the list itself.
  static void Describe(Fields<GemsPromotionPerModesRawConfig>&) {}
};

/// The configuration's value is the bare list.
class GemsPromotionPerModesProvider : public Common::SegmentedOptionProvider<GemsPromotionPerModesRawConfig> {
 public:
  explicit GemsPromotionPerModesProvider(Ref<Common::ISegmentedConfigsService> service)
      : SegmentedOptionProvider(std::move(service)) {}

 private:
  GemsPromotionPerModesRawConfig Read(const JsonText& value) override;
};

}  // namespace Features::GemsAccumulation
