#include "store/shop/promo/MppAnalytics.h"

#include "base/Log.h"
#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/data/ToObject.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/records/ShopProduct.h"

namespace Features::Store {

using Common::SkuId;

namespace {

/// What a bonus says of its promotion.
struct MppEventData : Common::PriceRange {
  std::int64_t EndTimestamp = 0, PromoDuration = 0, TransactionId = 0, TransactionTicket = 0;
  std::string PromotionId, CampaignGroupName;

  static void Describe(Fields<MppEventData>& f) {
    f.Base<PriceRange>();
    f("endTimestamp", &MppEventData::EndTimestamp);
    f("promotionId", &MppEventData::PromotionId);
    f("promoDuration", &MppEventData::PromoDuration);
    f("transactionId", &MppEventData::TransactionId);
    f("transactionTicket", &MppEventData::TransactionTicket);
    f("campaignGroupName", &MppEventData::CampaignGroupName);
  }
};

constexpr std::pair<SkuId, const char*> kAmountFields[] = {
    {SkuId::Credits, "credits"},
    {SkuId::FreeWild, "free_wild"},
    {SkuId::FreeUndo, "free_undo"},
    {SkuId::FreePlus5, "free_plus5"},
    {SkuId::PowerUpRemoveCards, "power_up_remove_cards"},
    {SkuId::PowerUpClearPlayables, "power_up_clear_playables"},
    {SkuId::PowerUpWildDrop, "power_up_wild_drop"},
    {SkuId::PowerUpRemoveBombs, "power_up_remove_bombs"},
    {SkuId::PowerUpRemoveValueChangers, "power_up_remove_value_changers"},
    {SkuId::PowerUpRemoveCodeBreakers, "power_up_remove_code_breakers"},
    {SkuId::DiceQuestDice, "dice_quest_dice"},
};

/// Data that can't be read must not keep the player from the bonus.
MppEventData BonusToEventData(const Common::Bonus& bonus) {
  try {
    return Common::ToObject<MppEventData>(bonus.AdditionalData);
  } catch (const JsonError&) {
    GetLogger<MppAnalytics>()->Warning("The promotion of a bonus can't be read", std::current_exception());
    return {};
  }
}

Common::SkuRewardData RewardIn(const Common::RewardsDto& rewards, SkuId sku) {
  auto* found = rewards.Rewards.Find(std::int32_t(sku));
  return found ? found->SkuData : Common::SkuRewardData();
}

EventStream::Event AddRewardFields(EventStream::Event event, const Common::Bonus& bonus) {
  constexpr std::int64_t kMillisecondsPerHour = 3'600'000;
  if (IsLuckyWheelBonus(bonus)) return event;
  auto rewards = Common::GetRewardsDto(bonus);
  for (auto [sku, field] : kAmountFields) event.With(field, RewardIn(rewards, sku).Amount);
  bool hasFactor = rewards.Rewards.Contains(std::int32_t(SkuId::CreditsFactor));
  auto factor = hasFactor ? ToJson(RewardIn(rewards, SkuId::CreditsFactor).Multiplier) : "";
  if (factor.ends_with(".0")) factor.resize(factor.size() - 2);
  return event.With("credits_factor", factor)
      .With("turbo_harvest", RewardIn(rewards, SkuId::TurboHarvest).Duration / kMillisecondsPerHour);
}

}  // namespace

bool IsLuckyWheelBonus(const Common::Bonus& bonus) {
  return !bonus.SkuUnits.empty() && SkuId(bonus.SkuUnits.front().SkuId) == SkuId::LuckyWheelSpin;
}

int MppAnalytics::LatestLevel() const {
  auto player = _use.Player->Get();
  return Common::GetLatestLevel(*player, *player).Number();
}

void MppAnalytics::SendMppEvent(const Common::Bonus& bonus) const {
  auto promo = BonusToEventData(bonus);
  _use.Stream->SendAsync(AddRewardFields(_use.Events->Create("make_purchase_promo")
                                             .With(Common::PlayerDataEventFields::SegmentId, -1)
                                             .With("transaction_id", promo.TransactionId)
                                             .With("zeb_payments_transaction_ticket", promo.TransactionTicket)
                                             .With("promo_duration", promo.PromoDuration)
                                             .With(Common::PlayerDataEventFields::Level, LatestLevel())
                                             .With(Common::CommonEventFields::EndTimestamp, promo.EndTimestamp)
                                             .With("zeb_user_id", _use.Unsynced->Get()->UserID)
                                             .With("datetime", _use.Time->GetCurrentTime())
                                             .With("promotion_id", promo.PromotionId)
                                             .With("campaign_group_name", promo.CampaignGroupName)
                                             .With("min_price", promo.MinPrice)
                                             .With("max_price", promo.MaxPrice),
                                         bonus));
}

void MppAnalytics::SendMppBonusEvent(const Common::Bonus& bonus) const {
  auto promo = BonusToEventData(bonus);
  auto device = _use.Unsynced->Get();
  auto credits = RewardIn(Common::GetRewardsDto(bonus), SkuId::Credits).Amount;
  auto event = Common::AddPlayerIdentifiersData(
      _use.Events->Create("bonus").With(Common::BonusEventFields::BonusType, "make_purchase_promo"),
      _use.Time->GetCurrentTime(), device->UUID, _use.Attribution->AppsflyerId);
  event.With("transaction_id", promo.TransactionId)
      .With(Common::PlayerDataEventFields::Level, LatestLevel())
      .With("new_credit_balance", _use.Player->Get()->Credits + credits)
      .With("zeb_payments_transaction_ticket", promo.TransactionTicket)
      .With("client_session_id", device->ClientSessionID)
      .With("level_cost", _use.LevelCost->GetLastLevelCostInCredits());
  _use.Stream->SendAsync(AddRewardFields(std::move(event), bonus));
}

}  // namespace Features::Store
