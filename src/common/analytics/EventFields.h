/*
 * Supplies the keys under which values are stored in an event, grouped into namespaces by the kind
 * of event or data. Event::With turns a key into a std::string and assigns to the entry with
 * exactly that text, so case, underscores and blanks all count. The namespaces exist for the C++
 * side alone: constants from two groups with equal text reach the same field, and the later value
 * replaces the earlier one. Renaming a constant leaves the sent data alone, while editing its text
 * changes the data.
 */
#pragma once

// The names of fields in analytics events. They are the server's, odd spellings and a blank at an end too.

namespace Common {

namespace CommonEventsFields {
inline constexpr const char* ClientSessionId = "client_session_id";
inline constexpr const char* EsClientVersion = "es_client_version";
// In created events this is a JSON string of milliseconds since the Unix epoch, such as
// "1700000000123", and not a number.
inline constexpr const char* EsCurrentTime = "es_current_time";
// A created event carries null here as long as the facts hold no user id; the key itself is still
// present.
inline constexpr const char* EsZebId = "es_zeb_id";
inline constexpr const char* EsSessionId = "es_session_id";
// Written first in a created event, with the event's name as its value. It is spelled in camel
// case, unlike the other keys of this group.
inline constexpr const char* EventType = "eventType";
// AddPlayerIdentifiersData fills this from a double that its caller passes in, so it is
// independent of es_current_time, which the event factory sets.
inline constexpr const char* Datetime = "datetime";
inline constexpr const char* DeviceId = "device_id";
inline constexpr const char* AppsflyerId = "appsflyer_id";
inline constexpr const char* Type = "type";
// Balances can exceed 32 bits: 5000000000 has to arrive with all its digits, so the value needs a
// 64-bit type on its way here.
inline constexpr const char* CreditBalance = "credit_balance";
// Sent as 0 or 1. BonusEventFields::IsOnline has other text, so setting that one doesn't overwrite
// this field.
inline constexpr const char* IsOnline = "is_online";
inline constexpr const char* EsLevelId = "es_level_id";
// An id handed to the factory is written in upper case; without one, each created event gets an id
// of its own. Comparisons with an id kept elsewhere must allow for the change of case.
inline constexpr const char* EventUid = "event_uid";
}  // namespace CommonEventsFields

namespace BonusEventFields {
inline constexpr const char* IsOnline = "IsOnline";
// AddBonusDataEvent writes its bonusType argument here as plain text, without checking it against
// the BonusType constants further down.
inline constexpr const char* BonusType = "bonus_type";
inline constexpr const char* RewardsCount = "rewards_count";
// PurchaseEventFields::TransactionTicket has the longer text "transaction_ticket". The two
// constants share a name but aren't interchangeable.
inline constexpr const char* TransactionTicket = "tran_ticket";
inline constexpr const char* CreditsCollected = "credits_collected";
inline constexpr const char* UndoCollected = "undo_collected";
inline constexpr const char* WildsCollected = "wilds_collected";
inline constexpr const char* Plus5Collected = "plus_5_collected";
inline constexpr const char* FreeRoundsCollected = "free_rounds_collected";
inline constexpr const char* RemoveFirstCardCollected = "remove_first_cards_collected";
inline constexpr const char* Remove3CardsCollected = "remove_3_cards_collected";
// The 3 stands at the end here, while remove_3_cards_collected has it in the middle. The keys
// can't be built from a common pattern.
inline constexpr const char* Wilds3Collected = "wilds_collected_3";
// This key and code_break_remover_collected below are separate fields, though their words are
// nearly the same. The same holds for the suicide and value changer pairs that follow.
inline constexpr const char* RemoveCodeBreakerCollected = "remove_codebreaker_collected";
inline constexpr const char* CodeBreakerRemoverCollected = "code_break_remover_collected";
inline constexpr const char* RemoveSuicideCollected = "remove_suicide_collected";
inline constexpr const char* SuicideRemoverCollected = "suicide_remover_collected";
inline constexpr const char* RemoveValueChangerCollected = "remove_value_changer_collected";
inline constexpr const char* ValueChangerRemoverCollected = "value_change_remover_collected";
// The capitals are part of the key. UserBankEventFields::VipPoints is written "vip_points", in
// lower case.
inline constexpr const char* VipPointsCollected = "VIP_points_collected";
inline constexpr const char* RemoveCardsAtStartCollected = "remove_cards_at_start_collected";
inline constexpr const char* ClearPlayablesCollected = "clear_playables_collected";
inline constexpr const char* WildDropCollected = "wild_drop_collected";
inline constexpr const char* TurboHarvest = "turbo_harvest";
inline constexpr const char* TurboHarvestCollected = "turbo_harvest_collected";
inline constexpr const char* DoubleCreditsCollected = "double_credits_collected";
inline constexpr const char* FreeWild = "free_wild";
inline constexpr const char* FreePlus5 = "free_plus5";
inline constexpr const char* FreeUndo = "free_undo";
inline constexpr const char* FreeRound = "free_round";
inline constexpr const char* FreeRoundsMode2 = "free_round_mode2";
// The blank before the closing quote belongs to the key. A lookup of "free_round_mode3" without it
// finds another entry or none, so use the constant instead of retyping the text.
inline constexpr const char* FreeRoundsMode3 = "free_round_mode3 ";
// The six keys from here on begin with power_up_, whereas those in PowerUpEventFields begin with
// booster_. Constants of the same name, such as WildDrop and RemoveBombs, therefore lead to
// different fields in the two groups.
inline constexpr const char* RemoveCards = "power_up_remove_cards";
inline constexpr const char* ClearPlayables = "power_up_clear_playables";
inline constexpr const char* WildDrop = "power_up_wild_drop";
inline constexpr const char* RemoveValueChangers = "power_up_remove_value_changers";
inline constexpr const char* RemoveCodeBreakers = "power_up_remove_code_breakers";
inline constexpr const char* RemoveBombs = "power_up_remove_bombs";
inline constexpr const char* Credits = "credits";
inline constexpr const char* CreditsFactor = "credits_factor";
// Has the same text as CommonEventFields::Count, so an event can hold just one of the two values.
inline constexpr const char* Count = "count";
inline constexpr const char* CreditsGained = "credits_gained";
inline constexpr const char* ZavTotalCredits = "zav_total_credits";
inline constexpr const char* Rewards = "rewards";
inline constexpr const char* DailyHarvestExtra = "daily_extra";
inline constexpr const char* IsTurboActive = "is_turbo";
inline constexpr const char* DiceQuestDice = "dice_quest_dice";
inline constexpr const char* DiceQuestEnergy = "dice_quest_energy";
inline constexpr const char* CropMasterExtraPicks = "master_extra_pick";
inline constexpr const char* LevelStartDiscount = "level_start_discount";
inline constexpr const char* LevelStartDuration = "level_start_duration";
inline constexpr const char* MissionPoints = "mission_points";
inline constexpr const char* NarrativeEnergy = "narrative_energy";
// Equal in text to BonusTypeHarvest below. They are two constants, so a change to one doesn't
// carry over to the other.
inline constexpr const char* RewardTypeHarvest = "harvest";
inline constexpr const char* BonusTypeZezozIze = "zezoz_ize";
inline constexpr const char* BonusTypeZav = "zav";
inline constexpr const char* BonusTypeFirstFacebookLogin = "facebook_first_login";
inline constexpr const char* BonusTypeHarvest = "harvest";
inline constexpr const char* BonusTypeRecognition = "popup_recognition_bonus";
inline constexpr const char* BonusTypeCoupon = "coupon";
inline constexpr const char* BonusTypeVideoAds = "video_ads";
inline constexpr const char* BonusTypeMissionClaim = "mission_v3_bonus_collected";
// The Freemium texts begin with my_trail_ and the Premium ones with my_trail_golden_. A filter on
// the prefix my_trail_ therefore catches both sorts; to tell them apart, test for the longer
// prefix first.
inline constexpr const char* BonusTypeFreemiumRegularMilestoneClaim = "my_trail_milestone";
inline constexpr const char* BonusTypeFreemiumTrailCompleted = "my_trail_completed";
inline constexpr const char* BonusTypeFreemiumDoorMilestoneClaim = "my_trail_door";
inline constexpr const char* BonusTypeTutorialMilestoneClaim = "my_trail_tutorial";
inline constexpr const char* BonusTypePremiumRegularMilestoneClaim = "my_trail_golden_milestone";
inline constexpr const char* BonusTypePremiumTrailCompleted = "my_trail_golden_completed";
inline constexpr const char* BonusTypePremiumDoorMilestoneClaim = "my_trail_golden_door";
// The text shares no word with the constant's name, so search sent data for star_chase.
inline constexpr const char* BonusTypeCropMaster = "star_chase";
inline constexpr const char* BonusTypeRewardedInApp = "rewarded_inapp";
}  // namespace BonusEventFields

namespace DeviceEventFields {
inline constexpr const char* DeviceName = "device_name";
inline constexpr const char* DeviceModelName = "device_model_name";
inline constexpr const char* OsName = "os_name";
inline constexpr const char* Platform = "platform";
inline constexpr const char* OsVersion = "os_version";
}  // namespace DeviceEventFields

namespace ImpressionEventFields {
inline constexpr const char* FeatureName = "feature_name";
inline constexpr const char* ImpressionName = "impression_name";
inline constexpr const char* AppearanceId = "appearance_id";
// AddSegmentId writes to this key and replaces 0 with -1. PlayerDataEventFields::SegmentId has the
// same text, but a value set directly under it skips that replacement.
inline constexpr const char* SegmentId = "segment_id";
// Holds a nested JSON map. AddImpressionAdditionalData parses what is there, sets one entry and
// stores the whole map again. Setting this key directly with With discards the entries gathered so
// far.
inline constexpr const char* AdditionalData = "additional_data";
}  // namespace ImpressionEventFields

namespace LoadingFunnelEventFields {
inline constexpr const char* LoadingFunnel = "loading_funnel";
inline constexpr const char* LoadingFinished = "loading_finished";
inline constexpr const char* Duration = "duration";
inline constexpr const char* NodeName = "node_name";
inline constexpr const char* StartTime = "start_time";
inline constexpr const char* ParentNodeName = "parent_node_name";
inline constexpr const char* FunnelID = "funnel_id";
// A number, 1 on the first launch and 0 on others, as AddLoadingFunnelDataEvent computes it.
inline constexpr const char* FirstRun = "first_run";
inline constexpr const char* GapsTimeRoot = "gaps_time_root";
inline constexpr const char* GapsTimeAccumulted = "gaps_time_accumulated";
inline constexpr const char* LoginMode = "login_mode";
inline constexpr const char* TestSegment = "test_segment";
inline constexpr const char* WasGamePaused = "game_was_paused";
// Shares its text with SyncServiceEventFields::Data.
inline constexpr const char* Data = "data";
}  // namespace LoadingFunnelEventFields

namespace PlayerDataEventFields {
inline constexpr const char* SegmentId = "segment_id";
inline constexpr const char* BoardId = "board_id";
// Shares its text with UserBankEventFields::Level, so an event that combines both groups keeps the
// level that was set last.
inline constexpr const char* Level = "level";
inline constexpr const char* ProgressLevel = "progress_level";
}  // namespace PlayerDataEventFields

namespace PowerUpEventFields {
// The constant's name and its text differ here: the matching bank field is
// UserBankEventFields::ClearPlayables, not one called Windmill.
inline constexpr const char* Windmill = "booster_clear_playables";
inline constexpr const char* SliceCards = "booster_remove_cards_at_start";
inline constexpr const char* RemoveCodeBreaker = "booster_remove_codebreaker";
// The text says suicide where the constant says bombs. BonusEventFields::RemoveBombs, in contrast,
// does have bombs in its text.
inline constexpr const char* RemoveBombs = "booster_remove_suicide";
inline constexpr const char* RemoveValueChanger = "booster_remove_value_changer";
inline constexpr const char* WildDrop = "booster_wild_drop";
inline constexpr const char* Cost = "cost";
inline constexpr const char* PowerUpType = "booster_type";
}  // namespace PowerUpEventFields

namespace PurchaseEventFields {
inline constexpr const char* AppearanceId = "appearance_id";
inline constexpr const char* PromotionName = "promotion_name";
inline constexpr const char* PurchaseSourceType = "purchase_source_type";
inline constexpr const char* TransactionTicket = "transaction_ticket";
// The same key as PurchaseSourceType above. Setting both in one event leaves a single field with
// the later value.
inline constexpr const char* IapPurchaseSourceType = "purchase_source_type";
inline constexpr const char* PlatformType = "platform_type";
}  // namespace PurchaseEventFields

namespace SyncServiceEventFields {
inline constexpr const char* SyncDataSource = "sync_data_source";
inline constexpr const char* PushToSyncService = "push_to_sync_service";
inline constexpr const char* SyncServiceDataType = "sync_service_datatype";
inline constexpr const char* ClientMetadata = "client_metadata";
inline constexpr const char* CloudMetadata = "cloud_metadata";
inline constexpr const char* ErrorMessage = "error_msg";
inline constexpr const char* Status = "status";
inline constexpr const char* Data = "data";
}  // namespace SyncServiceEventFields

namespace TimeServiceEventFields {
inline constexpr const char* ZebRequestId = "zeb_request_id";
inline constexpr const char* ServerUtcString = "server_utc_string";
inline constexpr const char* ServerTimestamp = "server_timestamp";
inline constexpr const char* ClientTimestamp = "client_timestamp";
// TimeServiceEventNames has an event with this very text, so a plain text search finds both the
// event and this field.
inline constexpr const char* ReceivedServerTimeOffset = "received_server_time_offset";
inline constexpr const char* AppliedServerTimeOffset = "applied_server_time_offset";
inline constexpr const char* HumanOffset = "human_offset";
inline constexpr const char* LastBootTime = "last_boot_time";
inline constexpr const char* CurrentBootTime = "current_boot_time";
inline constexpr const char* LastServerTimeOffset = "last_server_time_offset";
}  // namespace TimeServiceEventFields

namespace TutorialEventFields {
inline constexpr const char* EventId = "event_id";
}  // namespace TutorialEventFields

namespace UserBankEventFields {
inline constexpr const char* VipPoints = "vip_points";
inline constexpr const char* Level = "level";
inline constexpr const char* Undo = "bank_undos";
inline constexpr const char* Wilds = "bank_wilds";
inline constexpr const char* Plus5 = "bank_plus_5";
inline constexpr const char* FreeRounds = "bank_free_rounds";
// This key and the five below are the booster_ keys of PowerUpEventFields with bank_ in front:
// booster_wild_drop becomes bank_booster_wild_drop. A new booster needs its text in both groups to
// keep that pairing.
inline constexpr const char* WildDrop = "bank_booster_wild_drop";
inline constexpr const char* ClearPlayables = "bank_booster_clear_playables";
inline constexpr const char* RemoveCardsAtStart = "bank_booster_remove_cards_at_start";
inline constexpr const char* RemoveCodeBreaker = "bank_booster_remove_codebreaker";
inline constexpr const char* RemoveSuicide = "bank_booster_remove_suicide";
inline constexpr const char* RemoveValueChanger = "bank_booster_remove_value_changer";
}  // namespace UserBankEventFields

namespace CommonEventFields {
inline constexpr const char* ErrorCode = "error_code";
inline constexpr const char* Context = "context";
inline constexpr const char* Message = "message";
inline constexpr const char* Cta = "cta";
inline constexpr const char* Close = "close";
inline constexpr const char* Card = "card";
inline constexpr const char* Rank = "rank";
inline constexpr const char* LevelType = "level_type";
// The same key as ImpressionEventFields::AdditionalData. Plain text stored here would break a
// later AddImpressionAdditionalData, which parses the field as a map.
inline constexpr const char* AdditionalData = "additional_data";
inline constexpr const char* Count = "count";
inline constexpr const char* SourceUuid = "source_uuid";
inline constexpr const char* StartTimestamp = "start_ts";
inline constexpr const char* EndTimestamp = "end_ts";
inline constexpr const char* Feature = "feature";
// Camel case like eventType, while its neighbour error_code uses an underscore.
inline constexpr const char* ErrorType = "errorType";
}  // namespace CommonEventFields

}  // namespace Common
