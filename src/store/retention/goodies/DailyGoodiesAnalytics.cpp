/*
 * Builds the board's analytics events and hands them to the authorized stream. The retention event
 * reports how far the player is, the impression names the configurations in force, and the bonus
 * event lists the amounts given. All three carry the board id, which ties the events of one board
 * together. The only state kept here is the flag that lets the retention event out once; the other
 * two are sent at each call.
 */
#include "store/retention/goodies/DailyGoodiesAnalytics.h"

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/rewards/RewardValue.h"
#include "common/rewards/Sku.h"

namespace Features::DailyGoodies {

void DailyGoodiesAnalytics::SendRetentionEvent(const std::string& boardId, const DailyGoodiesDescriptionData& board,
                                               bool isAvailableToCollectReward) {
  // The exchange sets the flag and returns its old value in one step, so a second call on the same
  // object ends here, even when its board differs from the first.
  if (std::exchange(_isRetentionEventSent, true)) return;
  // The day sent is the number of days already collected on this board: with the fourth crate
  // waiting, CurrentRewardDay is 4 and retention_day is 3. On day 1 is_return_user is 0 even when
  // a gift can be collected.
  _use.Stream->SendAuthorized(
      Common::AddSegmentId(_use.Events->Create("zezoz_ize_retention"), -1)
          .With(Common::PlayerDataEventFields::BoardId, boardId)
          .With("retention_day", board.CurrentRewardDay - 1)
          .With("total_meter_days", board.TotalRewardsCount)
          .With("is_return_user", int(isAvailableToCollectReward && board.CurrentRewardDay > 1)));
}

void DailyGoodiesAnalytics::SendImpressionEvent(const std::string& boardId) const {
  auto& configs = _use.Configs;
  const std::pair<const char*, std::string> additionalData[] = {
      {"board_id", boardId},
      {"config_hash", configs.Days->CurrentValue()->GetHash()},
      {"multiplier_config_hash", configs.Multipliers->CurrentValue()->GetHash()},
      {"level_cost_config_hash", configs.LevelCosts->CurrentValue()->GetHash()}};
  auto event = Common::AddSegmentId(_use.Events->CreateImpression("zezoz_ize", "impression_zezoz_ize"),
                                    _use.Record->Get()->ConfigSegmentId);
  for (auto& [field, value] : additionalData) event = Common::AddImpressionAdditionalData(event, field, value);
  _use.Stream->SendAuthorized(event);
}

void DailyGoodiesAnalytics::SendBonusEvent(const std::string& boardId, const Common::RewardList& rewards) const {
  using enum Common::RewardSkuId;
  namespace Field = Common::BonusEventFields;
  // A new kind of gift needs a row here, since a kind outside the table does not reach the bonus
  // event.
  static constexpr std::pair<const char*, Common::RewardSkuId> kFields[] = {
      {Field::CreditsCollected, Credits},
      {Field::UndoCollected, FreeUndo},
      {Field::WildsCollected, FreeWild},
      {Field::Plus5Collected, FreePlus5},
      {Field::FreeRoundsCollected, FreeRoundsMode1},
      {Field::VipPointsCollected, VipPoints},
      {Field::RemoveCardsAtStartCollected, PowerUpRemoveCards},
      {Field::ClearPlayablesCollected, PowerUpClearPlayables},
      {Field::WildDropCollected, PowerUpWildDrop},
      {Field::RemoveSuicideCollected, PowerUpRemoveBombs},
      {Field::RemoveValueChangerCollected, PowerUpRemoveValueChangers},
      {Field::RemoveCodeBreakerCollected, PowerUpRemoveCodeBreakers},
      {Field::TurboHarvestCollected, TurboHarvest},
      {Field::DoubleCreditsCollected, DoubleCredits}};
  auto event = _use.Events->Create("bonus")
                   .With(Field::BonusType, Field::BonusTypeZezozIze)
                   .With(Common::PlayerDataEventFields::BoardId, boardId);
  for (auto [field, kind] : kFields) event.With(field, GetRewardValue(rewards, kind));
  _use.Stream->SendAuthorized(event);
}

}  // namespace Features::DailyGoodies
