#include "store/offers/journey/JourneyAnalytics.h"

#include "common/analytics/EventExtensions.h"
#include "common/rewards/RewardValue.h"

namespace Features::Offers {

void JourneyAnalytics::SendBonusEvent(const Common::RewardList& rewards) const {
  using enum Common::RewardSkuId;
  static constexpr std::pair<Common::RewardSkuId, const char*> kFields[] = {
      {Credits, "credits_collected"},
      {VipPoints, "VIP_points_collected"},
      {FreeUndo, "undo_collected"},
      {FreeWild, "wilds_collected"},
      {FreePlus5, "plus_5_collected"},
      {FreeRoundsMode1, "free_rounds_collected"},
      {PowerUpRemoveCards, "remove_cards_at_start_collected"},
      {PowerUpWildDrop, "wild_drop_collected"},
      {PowerUpRemoveCodeBreakers, "remove_codebreaker_collected"},
      {PowerUpRemoveBombs, "remove_suicide_collected"},
      {PowerUpRemoveValueChangers, "remove_value_changer_collected"},
      {TurboHarvest, "turbo_harvest_collected"},
      {CropMasterExtraPicks, "cropmaster_extra_picks"},
      {PowerUpClearPlayables, "clear_playables_collected"},
  };
  auto event = Common::AddBonusDataEvent(_events->Create("bonus"), _online->IsOnline(), "journey");
  for (auto& [kind, field] : kFields) event.With(field, GetRewardValue(rewards, kind));
  _stream->SendAsync(std::move(event));
}

void JourneyAnalytics::SendErrorEvent() const {
  _stream->SendAuthorized(_events->Create("journey_error"));
  _stream->Flush();
}

}  // namespace Features::Offers
