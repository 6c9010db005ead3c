/*
 * Binds the fields of the cost records to the keys they have in the stored and transferred data.
 * Each `Describe` hands `Fields` pairs of a key and a member pointer, and outer records rely on
 * the `Describe` of the records inside them, down to single table entries. The keys are a format
 * shared with the server and with what devices already hold, so a member can be renamed freely but
 * its key can't. The one lookup here picks a price mode's tables out of a map's costs.
 */
#include "map/level-start/api/LevelCostRecords.h"

namespace Features::Map::Data::LevelCost {

void LevelValueEntry::Describe(Fields<LevelValueEntry>& f) {
  f("L", &LevelValueEntry::Level);
  f("V", &LevelValueEntry::Value);
}

void GladeLevelValueEntry::Describe(Fields<GladeLevelValueEntry>& f) {
  // `V` is a list with one value per row here, but a single number in `LevelValueEntry`, so the
  // two kinds of entry can't stand in for each other.
  f("C", &GladeLevelValueEntry::Crop);
  f("V", &GladeLevelValueEntry::Value);
}

// A new table needs a key here and also a line in `ReadLevelCost`, or its values never reach
// `LevelCostByMode`.
template <class T>
void LevelCostsModeConfig<T>::Describe(Fields<LevelCostsModeConfig>& f) {
  f("levelStartCosts", &LevelCostsModeConfig::LevelStartCosts);
  f("levelWonPrizes", &LevelCostsModeConfig::LevelWonPrizes);
  f("wildCosts", &LevelCostsModeConfig::WildCosts);
  f("undoCosts", &LevelCostsModeConfig::UndoCosts);
  f("plus5Costs", &LevelCostsModeConfig::Plus5Costs);
  f("removeCardsCosts", &LevelCostsModeConfig::RemoveCardsCosts);
  f("clearPlayablesCosts", &LevelCostsModeConfig::ClearPlayablesCosts);
  f("wildDropCosts", &LevelCostsModeConfig::WildDropCosts);
  f("removeBombsCosts", &LevelCostsModeConfig::RemoveBombsCosts);
  f("removeValueChangersCosts", &LevelCostsModeConfig::RemoveValueChangersCosts);
  f("removeCodeBreakersCosts", &LevelCostsModeConfig::RemoveCodeBreakersCosts);
  f("triggerProbabilities", &LevelCostsModeConfig::TriggerProbabilities);
  f("levelCostWithFreeRoundDiscounts", &LevelCostsModeConfig::LevelCostWithFreeRoundDiscounts);
}

// The pointer leads into this object, so it must not be used after the config is destroyed or the
// mode's tables are replaced.
template <class T>
const LevelCostsModeConfig<T>* LevelCostsBaseConfig<T>::GetLevelCostByModes(Common::GamePriceMode mode) const {
  auto given = [](auto& tables) { return tables ? &*tables : nullptr; };
  switch (mode) {
    case Common::GamePriceMode::Mode1: return given(FirstModeCostsConfig);
    case Common::GamePriceMode::Mode2: return given(SecondModeCostsConfig);
    case Common::GamePriceMode::Mode3: return given(ThirdModeCostsConfig);
  }
  // Reached only by a mode outside the three above; callers see the same null as for a mode
  // without tables.
  return nullptr;
}

template <class T>
void LevelCostsBaseConfig<T>::Describe(Fields<LevelCostsBaseConfig>& f) {
  f("gemsFactors", &LevelCostsBaseConfig::GemsFactors);
  // These three are optionals: one left empty means that the mode has no tables, which differs
  // from a mode whose tables are there but empty.
  f("mode1", &LevelCostsBaseConfig::FirstModeCostsConfig);
  f("mode2", &LevelCostsBaseConfig::SecondModeCostsConfig);
  f("mode3", &LevelCostsBaseConfig::ThirdModeCostsConfig);
}

template <class T>
void LevelCostsConfig<T>::Describe(Fields<LevelCostsConfig>& f) {
  f("baseHash", &LevelCostsConfig::BaseHash);
  f("baseConfig", &LevelCostsConfig::BaseConfig);
  f("index", &LevelCostsConfig::Index);
  f("configVersionId", &LevelCostsConfig::ConfigVersionId);
}

// The template members are defined in this source file, so other files can link only to the types
// instantiated here. A further entry type needs its own three lines.
template struct LevelCostsModeConfig<LevelValueEntry>;
template struct LevelCostsModeConfig<GladeLevelValueEntry>;
template struct LevelCostsBaseConfig<LevelValueEntry>;
template struct LevelCostsBaseConfig<GladeLevelValueEntry>;
template struct LevelCostsConfig<LevelValueEntry>;
template struct LevelCostsConfig<GladeLevelValueEntry>;

// Here `baseConfig` is a bare list of entries, while in `HarvestConfig` the same key holds a
// nested record.
void ShopFactorConfig::Describe(Fields<ShopFactorConfig>& f) {
  f("baseHash", &ShopFactorConfig::BaseHash);
  f("baseConfig", &ShopFactorConfig::BaseConfig);
}

void BaseHarvestConfig::Describe(Fields<BaseHarvestConfig>& f) {
  // This number alone doesn't make a harvest config count as filled: `HarvestConfig::IsEmpty`
  // looks only at the prizes table.
  f("harvestBaseCredits", &BaseHarvestConfig::HarvestBaseCredits);
  f("cropHarvestPrizes", &BaseHarvestConfig::CropHarvestPrizes);
}

void HarvestConfig::Describe(Fields<HarvestConfig>& f) {
  f("baseHash", &HarvestConfig::BaseHash);
  f("baseConfig", &HarvestConfig::BaseConfig);
}

void Sku::Describe(Fields<Sku>& f) {
  f("skuId", &Sku::Id);
  f("skuData", &Sku::RawAdditionalData);
}

void GladeRowCompletePrize::Describe(Fields<GladeRowCompletePrize>& f) {
  f("C", &GladeRowCompletePrize::CropId);
  // Two levels of lists: the outer one goes by row, the inner one holds the prizes of that row.
  f("V", &GladeRowCompletePrize::Prizes);
}

void GladeRowPrizesConfig::Describe(Fields<GladeRowPrizesConfig>& f) {
  f("baseHash", &GladeRowPrizesConfig::BaseHash);
  f("baseConfig", &GladeRowPrizesConfig::BaseConfig);
  f("index", &GladeRowPrizesConfig::Index);
}

void ProgressLevelCostData::Describe(Fields<ProgressLevelCostData>& f) {
  // The keys of this record are capitalized, and this one repeats the type's name instead of the
  // member's. The packaged seed asset has this form, so a changed key needs a changed asset.
  f("ProgressLevelCostData", &ProgressLevelCostData::ProgressLevelCost);
  f("Harvest", &ProgressLevelCostData::Harvest);
  f("ShopFactor", &ProgressLevelCostData::ShopFactor);
}

void ProgressLevelsCostConfig::Describe(Fields<ProgressLevelsCostConfig>& f) {
  f("progressLevelCosts", &ProgressLevelsCostConfig::ProgressLevelCosts);
}

void GladeLevelsCostConfig::Describe(Fields<GladeLevelsCostConfig>& f) {
  // Costs and row prizes are separate maps, so a map index can be in one and not in the other; the
  // glade loader answers only when both have it.
  f("gladeLevelCosts", &GladeLevelsCostConfig::GladeLevelCosts);
  f("gladeRowPrizes", &GladeLevelsCostConfig::GladeRowPrizes);
}

void VipLevelsCostConfig::Describe(Fields<VipLevelsCostConfig>& f) {
  f("vipLevelCosts", &VipLevelsCostConfig::VipLevelCosts);
}

void HarvestCostConfig::Describe(Fields<HarvestCostConfig>& f) { f("harvest", &HarvestCostConfig::Harvest); }

void ShopFactorCostConfig::Describe(Fields<ShopFactorCostConfig>& f) {
  f("shopFactor", &ShopFactorCostConfig::ShopFactor);
}

}  // namespace Features::Map::Data::LevelCost
