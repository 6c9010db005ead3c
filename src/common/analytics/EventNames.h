/*
 * Holds the texts that identify events, plus some values and messages that go into them. An
 * event's name ends up in its eventType field, so editing a text here changes what the receiver
 * sees, while renaming a constant doesn't. Some texts occur in two namespaces as independent
 * constants, which have to be changed together.
 */
#pragma once

// The names of analytics events, and texts in them, as the server knows them.

namespace Common {

namespace EventFactoryExtensions {
// The same text as CommonEventNames::Impression, so events created with either are
// indistinguishable by name.
inline constexpr const char* Impression = "impression";
inline constexpr const char* ImpressionClick = "impression_click";
inline constexpr const char* ImpressionTutorial = "impression_tutorial";
}  // namespace EventFactoryExtensions

namespace ImpressionEventNames {
// A feature name and an impression name go together as a pair, as in CreateImpression("shop",
// "open"). The surprise card has one feature name for two impressions.
inline constexpr const char* MouseTutorialImpressionFeatureName = "mouse";
inline constexpr const char* MouseTutorialImpressionName = "tutorial_mouse_impression";
inline constexpr const char* SurpriseFeatureName = "surprise_card";
inline constexpr const char* SurpriseTutorialShownImpressionName = "sc_tutorial_shown";
inline constexpr const char* SurpriseTutorialCompletedImpressionName = "sc_tutorial_completed";
}  // namespace ImpressionEventNames

namespace PlayerDataEventNames {
inline constexpr const char* PlayerDataWasFixed = "player_data_was_fixed";
}  // namespace PlayerDataEventNames

namespace PowerUpEventNames {
inline constexpr const char* BoosterPurchased = "booster_purchased";
inline constexpr const char* BoosterTutorialShown = "booster_tutorial_shown";
}  // namespace PowerUpEventNames

namespace SyncServiceEventNames {
inline constexpr const char* Fallback = "sync_service_fallback";
inline constexpr const char* PushStart = "sync_service_push_start";
inline constexpr const char* PushFinish = "sync_service_push_finish";
inline constexpr const char* Fail = "sync_service_fail";
inline constexpr const char* AppliedCloudPlayerData = "sync_service_use_cloud";
// Differs from sync_service_use_cloud above by the missing word service; they are separate names.
inline constexpr const char* SyncUseCloud = "sync_use_cloud";
inline constexpr const char* SyncUseLocal = "sync_use_local";
// A pattern and not a name: the numbers fix the order of the arguments. With "sync_use_cloud", 7
// and 9 it gives "sync_use_cloud - local_id:7 - cloud_id:9".
inline constexpr const char* SyncLogNameFormat = "{0} - local_id:{1} - cloud_id:{2}";
}  // namespace SyncServiceEventNames

namespace TimeServiceEventNames {
// Also the text of a field in TimeServiceEventFields.
inline constexpr const char* ReceivedServerTimeOffset = "received_server_time_offset";
inline constexpr const char* ValidateBootTimeFailed = "validate_boot_time_failed";
inline constexpr const char* ValidateBootTimeSuccess = "validate_boot_time_success";
}  // namespace TimeServiceEventNames

namespace CommonEventNames {
inline constexpr const char* ErrorReport = "error_report";
inline constexpr const char* Bonus = "bonus";
inline constexpr const char* UserBank = "user_bank";
inline constexpr const char* Impression = "impression";
inline constexpr const char* ErrorMessage = "error_message";
}  // namespace CommonEventNames

namespace SyncServiceErrorMessage {
// These three are readable messages, not identifiers.
inline constexpr const char* StartSessionFailed = "Start session request failed";
inline constexpr const char* PushDataFailed = "Push Data request failed";
inline constexpr const char* GetDataFailed = "Get Data failed";
}  // namespace SyncServiceErrorMessage

}  // namespace Common
