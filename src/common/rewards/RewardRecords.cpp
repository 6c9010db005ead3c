/*
 * Ties the reward records to their JSON keys and turns a bonus of the services platform into a
 * RewardsDto. The Describe functions pair keys with members, while SkuUnit keeps its values as
 * JSON text until the constructor knows the kind. The constructor then asks ValueOf for the one
 * value that the kind needs, rounds it and stores it under the SKU's number.
 */
#include "common/rewards/RewardRecords.h"

#include "common/rewards/Rounding.h"
#include "common/rewards/Sku.h"

namespace Common {

// The keys belong to the JSON and needn't match the members: "discount" fills DiscountPercent.
// Renaming a member must leave its key alone.
void SkuRewardData::Describe(Fields<SkuRewardData>& f) {
  f("amount", &SkuRewardData::Amount);
  f("multiplier", &SkuRewardData::Multiplier);
  f("rounds", &SkuRewardData::Rounds);
  f("discount", &SkuRewardData::DiscountPercent);
  f("decoId", &SkuRewardData::DecoId);
  f("missionPoints", &SkuRewardData::MissionPoints);
  f("duration", &SkuRewardData::Duration);
}
void RewardData::Describe(Fields<RewardData>& f) { f("skuData", &RewardData::SkuData); }
void RewardListData::Describe(Fields<RewardListData>& f) {
  f("skuId", &RewardListData::SkuId);
  f("skuData", &RewardListData::SkuData);
}
void SkuUnit::Describe(Fields<SkuUnit>& f) {
  f("skuId", &SkuUnit::SkuId);
  f("skuData", &SkuUnit::SkuData);
}
void RewardsDto::Describe(Fields<RewardsDto>& f) { f("Rewards", &RewardsDto::Rewards); }
void RewardsData::Describe(Fields<RewardsData>& f) {
  f("credits", &RewardsData::Credits);
  f("creditsFactor", &RewardsData::CreditsFactor);
  f("wilds", &RewardsData::Wilds);
  f("undos", &RewardsData::Undos);
  f("plus5", &RewardsData::Plus5);
  f("freeRounds", &RewardsData::FreeRounds);
  f("removeCardsAtStart", &RewardsData::RemoveCardsAtStart);
  f("clearPlayables", &RewardsData::ClearPlayables);
  f("wildDrop", &RewardsData::WildDrop);
  f("suicideRemover", &RewardsData::SuicideRemover);
  f("valueChangerRemover", &RewardsData::ValueChangerRemover);
  f("codeBreakRemover", &RewardsData::CodeBreakRemover);
  f("cropMasterExtraPicks", &RewardsData::CropMasterExtraPicks);
  f("diceQuestDice", &RewardsData::DiceQuestDice);
  f("turboHarvest", &RewardsData::TurboHarvest);
  f("doubleCredits", &RewardsData::DoubleCredits);
  f("FreeRoundsMode2", &RewardsData::FreeRoundsMode2);
  f("FreeRoundsMode3", &RewardsData::FreeRoundsMode3);
}

// A missing key throws an Error that names the SKU and the key, so an incomplete unit can't pass
// as a reward of 0.
static double ValueOf(const SkuUnit& unit, std::string_view key) {
  auto found = unit.SkuData.find(key);
  if (found == unit.SkuData.end()) {
    throw Error("The bonus of SKU " + std::to_string(unit.SkuId) + " has no \"" + std::string(key) + "\"");
  }
  return ParseJson<double>(found->second.Text);
}

RewardsDto::RewardsDto(const std::vector<SkuUnit>& bonus) {
  constexpr std::int64_t kHour = 3'600'000;
  for (auto& unit : bonus) {
    // The lookup makes an entry even for kinds that the switch skips. A second unit of the same
    // SKU writes over the first: 100 credits and then 250 leave 250, not 350.
    SkuRewardData& data = Rewards[unit.SkuId].SkuData;
    switch (static_cast<Common::SkuId>(unit.SkuId)) {
      case SkuId::Credits:
      case SkuId::FreeWild:
      case SkuId::FreeUndo:
      case SkuId::FreeRound:
      case SkuId::FreePlus5:
      case SkuId::PowerUpRemoveCards:
      case SkuId::PowerUpClearPlayables:
      case SkuId::PowerUpWildDrop:
      case SkuId::PowerUpRemoveValueChangers:
      case SkuId::PowerUpRemoveCodeBreakers:
      case SkuId::PowerUpRemoveBombs:
      case SkuId::CropMasterExtraPicks:
      case SkuId::DiceQuestDice:
      case SkuId::DiceQuestKey:
      case SkuId::DiceQuestJP:
      case SkuId::BenefitPoints:
      case SkuId::WinStreakCarrot: data.Amount = RoundToInt32(ValueOf(unit, "amount")); break;
      // The hours become whole before they turn into milliseconds: 2 gives 7,200,000, and 1.4
      // gives 3,600,000.
      case SkuId::TurboHarvest: data.Duration = std::llrint(ValueOf(unit, "duration")) * kHour; break;
      case SkuId::CreditsFactor:
      // Whole multipliers only: players of older versions got these.
      case SkuId::FarmHarvestMultiplier: data.Multiplier = RoundToInt32(ValueOf(unit, "multiplier")); break;
      // Other kinds keep their zeros and need no key, so an empty skuData is accepted for them.
      default: break;
    }
  }
}

}  // namespace Common
