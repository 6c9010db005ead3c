/*
 * Turns a collected coupon into the reward to be paid. GetSkuId reads the kind from the payload,
 * and GetReward lets that kind decide what the quantity means: hours of turbo harvest, multiples
 * of the level's cost in credits, or a plain count. A kind that is absent, unreadable or not
 * listed ends as Undefined, with a warning in the log.
 */
#include "session/gift-coupons/CouponRewards.h"

#include <algorithm>

#include "base/Log.h"
#include "common/rewards/Rounding.h"

namespace Common::GiftCoupons {

std::optional<SkuId> GetSkuId(const Coupon& coupon) {
  auto found = coupon.Payload.find("skuId");
  // An absent entry and an empty JsonText both count as no kind.
  if (found == coupon.Payload.end() || found->second == JsonText()) return std::nullopt;
  try {
    // Text that doesn't parse as a number is no kind either, while a number in quotes, such as
    // "139", is read.
    return SkuId(ParseJson<std::int32_t>(found->second.Text));
  } catch (const JsonError&) {
    return std::nullopt;
  }
}

Ref<RewardWithAmount> GetReward(const Coupon& coupon, std::int32_t lastLevelCost) {
  using enum SkuId;
  constexpr SkuId kCountedKinds[] = {Credits,
                                     FreeWild,
                                     FreeUndo,
                                     FreeRound,
                                     FreePlus5,
                                     PowerUpRemoveCards,
                                     PowerUpClearPlayables,
                                     PowerUpWildDrop,
                                     PowerUpRemoveValueChangers,
                                     PowerUpRemoveCodeBreakers,
                                     PowerUpRemoveBombs,
                                     CropMasterExtraPicks,
                                     DiceQuestDice};
  constexpr RoundingDescription kRounding{.Threshold = 30'000, .RoundByUnder = 1000, .RoundByOver = 5000};
  constexpr std::int64_t kMillisecondsAnHour = 3'600'000, kMostCredits = 2'000'000'000;

  auto sku = GetSkuId(coupon);
  // A missing or negative quantity counts as 0. Once it is held to 32 bits, the products below fit
  // in 64.
  std::int64_t quantity = Saturate(std::max<std::int64_t>(coupon.Quantity.value_or(0), 0));
  auto reward = [](RewardSkuId kind, std::int64_t amount) {
    return std::make_shared<RewardWithAmount>(kind, Saturate(amount));
  };
  if (sku == TurboHarvest) return reward(RewardSkuId::TurboHarvest, quantity * kMillisecondsAnHour);
  if (sku == CreditsFactor) {
    // The cap leaves room under the 32-bit limit for rounding up. At a cost of 2500, a quantity of
    // 3 gives 7500, rounded to 8000.
    auto credits = std::int32_t(std::min(quantity * lastLevelCost, kMostCredits));
    return reward(RewardSkuId::Credits, GetRoundingValue(credits, kRounding));
  }
  if (sku && std::ranges::count(kCountedKinds, *sku)) return reward(ToRewardSkuId(*sku), quantity);
  GetLogger("GiftCoupons")->Warning("SKU '" + (sku ? ToText(*sku) : "") + "' is not supported for coupon's reward");
  return reward(RewardSkuId::Undefined, 0);
}

}  // namespace Common::GiftCoupons
