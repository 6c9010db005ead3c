/*
 * Maps the device-side record and its list of viewed coupons to JSON. One long Describe names
 * identity, settings, consent, analytics, support and account state at a single level, with
 * purchase data and viewed coupons as nested records. Strings, lists, Refs and the optional age
 * are registered with Write::NotNull; numbers, flags and the ban reason are not. A member left out
 * of this list has no key and so takes no part in the mapping.
 */
#include "common/player/records/UnsyncedData.h"

namespace Common {

void ViewedStoreCouponsData::Describe(Fields<ViewedStoreCouponsData>& f) {
  // The key drops "Viewed" and "Ids", though the list holds just the ids of coupons.
  f("StoreCoupons", &ViewedStoreCouponsData::ViewedCouponsIds, Write::NotNull);
}
void UnsyncedData::Describe(Fields<UnsyncedData>& f) {
  // Three user ids are kept under separate keys: this one, "PlayerDataUserId" and
  // "PreviousUserId". Setting one leaves the others alone.
  f("UserID", &UnsyncedData::UserID, Write::NotNull);
  f("SessionID", &UnsyncedData::SessionID, Write::NotNull);
  f("ClientSessionID", &UnsyncedData::ClientSessionID, Write::NotNull);
  f("CredentialType", &UnsyncedData::CredentialType, Write::NotNull);
  f("CredentialValue", &UnsyncedData::CredentialValue, Write::NotNull);
  f("ActiveCredentialTypes", &UnsyncedData::ActiveCredentialTypes, Write::NotNull);
  f("IsMusicEnabled", &UnsyncedData::IsMusicEnabled);
  f("IsSoundEnabled", &UnsyncedData::IsSoundEnabled);
  f("IsVoiceEnabled", &UnsyncedData::IsVoiceEnabled);
  f("IsNotificationEnabled", &UnsyncedData::IsNotificationEnabled);
  f("AppVersion", &UnsyncedData::AppVersion, Write::NotNull);
  f("UUID", &UnsyncedData::UUID, Write::NotNull);
  f("DeviceName", &UnsyncedData::DeviceName, Write::NotNull);
  f("ModelName", &UnsyncedData::ModelName, Write::NotNull);
  f("IsSyncEnabled", &UnsyncedData::IsSyncEnabled);
  f("FacebookInfoSent", &UnsyncedData::FacebookInfoSent);
  f("IsNewUser", &UnsyncedData::IsNewUser);
  f("IsUserTooYoung", &UnsyncedData::IsUserTooYoung);
  // An optional number, which is why it takes Write::NotNull while the other numbers here don't.
  f("InputtedUserAge", &UnsyncedData::InputtedUserAge, Write::NotNull);
  f("PlayerDataCredentialType", &UnsyncedData::PlayerDataCredentialType, Write::NotNull);
  f("FacebookCheckAppRequest", &UnsyncedData::FacebookCheckAppRequest);
  f("FacebookFirstName", &UnsyncedData::FacebookFirstName, Write::NotNull);
  f("FacebookId", &UnsyncedData::FacebookId, Write::NotNull);
  f("TriggerMetaDataSync", &UnsyncedData::TriggerMetaDataSync);
  f("TriggerSendLogData", &UnsyncedData::TriggerSendLogData);
  f("TriggerSendLogDataToZeb", &UnsyncedData::TriggerSendLogDataToZeb);
  // Negative sense, as in the line below: true switches off, false leaves on.
  f("AnalyticsFirebaseDisabled", &UnsyncedData::AnalyticsFirebaseDisabled);
  f("AnalyticsQuillfenDisabled", &UnsyncedData::AnalyticsQuillfenDisabled);
  f("LastBootTime", &UnsyncedData::LastBootTime);
  f("LastServerTimeOffset", &UnsyncedData::LastServerTimeOffset);
  f("LocalPurchaseData", &UnsyncedData::LocalPurchaseData, Write::NotNull);
  f("LastMessagePopupId", &UnsyncedData::LastMessagePopupId);
  f("NotifyPopupCount", &UnsyncedData::NotifyPopupCount);
  f("LastNotifyPopupTime", &UnsyncedData::LastNotifyPopupTime);
  f("UsedOfflineRestoreLinkIds", &UnsyncedData::UsedOfflineRestoreLinkIds, Write::NotNull);
  f("GDPREnabled", &UnsyncedData::GDPREnabled);
  f("PrivacyPolicyLink", &UnsyncedData::PrivacyPolicyLink, Write::NotNull);
  f("TermsOfServiceLink", &UnsyncedData::TermsOfServiceLink, Write::NotNull);
  // The key has two capital letters O between 4 and 7, not zeros; typed with digits it would be
  // another key.
  f("Campaign4OO7Checked", &UnsyncedData::Campaign4OO7Checked);
  f("Campaign2ndDayRetentionChecked", &UnsyncedData::Campaign2ndDayRetentionChecked);
  f("SimulatedDateDiff", &UnsyncedData::SimulatedDateDiff);
  f("SendLogsAfterComplain", &UnsyncedData::SendLogsAfterComplain);
  f("LogsAfterComplainTimestamp", &UnsyncedData::LogsAfterComplainTimestamp);
  f("IsFirstFacebookConnection", &UnsyncedData::IsFirstFacebookConnection);
  f("LaunchCounter", &UnsyncedData::LaunchCounter);
  f("LastIncidentId", &UnsyncedData::LastIncidentId, Write::NotNull);
  // The key has "Hint" in the singular, the member "Hints".
  f("DynamicHintCounter", &UnsyncedData::DynamicHintsCounter);
  // The key omits the "IsUsed" of the member.
  f("FacebookLimitedLogin", &UnsyncedData::IsUsedFacebookLimitedLogin);
  f("PlayerDataUserId", &UnsyncedData::PlayerDataUserId, Write::NotNull);
  f("RequestMissionsPopupTime", &UnsyncedData::RequestMissionsPopupTime);
  f("IsUserBanned", &UnsyncedData::IsUserBanned);
  f("SupportToken", &UnsyncedData::SupportToken, Write::NotNull);
  // Stored beside "IsUserBanned" and not in place of it, since the reason has no value for "not
  // banned".
  f("UserBanReason", &UnsyncedData::UserBanReason);
  f("IsUserDeleted", &UnsyncedData::IsUserDeleted);
  f("IsLoginBlocked", &UnsyncedData::IsLoginBlocked);
  f("IsLoginFailed", &UnsyncedData::IsLoginFailed);
  // The outer key names the nested record; the ids then lie one level down under "StoreCoupons".
  f("ViewedStoreCouponsData", &UnsyncedData::ViewedStoreCouponsData, Write::NotNull);
  f("LastProgressionHash", &UnsyncedData::LastProgressionHash, Write::NotNull);
  f("IsForceLinkNeeded", &UnsyncedData::IsForceLinkNeeded);
  f("IsBlackoutModeActive", &UnsyncedData::IsBlackoutModeActive);
  // Ends in "Id" where the member ends in "ID", and where "UserID" above keeps both capitals.
  f("PreviousUserId", &UnsyncedData::PreviousUserID, Write::NotNull);
}

}  // namespace Common
