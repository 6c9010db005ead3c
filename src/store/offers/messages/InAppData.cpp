/*
 * Reads a message's JSON into typed data and answers questions about it: its texts, buttons, kind,
 * bonuses and remaining time. ReadRawData parses the authors' part by way of the Describe tables,
 * which tie JSON keys to members. The accessors work on the parsed values and supply defaults
 * where a button, a timer placeholder or a bonus is absent.
 */
#include "store/offers/messages/InAppData.h"

#include "base/Log.h"
#include "engine/localization/StringTables.h"

namespace Features::Offers {

std::string InAppTextData::Text() const {
  auto text = Engine::StringTables::Current().SelectedLocale() == "de" ? TextDe : TextEn;
  // The authors' text holds a backslash followed by an n, two characters that become one real line
  // break. The search goes on from the replaced place, so all of them are found.
  for (size_t at = 0; (at = text.find("\\n", at)) != text.npos;) text.replace(at, 2, "\n");
  return text;
}

std::string InAppTimerData::Template() const {
  auto text = Text();
  // The placeholder is appended without a space: "Ends in" becomes "Ends in[timer]".
  return text.contains(TimerReplacement) ? text : text + std::string(TimerReplacement);
}

std::array<InAppCtaIndexedButtonData, 3> InAppAssetsData::ConvertToList() const {
  InAppCtaButtonData none;
  // The index is the button's fixed place, not its rank among those present: a message with just
  // the third button still gives it index 2. Enabled is false by default, which is what disables
  // the missing ones.
  return {{{CtaButtonData.value_or(none), 0}, {CtaButtonData2.value_or(none), 1}, {CtaButtonData3.value_or(none), 2}}};
}

InAppsMessageType InAppRawData::GetMessageType() const {
  // The type must match exactly, including case and spaces; other texts give None.
  if (InAppType == "Uni Reward Pop Up") return InAppsMessageType::UniRewardPopup;
  return InAppType == "Uni Pop Up" ? InAppsMessageType::UniPopup : InAppsMessageType::None;
}

// Looks up two levels: the action's number as text, "2" for Any and "3" for View, then the fixed
// inner key. The pointer leads into this message's own map, so it must not outlive the message or
// a change of its bonuses.
const Zeb::InApps::Bonus* ActiveInAppInfo::GetInAppBonus(InAppBonusActionType actionType) const {
  constexpr auto kInternalBonusKey = "0";
  auto bonuses = InApp.Bonuses.find(std::to_string(int(actionType)));
  if (bonuses == InApp.Bonuses.end()) return nullptr;
  auto bonus = bonuses->second.find(kInternalBonusKey);
  return bonus == bonuses->second.end() ? nullptr : &bonus->second;
}

bool ActiveInAppInfo::HasReward() const {
  // Both conditions are needed: a plain popup with an Any bonus doesn't count as one with a
  // reward.
  return RawData.GetMessageType() == InAppsMessageType::UniRewardPopup && GetInAppBonus(InAppBonusActionType::Any);
}

// Expiration is in milliseconds and now in seconds. An expiration of 1,700,000,005,000 at
// 1,700,000,000 leaves 5 seconds.
double ActiveInAppInfo::SecondsLeftAt(double now) const { return std::max(0.0, double(InApp.Expiration) / 1000 - now); }

std::optional<InAppRawData> ReadRawData(const InApp& inApp) {
  // Only JSON errors are turned into an empty result; other exceptions go on to the caller.
  try {
    return ParseJson<InAppRawData>(inApp.DataJson.Text);
  } catch (const JsonError& error) {
    GetLogger<InAppRawData>()->Warning("InApp " + std::to_string(inApp.Id) + " is skipped: " + error.what());
    return std::nullopt;
  }
}

// ---- the tables

void InAppTextData::Describe(Fields<InAppTextData>& f) {
  f("text", &InAppTextData::TextEn);
  f("textDe", &InAppTextData::TextDe);
}

void InAppCtaButtonData::Describe(Fields<InAppCtaButtonData>& f) {
  // Takes in the text fields of the base, so a button's "text" and "textDe" stand beside its own
  // keys in the same JSON object.
  f.Base<InAppTextData>();
  f("enabled", &InAppCtaButtonData::Enabled);
  f("actionType", &InAppCtaButtonData::ActionType);
  f("connectedInappId", &InAppCtaButtonData::ConnectedInAppId);
  f("actionData", &InAppCtaButtonData::ActionData);
}

void InAppLinkData::Describe(Fields<InAppLinkData>& f) {
  f.Base<InAppTextData>();
  f("actionData", &InAppLinkData::ActionData);
}

void InAppsBadgeData::Describe(Fields<InAppsBadgeData>& f) {
  f("rotationTime", &InAppsBadgeData::RotationTime);
  f("assetKey", &InAppsBadgeData::AssetKey);
}

void InAppMyFarmGrandPrizeData::Describe(Fields<InAppMyFarmGrandPrizeData>& f) {
  f("enable", &InAppMyFarmGrandPrizeData::Enabled);
}

void InAppExternalConfigsData::Describe(Fields<InAppExternalConfigsData>& f) {
  f("mfGrandPrize", &InAppExternalConfigsData::MyFarmGrandPrize);
}

void InAppsLevelCostData::Describe(Fields<InAppsLevelCostData>& f) {
  f("keepSticky", &InAppsLevelCostData::KeepSticky);
  f("stickedInappId", &InAppsLevelCostData::StickyKey);
}

// Keys and members differ in name here, such as "okButton" for CtaButtonData. The keys belong to
// the data's format, so a member can be renamed freely but a key can't.
void InAppAssetsData::Describe(Fields<InAppAssetsData>& f) {
  f("popupAssetKey", &InAppAssetsData::PopupAssetKey);
  f("badge", &InAppAssetsData::BadgeData);
  f("inputText", &InAppAssetsData::InputTextData);
  f("parameterizedLabel", &InAppAssetsData::ParameterizedLabelData);
  f("label", &InAppAssetsData::LabelData);
  f("link", &InAppAssetsData::LinkData);
  f("okButton", &InAppAssetsData::CtaButtonData);
  f("okButton2", &InAppAssetsData::CtaButtonData2);
  f("okButton3", &InAppAssetsData::CtaButtonData3);
  f("timer", &InAppAssetsData::TimerData);
  f("externalConfigs", &InAppAssetsData::ExternalConfigsData);
  f("levelCost", &InAppAssetsData::LevelCostData);
}

void InAppConfigurationData::Describe(Fields<InAppConfigurationData>& f) {
  f("priority", &InAppConfigurationData::Priority);
  f("clientCooldown", &InAppConfigurationData::ClientCooldown);
  f("showInOffline", &InAppConfigurationData::ShowInOffline);
  f("energyBalance", &InAppConfigurationData::EnergyBalance);
  f("silentInAppWithAutoActionOnOkButton", &InAppConfigurationData::AutoActionOnOkButton);
}

void InAppRawData::Describe(Fields<InAppRawData>& f) {
  f("type", &InAppRawData::InAppType);
  f("configuration", &InAppRawData::InAppConfigurationData);
  f("assets", &InAppRawData::InAppAssetsData);
}

// These keys repeat the member names, unlike those of the authors' data. Renaming a member must
// leave its key alone, or records written under the old key no longer match.
void ActiveInAppInfo::Describe(Fields<ActiveInAppInfo>& f) {
  f("InApp", &ActiveInAppInfo::InApp);
  f("TimeToLiveInSec", &ActiveInAppInfo::TimeToLiveInSec);
  f("TimeToBeCachedInSec", &ActiveInAppInfo::TimeToBeCachedInSec);
  f("TriggerHash", &ActiveInAppInfo::TriggerHash);
  f("RawData", &ActiveInAppInfo::RawData);
  f("Trigger", &ActiveInAppInfo::Trigger);
  f("AppearanceId", &ActiveInAppInfo::AppearanceId);
}

}  // namespace Features::Offers
