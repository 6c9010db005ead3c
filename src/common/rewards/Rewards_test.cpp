/*
 * Checks the mapping between the reward numberings, the reading of a bonus, the rounding of
 * amounts, the giving back of prices and the bonus events, mostly at their edge cases.
 */
#include <doctest/doctest.h>

#include "common/rewards/BonusRewardEvents.h"
#include "common/rewards/SkuChange.h"
#include "common/rewards/Transactions.h"

using namespace Common;

TEST_CASE("the two numberings of reward kinds") {
  for (auto kind : {RewardSkuId::Credits, RewardSkuId::FreeRoundsMode1, RewardSkuId::DiceQuestKey}) {
    CHECK(ToRewardSkuId(ToSkuId(kind)) == kind);
  }
  // The mapping goes one way for CreditsFactor: the kind has a number, but the number gives no
  // kind.
  CHECK(ToRewardSkuId(SkuId::CreditsFactor) == RewardSkuId::Undefined);
  CHECK(ToRewardSkuId(SkuId(4200271)) == RewardSkuId::Undefined);
  CHECK(ToSkuIdSafe(RewardSkuId::FreeWildArray) == SkuId::FreeWildArray);
  CHECK_THROWS_AS(ToSkuId(RewardSkuId::FreePlus5Array), ArgumentOutOfRange);
  CHECK(IsRewardWithAmount(RewardSkuId::GoldenTicket));
  CHECK(!IsRewardWithAmount(RewardSkuId::FarmHarvestMultiplier));
  CHECK(ToItemViewSKU(SkuId::NarrativeEnergy) == SkuGraphicId::MissionPoints);
  // The table of kinds ends at 41, so 42 is the first value past it.
  CHECK(ToItemViewSKU(RewardSkuId(42)) == SkuGraphicId::Undefined);
  CHECK(FromText<SkuId>("MissionPoints") == SkuId::MissionPoints);
}

TEST_CASE("a bonus becomes rewards") {
  auto bonus = ParseJson<std::vector<SkuUnit>>(
      R"([{"skuId":0,"skuData":{"amount":100}},{"skuId":253,"skuData":{"multiplier":2.5}},
          {"skuId":251,"skuData":{"duration":2}},{"skuId":131,"skuData":{}},{"skuId":0,"skuData":{"amount":"250"}}])");
  // Five units make four entries, because the second unit of SKU 0 replaces the first; its quoted
  // "250" is read as a number.
  RewardsDto dto(bonus);
  CHECK(dto.Rewards.size() == 4);
  CHECK(dto.Rewards[0].SkuData.Amount == 250);
  // 2.5 lies halfway and goes to the even 2; 3.5 would go to 4.
  CHECK(dto.Rewards[253].SkuData.Multiplier == 2.0);
  CHECK(dto.Rewards[251].SkuData.Duration == 7'200'000);
  CHECK(dto.Rewards[131].SkuData.Amount == 0);
  CHECK_THROWS_AS(RewardsDto({SkuUnit{253}}), Error);
}

TEST_CASE("reckoned amounts are rounded up") {
  struct Case {
    std::int32_t Value, Rounded;
  };
  for (auto [value, rounded] : {Case{10'950, 11'000}, Case{11'000, 11'000}, Case{1, 500}, Case{0, 0}}) {
    CHECK(GetRoundingValue(value, {}) == rounded);
  }
  // Below the threshold the step is 100, above it 1000, so 9,950 moves by 50 but 10,001 by 999.
  for (auto [value, rounded] : {Case{9'950, 10'000}, Case{10'000, 10'000}, Case{10'001, 11'000}}) {
    CHECK(GetRoundingValue(value, {10'000, 100, 1000}) == rounded);
  }
  CHECK_THROWS_AS(GetRoundingValue(1, RoundingDescription::Custom(0)), OverflowError);
}

TEST_CASE("what was paid can be given back") {
  CHECK(ToReward(PriceWithAmount(RewardSkuId::Gems, 50))->Amount == 50);
  CHECK(!ToReward(PriceWithAmount(RewardSkuId::DecoCurrency, 50)));
  CHECK(SkuChangeInfo(SkuChangeSource::InLevel, "7") == SkuChangeInfo(SkuChangeSource::InLevel));
  // The source name is a text of its own, not the enumerator's name that ConvertToString gives.
  CHECK(SkuChangeInfo(SkuChangeSource::FarmerPassMilestone).GetSkuChangeSourceName() == "my_trail_milestone");
  CHECK(ConvertToString(SkuChangeSource::FarmerPassGoldenTicketActivation) == "FarmerPassGoldenTicketActivation");
}

TEST_CASE("bonus events tell some rewards") {
  // The inner call adds the bombs; VipPoints has no event field, so the outer call changes
  // nothing.
  auto event = AddBonusReward(AddBonusReward({}, SkuId::PowerUpRemoveBombs, 2), SkuId::VipPoints, 3);
  CHECK(ToJson(event.Fields) == R"({"power_up_remove_bombs":2})");
}
