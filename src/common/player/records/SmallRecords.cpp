/*
 * Lists the JSON keys of four small, unrelated records: package expiry data, client configuration,
 * the main player figures and the Zav counters. The records neither nest nor inherit from one
 * another, so each table can be changed alone. Key styles differ between them, from snake case in
 * the configuration to exact member names in the player figures.
 */
#include "common/player/records/SmallRecords.h"

namespace Common {

void PackageServiceState::Describe(Fields<PackageServiceState>& f) {
  // The stored key says only meta, so a search for the member name in saved data finds nothing.
  f("meta", &PackageServiceState::PackagesExpiration, Write::NotNull);
}
void Config::Describe(Fields<Config>& f) {
  f("downloaded", &Config::Downloaded);
  // The units are part of the keys: kilobytes for one file, megabytes for the total size, minutes
  // for flushing and seconds for a session. No conversion happens here, so code that compares the
  // two sizes has to bring them to one unit first.
  f("event_stream_log_file_max_size_kb", &Config::EventStreamLogFileMaxSizeKb);
  f("event_stream_flush_period_minutes", &Config::EventStreamFlushPeriodMinutes);
  f("event_stream_max_allowed_total_size_mb", &Config::EventStreamMaxAllowedTotalSizeMb);
  f("client_session_duration_sec", &Config::ClientSessionDurationSec);
  f("zeb_endpoint", &Config::ZebEndpoint, Write::NotNull);
  f("sync_service_endpoint", &Config::SyncServiceEndpoint, Write::NotNull);
}
// No field here names a write mode, so the default one applies throughout, also to the two
// identifier fields at the end.
void MainData::Describe(Fields<MainData>& f) {
  f("AppVersion", &MainData::AppVersion);
  f("VerificationCode", &MainData::VerificationCode);
  f("TestGroupValue", &MainData::TestGroupValue);
  f("FirstStartTimestamp", &MainData::FirstStartTimestamp);
  f("Timestamp", &MainData::Timestamp);
  // This key, like Version, Timestamp and GDPRVersionAccepted, also occurs in the text of
  // PlayerData. The two tables are separate, so a renamed key has to be considered in both.
  f("CreditsMultiplierFactor", &MainData::CreditsMultiplierFactor);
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
void ZavData::Describe(Fields<ZavData>& f) {
  // The prefix is repeated in each key although the record is already about Zav, and it has to
  // stay for stored data to be found.
  f("ZavLockTimestamp", &ZavData::ZavLockTimestamp);
  f("ZavCoinsSinceLastLock", &ZavData::ZavCoinsSinceLastLock);
  f("ZavTotalCoinsCollected", &ZavData::ZavTotalCoinsCollected);
  f("ZavCollectedCounter", &ZavData::ZavCollectedCounter);
}

}  // namespace Common
