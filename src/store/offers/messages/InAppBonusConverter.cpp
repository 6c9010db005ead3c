/*
 * Turns the units of a message's bonus into reward objects. A unit's id picks the kind, its JSON
 * text gives the numbers, and RewardOf builds the object. Credits bypass that and are summed
 * across the units, as fixed amounts or as a factor of the last level's cost. The overload that
 * takes a message finds the bonus and the cost, then calls the other.
 */
#include "store/offers/messages/InAppBonusConverter.h"

#include "base/Log.h"
#include "common/rewards/Rounding.h"

namespace Features::Offers {

namespace {

struct InAppSkuUnitAdditionalData {
  std::int32_t Amount = 0;
  double Multiplier = 0;
  std::int32_t Rounds = 0, DecoId = 0;
  std::int64_t Duration = 0;

  // The first usable member wins, in this order: amount, multiplier, rounds, duration. With amount
  // 0, multiplier 1.5 and rounds 3 the result is 1.5. It is never negative, so callers need to
  // guard the upper end only.
  double GetAmount() const {
    if (Amount >= 1) return Amount;
    if (Multiplier > 0) return Multiplier;
    return Rounds >= 1 ? Rounds : double(std::max<std::int64_t>(Duration, 0));
  }

  static void Describe(Fields<InAppSkuUnitAdditionalData>& f) {
    f("amount", &InAppSkuUnitAdditionalData::Amount);
    f("multiplier", &InAppSkuUnitAdditionalData::Multiplier);
    f("rounds", &InAppSkuUnitAdditionalData::Rounds);
    f("decoId", &InAppSkuUnitAdditionalData::DecoId);
    f("duration", &InAppSkuUnitAdditionalData::Duration);
  }
};

// Drops the fraction and caps at the int32 maximum, because converting a larger double would be
// undefined.
std::int32_t WholePartOf(double amount) {
  return std::int32_t(std::min<double>(amount, std::numeric_limits<std::int32_t>::max()));
}

/// None for credits, which are added up, and for what the game doesn't grant.
Ref<Common::IReward> RewardOf(Common::SkuId sku, const InAppSkuUnitAdditionalData& data) {
  using namespace Common;
  constexpr double kMillisecondsOfAnHour = 3'600'000;
  auto kind = ToRewardSkuId(sku);
  switch (sku) {
    case SkuId::Credits:
    case SkuId::CreditsFactor:
    case SkuId::PromoCodeList: return nullptr;
    case SkuId::SuperLuckyWheel: return std::make_shared<SuperLuckyWheelReward>();
    case SkuId::TurboHarvest:
      // The amount counts hours here and the reward takes milliseconds: 2 becomes 7,200,000. From
      // 597 hours on the cap applies.
      return std::make_shared<RewardWithAmount>(kind, WholePartOf(data.GetAmount() * kMillisecondsOfAnHour));
    case SkuId::DecoItem: return std::make_shared<DecoItemReward>(data.DecoId);
    case SkuId::DecoCoupon: return std::make_shared<DecoCouponReward>(data.DecoId);
    case SkuId::FarmHarvestMultiplier: return std::make_shared<RewardWithMultiplier>(kind, data.GetAmount());
    default:
      return kind == RewardSkuId::Undefined ? nullptr
                                            : std::make_shared<RewardWithAmount>(kind, WholePartOf(data.GetAmount()));
  }
}

}  // namespace

Common::RewardList GetInAppRewards(const Zeb::InApps::Bonus& bonus, std::int32_t lastLevelCostInCredits) {
  using Common::SkuId;
  constexpr auto kRounding = Common::RoundingDescription::Custom(1000);
  auto logger = GetLogger("InAppBonusConverter");
  Common::RewardList rewards;
  std::int64_t credits = 0;
  for (auto& unit : bonus.SkuUnits) {
    auto sku = SkuId(unit.Id);
    if (!Common::IsDefined(sku)) {
      logger->Warning("Unsupported skuId " + std::to_string(unit.Id));
      continue;
    }
    // The try is inside the loop, so a unit that fails doesn't cost the player the remaining ones.
    try {
      auto data = ParseJson<InAppSkuUnitAdditionalData>(unit.AdditionalData.Text);
      if (sku == SkuId::Credits) credits += WholePartOf(data.GetAmount());
      if (sku == SkuId::CreditsFactor) {
        credits += Common::GetRoundingValue(Common::RoundToInt32(data.GetAmount() * lastLevelCostInCredits), kRounding);
      }
      if (auto reward = RewardOf(sku, data)) rewards.push_back(std::move(reward));
    } catch (const Error&) {
      logger->Warning("Unreadable data of skuId " + std::to_string(unit.Id), std::current_exception());
    }
  }
  // The sum is kept in 64 bits, as two units near the int32 maximum would already overflow 32. A
  // sum of 0 adds no entry.
  if (credits > 0)
    rewards.push_back(
        std::make_shared<Common::RewardWithAmount>(Common::RewardSkuId::Credits, Common::Saturate(credits)));
  return rewards;
}

Common::RewardList GetInAppRewards(const ActiveInAppInfo& inApp, Common::ILevelCostProvider& levelCost) {
  // HasReward includes the lookup of the Any bonus, so the pointer used below isn't null.
  if (!inApp.HasReward()) return {};
  auto cost = inApp.Assets().LevelCostData.KeepSticky ? 0 : levelCost.GetLastLevelCostInCredits();
  return GetInAppRewards(*inApp.GetInAppBonus(InAppBonusActionType::Any), cost);
}

}  // namespace Features::Offers
