/*
 * Checks how loot configurations are read and rejected, how the gem bonus is worked out, and which
 * promotion applies to a mode. The loot cases go through real JSON, so they cover the keys as well
 * as the checks. The promotion case builds the service on real monitors, with a provider whose
 * value can be changed and a flag that can be switched.
 */
#include <doctest/doctest.h>

#include "farm/season/gems/GemsServices.h"

using namespace Features::GemsAccumulation;

namespace {

// Puts two cards without gems before the given one, so each reading also shows that such cards are
// skipped. The maximum is fixed at 2, so a minimum of 3 is enough to break the range.
std::string Mode(const std::string& name, int fewest = 2,
                 const std::string& loot = R"({"weight":3,"reward":{"4200267":{"skuData":{"amount":7}}}})") {
  return R"({"mode":")" + name + R"(","minGemsLootCards":)" + std::to_string(fewest) +
         R"(,"maxGemsLootCards":2,"lootConfig":[{"weight":1},{"reward":{"0":{}}},)" + loot + "]}";
}

// The text for the third mode has to bring its own leading comma; an empty one leaves a list of
// two modes.
auto ReadWith(const std::string& third) {
  return ReadLootModes(
      ParseJson<MyFarmLootRawConfig>(R"({"lootModes":[)" + Mode("MODE1") + "," + Mode("MODE2") + third + "]}"));
}

struct OneFlag : Common::ISegmentationProvider {
  bool IsOn = false;
  // Answers alike for every feature, whichever name is asked.
  bool IsActiveFeature(std::string_view) const override { return IsOn; }
};

template <class T>
auto MonitorOf(Ref<Common::OptionsProvider<T>> provider) {
  return std::make_shared<Common::OptionsMonitor<T>>(Common::OptionsSteps<T>{.Providers = {provider}});
}

}  // namespace

TEST_CASE("a loot configuration needs gem cards in all three modes") {
  auto cards = ReadWith("," + Mode("MODE3"))[2].LootCards;
  // One card is left of three: the first has no reward, the second a reward without gems.
  REQUIRE(cards.size() == 1);
  CHECK(std::pair(cards[0].Weight, cards[0].GemsAmount) == std::pair(3, 7));

  // Each row spoils only the third mode, so the error shows that two good modes don't save the
  // configuration.
  const std::pair<std::string, const char*> faults[] = {
      {"", "Mode MODE3 was not found in config. Available modes: MODE1, MODE2."},
      {"," + Mode("mode3"), "Mode MODE3 was not found"},
      {"," + Mode("MODE2"), "more than once"},
      {"," + Mode("MODE3", 3), "MinGemsLootCards(3)>MaxGemsLootCards(2)"},
      {"," + Mode("MODE3", 2, "{}"), "has no loot cards data"},
      {"," + Mode("MODE3", 2, R"({"reward":{"4200267":{}}})"), "without an amount"},
  };
  for (auto& [third, message] : faults) CHECK_THROWS_WITH(ReadWith(third), doctest::Contains(message));
}

TEST_CASE("the bonus grows with the stars of a won level, and a promotion raises it together with the gems") {
  const GemsAccumulationConfig config{0, 0, 0.05f, 0.1f, 0.25f, 0.5f};
  // Plain is the bonus without a promotion: 40 gems with three stars give 40 * 0.5 = 20, and 9
  // gems with two stars give 2.25, expected as 3. Granted counts what comes on top of the level's
  // own gems: with 50 percent, (40 + 20) * 1.5 - 40 = 50. A lost level gets 40 * 0.05 = 2 whatever
  // its stars, and the promotion doesn't raise it. Four stars give nothing.
  const struct {
    int Gems;
    bool IsWon;
    int Stars, Promotion, Plain, Granted;
  } cases[] = {{40, true, 3, 0, 20, 20}, {40, true, 3, 50, 20, 50}, {9, true, 2, 0, 3, 3},
               {40, false, 3, 50, 2, 2}, {0, true, 3, 50, 0, 0},    {40, true, 4, 0, 0, 0}};
  for (auto& one : cases) {
    auto bonus = CalculateGemsBonus(config, one.Gems, one.IsWon, one.Stars, one.Promotion);
    CHECK(bonus.Plain == one.Plain);
    CHECK(bonus.Granted == one.Granted);
  }
}

TEST_CASE("promotions by mode hold only with their flag and an entry for each mode") {
  auto global = std::make_shared<Common::OptionsProvider<GemsPromotionRawConfig>>(
      ParseJson<GemsPromotionRawConfig>(R"({"level_end_multiplier":10})"));
  auto perMode = std::make_shared<Common::OptionsProvider<GemsPromotionPerModesRawConfig>>();
  auto flag = std::make_shared<OneFlag>();
  GemsPromotionService promotion(MonitorOf(global), MonitorOf(perMode), flag);
  auto ofSilver = [&](bool isOn, std::vector<GemPromotionPerModeRawConfig> entries) {
    flag->IsOn = isOn;
    perMode->ChangeValue({.GemsPromotions = std::move(entries)});
    return promotion.GetPromotionPercentage(Common::GamePriceMode::Mode2);
  };
  // The second entry wins by its position, although its Mode field says 0.
  CHECK(ofSilver(true, {{2, 20}, {0, 30}, {1, 40}}) == 30);
  CHECK(ofSilver(false, {{0, 20}, {1, 30}, {2, 40}}) == 10);
  // Two entries don't cover three modes, so the global 10 is used even with the flag on.
  CHECK(ofSilver(true, {{0, 20}, {1, 30}}) == 10);
}
