/*
 * Turns prices and rewards into short texts and merges lists of rewards for display. The kind
 * decides the form of a text: a sprite tag, a number, hours or a count with an x, and the numbers
 * themselves are written by ScientificNotation. Merging walks nested lists and builds a new list,
 * so that the rewards passed in keep their amounts.
 */
#include "common/finance/RewardTexts.h"

#include "base/Log.h"
#include "common/finance/SkuProcessor.h"
#include "common/numbers/ScientificNotation.h"
#include "common/player/queries/PlayerQueries.h"
#include "common/texts/StringFormat.h"

namespace Common {

std::string GetLabel(const IPrice& price, const ICropDataPart& cropData, LabelSettings settings) {
  switch (price.Kind) {
    case RewardSkuId::Credits: {
      // A credits price has to be a PriceWithAmount; for another class Expect throws InvalidCast.
      // The default case below is lenient instead and gives an empty text.
      auto amount = Expect<PriceWithAmount>(price).Amount;
      bool isBig = settings.Icon == LabelSettings::LabelIconType::Big;
      return ToGlxSpriteTag(isBig ? "IconCreditsSoft" : "IconCreditsSmall") + " " +
             (settings.IsShortPriceString ? ScientificNotation::ToShortString(amount)
                                          : GetCreditsStringByPlayedCrops(cropData, amount));
    }
    case RewardSkuId::FreeRoundsMode1: return ToGlxSpriteTag("IconFreeRoundStandard");
    case RewardSkuId::FreeRoundsMode2: return ToGlxSpriteTag("IconFreeRoundGrand");
    case RewardSkuId::FreeRoundsMode3: return ToGlxSpriteTag("IconFreeRoundEpic");
    default: {
      auto* counted = dynamic_cast<const PriceWithAmount*>(&price);
      return counted ? ScientificNotation::ToShortString(counted->Amount) : "";
    }
  }
}

// The unit of the value depends on the kind: TurboHarvest takes milliseconds, the others a plain
// count, so 3 of a kind without its own case gives "x3".
std::string GetRewardCountString(RewardSkuId kind, std::int64_t value) {
  switch (kind) {
    case RewardSkuId::Credits:
    case RewardSkuId::Gems:
    case RewardSkuId::MissionPoints: return ScientificNotation::SetScientificNotationString(value);
    case RewardSkuId::TurboHarvest: return ScientificNotation::MillisecondToHourString(value);
    default: return "x" + std::to_string(value);
  }
}
std::string GetRewardCountString(SkuId sku, std::int64_t value) {
  return GetRewardCountString(ToRewardSkuId(sku), value);
}
// Differs from GetRewardCountString for credits alone, which are shortened here.
std::string GetStringToShowBySkuId(const RewardWithAmount& reward) {
  return reward.Kind == RewardSkuId::Credits ? ScientificNotation::ToShortString(reward.Amount)
                                             : GetRewardCountString(reward.Kind, reward.Amount);
}
// The quantity of a sku stands in a different field by its kind, so a sku that isn't measured by
// Amount needs its own case here.
std::string GetStringToShowBySkuId(const SkuRewardData& data, SkuId sku) {
  switch (sku) {
    case SkuId::Credits:
    case SkuId::Gems: return ScientificNotation::ToShortString(data.Amount);
    case SkuId::TurboHarvest: return GetRewardCountString(sku, data.Duration);
    case SkuId::DoubleCredits: return GetRewardCountString(sku, data.Rounds);
    case SkuId::FarmHarvestMultiplier: return GetRewardCountString(sku, std::int64_t(data.Multiplier));
    default: return GetRewardCountString(sku, data.Amount);
  }
}

// Adds the rewards to what the result holds already. It calls itself for nested lists with the
// same result, so a kind found at different depths still ends in one entry.
static void CombineInto(RewardList& result, const RewardList& rewards) {
  auto findKind = [&](RewardSkuId kind) {
    auto found = std::ranges::find_if(result, [&](auto& each) { return each->Kind == kind; });
    return found == result.end() ? nullptr : found->get();
  };
  for (auto& reward : rewards) {
    if (auto* counted = dynamic_cast<RewardWithAmount*>(reward.get())) {
      // When the kind isn't in the result yet, findKind gives null, the cast of null is null too,
      // and the else branch adds the entry.
      if (auto* same = dynamic_cast<RewardWithAmount*>(findKind(reward->Kind))) {
        // Two amounts of 2,000,000,000 don't fit into 32 bits together, so they are added in 64
        // bits before Saturate brings the sum back.
        same->Amount = Saturate(std::int64_t(same->Amount) + counted->Amount);
      } else {
        // A new object, not the caller's: later rewards of the kind are added to it in place,
        // which would otherwise change the reward in the input list.
        result.push_back(std::make_shared<RewardWithAmount>(reward->Kind, counted->Amount));
      }
    } else if (auto* list = dynamic_cast<RewardListContainer*>(reward.get())) {
      CombineInto(result, list->RewardsList);
    } else if (reward->Kind == RewardSkuId::SuperLuckyWheel) {
      if (!findKind(reward->Kind)) result.push_back(reward);
    } else if (dynamic_cast<TransactionWithDeco*>(reward.get())) {
      // Decorations aren't summed, so two of the same kind stay two entries.
      result.push_back(reward);
    } else if (dynamic_cast<RewardContainer*>(reward.get())) {
      GetLogger("Finance")->Error(
          "You cannot combine RewardContainer directly, please unparse it to List<IReward> first");
    } else {
      GetLogger("Finance")->Error("Combine does not support type of " + Describe(*reward));
    }
  }
}
// Entries stand in the order in which their kinds first appear; an empty list gives an empty one.
RewardList Combine(const RewardList& rewards) {
  RewardList result;
  CombineInto(result, rewards);
  return result;
}

// A kind that isn't listed is no booster, so a new booster has to be added here.
bool IsBooster(const IReward& reward) {
  switch (reward.Kind) {
    case RewardSkuId::FreeWild:
    case RewardSkuId::FreePlus5:
    case RewardSkuId::FreeUndo:
    case RewardSkuId::FreeRoundsMode1:
    case RewardSkuId::FreeRoundsMode2:
    case RewardSkuId::FreeRoundsMode3:
    case RewardSkuId::DoubleCredits:
    case RewardSkuId::PowerUpRemoveCards:
    case RewardSkuId::PowerUpClearPlayables:
    case RewardSkuId::PowerUpWildDrop:
    case RewardSkuId::PowerUpRemoveValueChangers:
    case RewardSkuId::PowerUpRemoveBombs:
    case RewardSkuId::PowerUpRemoveCodeBreakers:
    case RewardSkuId::CropMasterExtraPicks: return true;
    default: return false;
  }
}
bool IsDecoType(const IReward& reward) {
  return reward.Kind == RewardSkuId::DecoCoupon || reward.Kind == RewardSkuId::DecoItem ||
         reward.Kind == RewardSkuId::DecoCurrency;
}

}  // namespace Common
