/*
 * Checks the conversions from JSON or products to reward objects and back, along with the texts
 * made for rewards and prices. A local ToText writes a list as one line, so a single comparison
 * covers kinds, amounts and order. Where a conversion reports through the log, LogCapture collects
 * the lines, and it has to exist before the call under test.
 */
#include "common/finance/RewardConversion.h"

#include <doctest/doctest.h>

#include "base/Errors.h"
#include "base/LogCapture.h"
#include "common/finance/RewardTexts.h"

using namespace Common;

namespace {
// "Credits 3200, FreeWild 2"
std::string ToText(const RewardList& rewards) {
  std::string text;
  for (auto& reward : rewards) {
    // Rewards of other classes, such as deco items and wheels, are written with their kind alone.
    auto* amount = dynamic_cast<RewardWithAmount*>(reward.get());
    text += (text.empty() ? "" : ", ") + ::ToText(reward->Kind) + (amount ? " " + std::to_string(amount->Amount) : "");
  }
  return text;
}
}  // namespace

TEST_CASE("a server's rewards become the game's") {
  auto map = ParseJson<RewardMap>(R"({"0":{"skuData":{"amount":1200}},"253":{"skuData":{"multiplier":0.37}},)"
                                  R"("130":{"skuData":{"amount":2}},"252":{"skuData":{"rounds":3}},)"
                                  R"("251":{"skuData":{"duration":3600000}},"99":{"skuData":{"amount":1}}})");
  auto data = GetRewardsData(map, 5000, {});
  // The sum of 1200 plain credits and 0.37 of 5000, which is 1850 and is rounded to 2000.
  CHECK(data.Credits == 3200);
  CHECK(ToText(GetRewards(data, 5000, {})) == "Credits 3200, FreeWild 2, DoubleCredits 3, TurboHarvest 3600000");
  // Number 130 is the free wild. It comes first because undos and plus-fives are zero and left
  // out, and credits are written last.
  CHECK(ToJson(GetRewardsDataDictionary(data)).starts_with(R"({"130":)"));

  RewardsData factor;
  factor.CreditsFactor = 1.5;
  factor.Wilds = factor.Undos = 1;
  // There are no plain credits, so those from the factor follow the wilds: 1.5 times 7300 is
  // 10950, rounded to 11000.
  CHECK(ToText(GetRewards(factor, 7300, {})) == "FreeUndo 1, FreeWild 1, Credits 11000");
  CHECK(GetLevelCostCredits(0.5, 5, RoundingDescription::Custom(1)) == 2);  // a half goes to the even neighbour
  CHECK_THROWS_AS(GetLevelCostCredits(1e9, 5000, {}), OverflowError);
}

TEST_CASE("lists of rewards") {
  auto list = ParseJson<std::vector<RewardListData>>(
      R"([{"skuId":0,"skuData":{"amount":10}},{"skuId":145,"skuData":{}},{"skuId":4200278,"skuData":{"amount":5}},)"
      R"({"skuId":1,"skuData":{"amount":1}},{"skuId":4200273,"skuData":{"decoId":7}}])");
  LogCapture log;
  // The wheel needs no data at all. The entries with 10 and 5 are both credits and come as one sum
  // at the end, although the first of them opens the list.
  CHECK(ToText(GetRewards(list, 5000)) == "SuperLuckyWheel, DecoItem, Credits 15");
  CHECK(log.Lines(LogLevel::Warning) == std::vector<std::string>{"[Finance] Unsupported skuId 1"});
  // A repeated kind is refused only on the way through a map; GetRewards for lists would add the
  // credits up.
  list.push_back(list[0]);
  CHECK_THROWS_AS(GetRewardsDictionary(list, 5000), ArgumentError);

  NamedRewardMap named{{"TurboHarvest", {}}, {"4200280", {}}, {"145", {}}};
  // That is 833 whole hours, above the 596 that fit into 32 bits, so the duration is both cut and
  // logged.
  named["TurboHarvest"].SkuData.Duration = 3'000'000'000;
  // The wheel under "145" leaves no trace, and the multiplier is written without a number.
  CHECK(ToText(GetRewardsWithAmountList(named)) == "TurboHarvest 2147483647, FarmHarvestMultiplier");
  CHECK(log.Lines(LogLevel::Error) ==
        std::vector<std::string>{"[Finance] TurboHarvest duration: 833 cannot exceed the value of: 596"});
  // The subscript alone creates the entry. Names must match in case, so this one is no kind.
  named["turboharvest"];
  CHECK_THROWS_AS(GetRewardsWithAmountList(named), ArgumentError);

  auto back = GetRewardListData(RewardList{std::make_shared<DecoCouponReward>(4),
                                           std::make_shared<RewardWithAmount>(RewardSkuId::DoubleCredits, 2)});
  CHECK((back[0].SkuData.DecoId == 4 && back[1].SkuData.Rounds == 2));
}

TEST_CASE("what a purchase grants") {
  ShopProduct product;
  product.Coins = 500;
  product.GroupType = ShopProductsGroupType::LUCKY_WHEEL;
  CHECK(ToText(GetRewardsList(product)) == "Credits 500, SuperLuckyWheel");
  // More than 32 bits hold, to show that a purchase is cut at the limit and doesn't wrap around.
  product.Coins = 5'000'000'000;
  CHECK(ToText(GetRewardsList(product)) == "Credits 2147483647, SuperLuckyWheel");
}

TEST_CASE("power-ups turn into credits") {
  RewardsData data;
  data.WildDrop = 1;
  data.ClearPlayables = 2;
  ConvertPowerUpsToCredits(data, 10'000);
  // Two times 2.0 and one times 2.66 level costs are 40,000 and 26,600. Their sum of 66,600 goes
  // up to the next multiple of 500.
  CHECK((data.Credits == 67'000 && data.WildDrop == 0 && data.ClearPlayables == 0));
  // The counts are empty by now, so converting again must not add credits.
  ConvertPowerUpsToCredits(data, 10'000);
  CHECK(data.Credits == 67'000);
}

TEST_CASE("rewards and prices as texts") {
  CHECK(GetRewardCountString(RewardSkuId::Credits, 1'234'567) == "1,234,567");
  // One millisecond short of an hour and a half.
  CHECK(GetRewardCountString(RewardSkuId::TurboHarvest, 5'399'999) == "1hr");
  CHECK(GetRewardCountString(SkuId::FreeUndo, 3) == "x3");
  CropDataPart crops;
  CHECK(GetLabel(PriceWithAmount(RewardSkuId::Credits, 1500), crops, {.IsShortPriceString = true}) ==
        "<sprite name=\"IconCreditsSmall\"> 1.5K");
  // For a single free round the icon stands without a number.
  CHECK(GetLabel(PriceWithAmount(RewardSkuId::FreeRoundsMode2, 1), crops) == "<sprite name=\"IconFreeRoundGrand\">");

  auto credits = [](int amount) { return std::make_shared<RewardWithAmount>(RewardSkuId::Credits, amount); };
  auto inner = std::make_shared<RewardListContainer>(
      RewardList{credits(25), std::make_shared<RewardWithAmount>(RewardSkuId::Gems, 5)});
  auto first = credits(100);
  // Credits of 100, 50 and 25 are merged, including those inside the nested container, and keep
  // the place of the first.
  CHECK(ToText(Combine({first, std::make_shared<DecoItemReward>(7), credits(50), inner})) ==
        "Credits 175, DecoItem, Gems 5");
  // The sum must go into a new reward; the caller's own object keeps its amount.
  CHECK(first->Amount == 100);
}
