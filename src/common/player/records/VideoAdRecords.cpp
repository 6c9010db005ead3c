/*
 * Maps the player's video ad state to JSON: views, consent and the placement in progress. Keys
 * begin in lower case, and two of them differ from their members in more than that. No field here
 * takes Write::NotNull, not even the two maps.
 */
#include "common/player/records/VideoAdRecords.h"

namespace Common {

void VideoAdPlayerData::Describe(Fields<VideoAdPlayerData>& f) {
  f("lastVideoTimestamps", &VideoAdPlayerData::LastVideoTimestamps);
  // Differs from the key above by just the final "s"; that one is a map, this one a single number.
  f("lastVideoTimestamp", &VideoAdPlayerData::LastVideoTimestamp);
  f("videoPerDayAmounts", &VideoAdPlayerData::VideoPerDayAmounts);
  f("videoPerDayAmount", &VideoAdPlayerData::VideoPerDayAmount);
  f("lastUpdateTime", &VideoAdPlayerData::LastUpdateTime);
  // The key doesn't say "Personalized", though the member does.
  f("videoAdEnabled", &VideoAdPlayerData::PersonalizedVideoAdEnabled);
  f("consentPopupWasOpenedNoActions", &VideoAdPlayerData::ConsentWasOpenedNoActions);
  f("consentPopupWasShown", &VideoAdPlayerData::ConsentPopupWasShown);
  f("consentWasAccepted", &VideoAdPlayerData::ConsentWasAccepted);
  f("preparationPopupWasAccepted", &VideoAdPlayerData::PreparationPopupWasAccepted);
  f("lastPreparationPopupWheelIndex", &VideoAdPlayerData::LastPreparationPopupWheelIndex);
  f("lastConsentPopupWheelIndex", &VideoAdPlayerData::LastConsentPopupWheelIndex);
  f("commonLuckyWheelCounter", &VideoAdPlayerData::CommonLuckyWheelCounter);
  f("startedPlacement", &VideoAdPlayerData::StartedPlacement);
  f("startedPlacementTimestamp", &VideoAdPlayerData::StartedPlacementTimestamp);
}

}  // namespace Common
