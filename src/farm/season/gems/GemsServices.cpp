/*
 * Turns the raw loot into one checked configuration per game mode, and picks the promotion
 * percentage for a mode. Loot is all or nothing: a fault in one mode throws, and no new set is
 * stored. The loot service reads again when the configuration changes and when a session starts,
 * while the promotion service keeps no result and asks its monitors at each call.
 */
#include "farm/season/gems/GemsServices.h"

#include <fmt/ranges.h>

#include "base/Log.h"
#include "farm/season/api/FarmFlags.h"

namespace Features::GemsAccumulation {

static GemsAccumulationConfig CreateGemsAccumulationConfigData(const MyFarmLootRawConfig& raw,
                                                               const std::string& name) {
  // Names are compared exactly, so an entry called "mode3" doesn't count as MODE3.
  auto count = std::ranges::count(raw.LootModes, name, &LootModeRawConfig::Mode);
  if (count > 1) throw Error("Mode " + name + " stands in the config more than once.");
  if (count == 0) {
    std::vector<std::string> names;
    for (auto& mode : raw.LootModes) names.push_back(mode.Mode);
    throw Error(fmt::format("Mode {} was not found in config. Available modes: {}.", name, fmt::join(names, ", ")));
  }
  auto& mode = *std::ranges::find(raw.LootModes, name, &LootModeRawConfig::Mode);
  // The values are matched by position, so their order has to follow the fields of
  // GemsAccumulationConfig; two swapped multipliers would still compile.
  GemsAccumulationConfig config{mode.MinGemsLootCards,  mode.MaxGemsLootCards,   mode.NoStarsMultiplier,
                                mode.OneStarMultiplier, mode.TwoStarsMultiplier, mode.ThreeStarsMultiplier};
  for (auto& item : mode.Loots) {
    // Cards that give no gems are left out, and their weight with them.
    if (!item.Reward || !item.Reward->Gems) continue;
    if (!item.Reward->Gems->AmountData) throw Error("Mode " + name + " has gems without an amount.");
    config.LootCards.push_back({item.Weight, item.Reward->Gems->AmountData->Amount});
  }
  if (config.MinGemsLootCards > config.MaxGemsLootCards) {
    throw Error(fmt::format("Mode {} has not valid configuration. MinGemsLootCards({})>MaxGemsLootCards({})", name,
                            config.MinGemsLootCards, config.MaxGemsLootCards));
  }
  if (config.LootCards.empty()) throw Error("Mode " + name + " has no loot cards data.");
  return config;
}

GemsAccumulationModesConfig ReadLootModes(const MyFarmLootRawConfig& raw) {
  // The order matters: GetConfig uses the mode's number as the index into this array.
  return {CreateGemsAccumulationConfigData(raw, "MODE1"), CreateGemsAccumulationConfigData(raw, "MODE2"),
          CreateGemsAccumulationConfigData(raw, "MODE3")};
}

void GemsAccumulationConfigService::Initialize() {
  if (std::exchange(_isInitialized, true)) return;
  _changes = _raw->OnChange([this](const MyFarmLootRawConfig& raw) { ProcessMyFarmLootConfig(raw); });
  // Every renewed token is a new session, and an unchanged configuration doesn't come again: the stored one is read.
  _sessions = _session->SessionChanged.Subscribe(this, [this](const std::string&) {
    try {
      _modes = std::make_shared<GemsAccumulationModesConfig>(ReadLootModes(*_raw->CurrentValue()));
    } catch (const Error&) {
      // Unlike a bad update, a bad stored configuration clears the modes, so IsValid turns false.
      _modes = nullptr;  // reported when it came
    }
  });
  ProcessMyFarmLootConfig(*_raw->CurrentValue());
}

Ref<const GemsAccumulationConfig> GemsAccumulationConfigService::GetConfig(Common::GamePriceMode mode) const {
  // The cast makes a negative mode a huge number, so this one comparison covers both ends of the
  // range.
  if (!_modes || size_t(mode) >= GameModesCount) return nullptr;
  // The result shares ownership of the whole array, so a caller's configuration stays alive after
  // _modes is replaced.
  return {_modes, &(*_modes)[size_t(mode)]};
}

void GemsAccumulationConfigService::ProcessMyFarmLootConfig(const MyFarmLootRawConfig& raw) {
  try {
    // ReadLootModes throws before the assignment, which is how a fault leaves the former modes in
    // place.
    _modes = std::make_shared<GemsAccumulationModesConfig>(ReadLootModes(raw));
  } catch (const Error&) {
    if (raw.GetHash().empty()) return;  // the services haven't sent one yet
    GetLogger<GemsAccumulationConfigService>()->Warning("Exception has occurred during processing MyFarmLootConfig",
                                                        std::current_exception());
    return _alerts->SendInvalidLootConfigAlert(raw.GetHash());
  }
  OnConfigUpdated();
}

std::int32_t GemsPromotionService::GetPromotionPercentage(Common::GamePriceMode gameModePrice) const {
  auto logger = GetLogger<GemsPromotionService>();
  if (_flags->IsActiveFeature(Common::FeaturesID::GemsPromotionModesEnabled)) {
    auto perMode = _perMode->CurrentValue();
    // With any other size an entry's position couldn't be matched to its mode, so the list is
    // ignored as a whole.
    if (perMode->GemsPromotions.size() == GameModesCount) {
      return perMode->GemsPromotions.at(size_t(gameModePrice)).LevelEndMultiplier;
    }
    logger->Information("GemsPromotionPerMode config isn't valid");
  }
  auto global = _global->CurrentValue();
  // This only logs. The percentage is returned all the same, and it is 0 unless a configuration
  // has set it.
  if (!global->Raw || !global->Raw->GetRawValue()) logger->Information("GemsPromotion config isn't valid");
  return global->LevelEndMultiplier;
}

}  // namespace Features::GemsAccumulation
