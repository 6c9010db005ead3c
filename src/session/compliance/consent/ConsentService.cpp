/*
 * Decides from the player's level, the feature flag, the device and the spin counters whether a
 * popup is due. The consent popup needs a device that doesn't ask for tracking and the preparation
 * popup one that does, so the two are never due together. It only reads the record; the
 * controllers write the indexes and flags.
 */
#include "session/compliance/consent/ConsentService.h"

#include "common/player/queries/CropQueries.h"
#include "session/compliance/api/ComplianceFlags.h"

namespace Features::Compliance {

// The least difference between the counter and the index of the last showing: after a popup at 6,
// spin 9 gives 3 and is refused, spin 10 gives 4 and passes.
static constexpr int kSpinsBetweenPopups = 4;

void ConsentShowConfigData::Describe(Fields<ConsentShowConfigData>& f) { f("level", &ConsentShowConfigData::Level); }

bool ConsentService::IsLevelCorrectForConsent() const {
  auto player = _use.Player->Get();
  return Common::GetLatestLevel(*player, *player).Number() >= _use.Config->CurrentValue()->Level;
}

bool ConsentService::IsConsentFeatureEnabled() const {
  return _use.Flags->IsActiveFeature(Common::FeaturesID::ConsentPopup) && !_use.Idfa->CheckIdfaDeviceVersion();
}

bool ConsentService::IsConsentEnable(int commonWheelCounter) const {
  auto record = _use.VideoAds->Get();
  return IsLevelCorrectForConsent() && IsConsentFeatureEnabled() && !record->ConsentWasAccepted &&
         commonWheelCounter - record->LastConsentPopupWheelIndex >= kSpinsBetweenPopups &&
         !(_use.Idfa->IsNewFlowEnabled() && record->ConsentPopupWasShown);
}

bool ConsentService::IsPreparationEnable(int commonWheelCounter) const {
  auto& idfa = *_use.Idfa;
  return IsLevelCorrectForConsent() && idfa.CheckIdfaDeviceVersion() && idfa.IsFeatureEnabled() &&
         idfa.IsIdfaShouldShow() &&
         commonWheelCounter - _use.VideoAds->Get()->LastPreparationPopupWheelIndex >= kSpinsBetweenPopups;
}

bool ConsentService::IsConsentUnanswered() const {
  auto record = _use.VideoAds->Get();
  return record->ConsentWasOpenedNoActions && !record->ConsentPopupWasShown;
}

}  // namespace Features::Compliance
