#include "store/offers/journey/JourneyAnalytics.h"

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/rewards/RewardValue.h"

namespace Features::Offers {

void JourneyAnalytics::SendBonusEvent(const Common::RewardList& rewards) const {
  using enum Common::RewardSkuId;
  namespace Field = Common::BonusEventFields;
  static constexpr std::pair<Common::RewardSkuId, const char*> kFields[] = {
      {Credits, Field::CreditsCollected},
      {VipPoints, Field::VipPointsCollected},
      {FreeUndo, Field::UndoCollected},
      {FreeWild, Field::WildsCollected},
      {FreePlus5, Field::Plus5Collected},
      {FreeRoundsMode1, Field::FreeRoundsCollected},
      {PowerUpRemoveCards, Field::RemoveCardsAtStartCollected},
      {PowerUpWildDrop, Field::WildDropCollected},
      {PowerUpRemoveCodeBreakers, Field::RemoveCodeBreakerCollected},
      {PowerUpRemoveBombs, Field::RemoveSuicideCollected},
      {PowerUpRemoveValueChangers, Field::RemoveValueChangerCollected},
      {TurboHarvest, Field::TurboHarvestCollected},
      {CropMasterExtraPicks, "cropmaster_extra_picks"},
      {PowerUpClearPlayables, Field::ClearPlayablesCollected},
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
