/*
 * Builds the analytics events of the wheels and sends them to the stream. Both bonus methods begin
 * an event with what is special to their wheel and leave the common fields to SendBonus, which
 * waits for the crop's name before it sends. The test group needs no wait and goes out at once.
 */
#include "store/wheel/LuckyWheelAnalytics.h"

#include <optional>

#include "common/analytics/EventFields.h"
#include "common/player/queries/CropQueries.h"

namespace Features::LuckyWheel {

void LuckyWheelAnalytics::SendFreeWheelBonus(const LuckyWheelRewardsController& rewards) {
  // The wedge and the rewards are read now and handed over by value, because SendBonus may go on
  // after the caller has moved to something else.
  SendBonus(_events->Create("bonus").With(Common::BonusEventFields::BonusType, "lucky_wheel"), rewards.WinIndex(),
            rewards.GetLastRewardData())
      .Forget();
}

void LuckyWheelAnalytics::SendSuperWheelBonus(const LuckyWheelRewardsController& rewards,
                                              const Common::SuperLuckyWheelData& purchase) {
  auto event = _events->Create("bonus")
                   .With(Common::BonusEventFields::BonusType, "super_lucky_wheel")
                   .With("wheel_respin_price", purchase.SuperLuckyWheelEstimatedCostInUsd)
                   .With("wheel_respin_transaction_id", purchase.SuperLuckyWheelPurchaseTransactionTicket)
                   .With("wheel_respin_purchase_id", purchase.SuperLuckyWheelPurchaseId);
  SendBonus(event, rewards.WinIndex(), rewards.GetLastRewardData()).Forget();
}

Task<> LuckyWheelAnalytics::SendBonus(EventStream::Event event, int wedge,
                                      std::vector<Common::RewardListData> rewards) {
  // The crop's name, the level and the crop index are all taken from this one record.
  auto player = _player->Get();
  auto cropName = co_await Common::GetCurrentCropPluralName(player, player);
  _stream->SendAuthorized(event.With("wheel_wedge_id", wedge)
                              .With(Common::PlayerDataEventFields::Level, GetLatestLevel(*player, *player).Number())
                              .With("crop_index", player->LevelIndex.CropIndex)
                              .With("crop_name", cropName)
                              .With(Common::BonusEventFields::Rewards, rewards));
}

void LuckyWheelAnalytics::SendTestGroup(const std::string& group) const {
  // One string serves as the name of the event and of its only added field.
  constexpr auto kName = "lucky_wheel_test_group";
  _stream->SendAuthorized(_events->Create(kName).With(kName, group.empty() ? std::nullopt : std::optional(group)));
}

}  // namespace Features::LuckyWheel
