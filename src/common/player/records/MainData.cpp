/*
 * Ties the general player record to its JSON keys, one flat object apart from two lists. The keys
 * equal the member names, and no field has a write condition. A member added to the struct needs a
 * line here as well, or it will not be part of the JSON and will fall back to its initialiser in a
 * new record.
 */
#include "common/player/records/MainData.h"

namespace Common {

void MainData::Describe(Fields<MainData>& f) {
  f("AppVersion", &MainData::AppVersion);
  f("VerificationCode", &MainData::VerificationCode);
  f("TestGroupValue", &MainData::TestGroupValue);
  f("FirstStartTimestamp", &MainData::FirstStartTimestamp);
  f("Timestamp", &MainData::Timestamp);
  // Belongs with CreditsMultiplierRounds below; the two have separate keys, so a change to one
  // does not carry over to the other.
  f("CreditsMultiplierFactor", &MainData::CreditsMultiplierFactor);
  // A number, not to be confused with AppVersion, which is text.
  f("Version", &MainData::Version);
  f("LootModeIndex", &MainData::LootModeIndex);
  f("ZavAndBonesGroup", &MainData::ZavAndBonesGroup);
  f("SupportVipExtraPoints", &MainData::SupportVipExtraPoints);
  f("AdditionalVipPoints", &MainData::AdditionalVipPoints);
  f("NumberOfAdditional5Cards", &MainData::NumberOfAdditional5Cards);
  f("WhatsNewVipPoints", &MainData::WhatsNewVipPoints);
  f("GDPRVersionAccepted", &MainData::GDPRVersionAccepted);
  f("LuckyWheelsToShow", &MainData::LuckyWheelsToShow);
  f("BoosterEnableThreshold", &MainData::BoosterEnableThreshold);
  f("EventStreamThreshold", &MainData::EventStreamThreshold);
  f("CreditsMultiplierRounds", &MainData::CreditsMultiplierRounds);
  f("EasierLevelCounter", &MainData::EasierLevelCounter);
  f("ShowWhatsNewPopup", &MainData::ShowWhatsNewPopup);
  f("AreBoostersEnabled", &MainData::AreBoostersEnabled);
  f("ShowNewShopBadge", &MainData::ShowNewShopBadge);
  f("LastLevelLost", &MainData::LastLevelLost);
  f("ActiveMissionIdentifiers", &MainData::ActiveMissionIdentifiers);
  f("UsedFreeCreditsLinkIds", &MainData::UsedFreeCreditsLinkIds);
}

}  // namespace Common
