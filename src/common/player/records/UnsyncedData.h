/*
 * Keeps the local state of a client: who is signed in, settings, counters, times and account
 * status. It is plain data with a default for each value, so a fresh record is usable at once
 * apart from its Refs and the optional age, which need a test first.
 */
#pragma once
#include "common/player/records/PurchaseRecords.h"

namespace Common {

// AgeGate is 0, Ban 1 and SelfExclusion 2; there is no entry for "no reason".
enum class UserBanReason { AgeGate, Ban, SelfExclusion };

/// The store coupons that the player has seen.
struct ViewedStoreCouponsData : JsonData {
  // A vector neither sorts nor removes duplicates, so code that adds an id must check for it first
  // if it should appear once.
  std::vector<std::int64_t> ViewedCouponsIds;
  static void Describe(Fields<ViewedStoreCouponsData>& f);
};
/// What belongs to this device and is never sent.
struct UnsyncedData : JsonData {
  std::string UserID, SessionID, ClientSessionID, CredentialType, CredentialValue;
  std::vector<std::string> ActiveCredentialTypes;
  // A fresh record has music, sound, voice and notifications off until something sets them.
  bool IsMusicEnabled = false, IsSoundEnabled = false, IsVoiceEnabled = false, IsNotificationEnabled = false;
  std::string AppVersion, UUID, DeviceName, ModelName;
  bool IsSyncEnabled = false, FacebookInfoSent = false, IsNewUser = false, IsUserTooYoung = false;
  // Empty means that no age was entered, which a plain 0 could not tell apart from an age of 0.
  std::optional<std::int32_t> InputtedUserAge;
  std::string PlayerDataCredentialType;
  std::int64_t FacebookCheckAppRequest = 0;
  std::string FacebookFirstName, FacebookId;
  bool TriggerMetaDataSync = false, TriggerSendLogData = false, TriggerSendLogDataToZeb = false,
       AnalyticsFirebaseDisabled = false, AnalyticsQuillfenDisabled = false;
  double LastBootTime = 0, LastServerTimeOffset = 0;
  Ref<LocalPurchaseData> LocalPurchaseData;
  std::int64_t LastMessagePopupId = 0, NotifyPopupCount = 0;
  double LastNotifyPopupTime = 0;
  std::vector<std::int64_t> UsedOfflineRestoreLinkIds;
  bool GDPREnabled = false;
  std::string PrivacyPolicyLink, TermsOfServiceLink;
  bool Campaign4OO7Checked = false, Campaign2ndDayRetentionChecked = false;
  double SimulatedDateDiff = 0;
  bool SendLogsAfterComplain = false;
  double LogsAfterComplainTimestamp = 0;
  bool IsFirstFacebookConnection = false;
  std::int32_t LaunchCounter = 0;
  std::string LastIncidentId;
  std::int32_t DynamicHintsCounter = 0;
  bool IsUsedFacebookLimitedLogin = false;
  std::string PlayerDataUserId;
  double RequestMissionsPopupTime = 0;
  bool IsUserBanned = false;
  std::string SupportToken;
  // Starts as AgeGate, the value 0, even for a player who isn't banned, so read IsUserBanned
  // before trusting the reason.
  UserBanReason UserBanReason{};
  bool IsUserDeleted = false, IsLoginBlocked = false, IsLoginFailed = false;
  Ref<ViewedStoreCouponsData> ViewedStoreCouponsData;
  std::string LastProgressionHash;
  bool IsForceLinkNeeded = false, IsBlackoutModeActive = false;
  std::string PreviousUserID;
  static void Describe(Fields<UnsyncedData>& f);
};

}  // namespace Common
