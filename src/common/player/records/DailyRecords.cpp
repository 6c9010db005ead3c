/*
 * Ties the player's records of daily streaks, harvests, win streaks, discounts, helping hands and
 * popups to their JSON keys. Each Describe stands alone, and none of them converts or checks a
 * value. The spelling of the keys isn't uniform: some records begin them with a small letter,
 * others with a capital, so take a key from the record itself and not from its neighbours.
 */
#include "common/player/records/DailyRecords.h"

namespace Common {

void ZezozIzeData::Describe(Fields<ZezozIzeData>& f) {
  // DailyData has a field of the same name, but its key begins with a capital; the two can't be
  // swapped.
  f("lastDailyStreakTime", &ZezozIzeData::LastDailyStreakTime);
  // Kept apart from the time above, so the streak's time and the time of collecting can differ.
  f("lastDailyStreakCollectedTime", &ZezozIzeData::LastDailyStreakCollectedTime);
  f("dailyStreak", &ZezozIzeData::DailyStreak);
  f("daysMissed", &ZezozIzeData::DaysMissed);
  f("tolerance", &ZezozIzeData::Tolerance);
  f("configSegmentId", &ZezozIzeData::ConfigSegmentId);
  f("collectedRewards", &ZezozIzeData::CollectedRewards);
  f("rewards", &ZezozIzeData::Rewards);
}
void DailyData::Describe(Fields<DailyData>& f) {
  f("LastDailyStreakTime", &DailyData::LastDailyStreakTime);
  f("DailyStreakDay", &DailyData::DailyStreakDay);
  f("DaysSinceLastSession", &DailyData::DaysSinceLastSession);
  f("DailyBonus", &DailyData::DailyBonus);
}
void HarvestData::Describe(Fields<HarvestData>& f) {
  f("LastHarvestTime", &HarvestData::LastHarvestTime);
  f("HarvestMultiplier", &HarvestData::HarvestMultiplier);
  f("HarvestMultiplierRounds", &HarvestData::HarvestMultiplierRounds);
  // The second word of "Starttime" has a small t, unlike in the EndTime key below. Correcting only
  // the key would lose the start time in records already stored.
  f("DoubleHarvestTimeStarttime", &HarvestData::DoubleHarvestTimeStarttime);
  f("DoubleHarvestEndTime", &HarvestData::DoubleHarvestEndTime);
  f("WaitingForHarvestClockOnNewMap", &HarvestData::WaitingForHarvestClockOnNewMap);
}
void WinStreakPlayerData::Describe(Fields<WinStreakPlayerData>& f) {
  f("active", &WinStreakPlayerData::Active);
  // The two texts of this record, this one and the config hash, are marked Write::NotNull; its
  // other fields are not.
  f("appearanceId", &WinStreakPlayerData::AppearanceId, Write::NotNull);
  f("currentProgress", &WinStreakPlayerData::CurrentProgress);
  f("activeState", &WinStreakPlayerData::ActiveState);
  f("activeConfigHash", &WinStreakPlayerData::ActiveConfigHash, Write::NotNull);
  f("isPermanent", &WinStreakPlayerData::IsPermanent);
  // The key lacks the "Win" that the field has, so renaming the field must not carry over to the
  // key.
  f("streakGameCount", &WinStreakPlayerData::WinStreakGameCount);
}
void LevelCostDiscountData::Describe(Fields<LevelCostDiscountData>& f) {
  // The record keeps an end time and, further down, a time left; they are separate values, and
  // nothing here derives one from the other.
  f("endTimestamp", &LevelCostDiscountData::EndTimestamp);
  f("discountTimerWasStarted", &LevelCostDiscountData::DiscountTimerWasStarted);
  f("discountTimerIsFrozen", &LevelCostDiscountData::DiscountTimerIsFrozen);
  f("discountCoef", &LevelCostDiscountData::DiscountCoef);
  f("anticheatLevelCountLeft", &LevelCostDiscountData::AnticheatLevelCountLeft);
  f("depositTimeLeft", &LevelCostDiscountData::DepositTimeLeft);
}
void HelpingHandAfterPurchaseData::Describe(Fields<HelpingHandAfterPurchaseData>& f) {
  // This key begins with a small letter, while those of HelpingHandData below begin with a
  // capital.
  f("levelMultipliers", &HelpingHandAfterPurchaseData::LevelMultipliers, Write::NotNull);
}
void HelpingHandData::Describe(Fields<HelpingHandData>& f) {
  f("LevelsWonSinceLastPurchase", &HelpingHandData::LevelsWonSinceLastPurchase);
  f("LevelsWonSinceLastSupportHelpingHand", &HelpingHandData::LevelsWonSinceLastSupportHelpingHand);
  f("SupportNumberOfHelpingHands", &HelpingHandData::SupportNumberOfHelpingHands);
  // This counter and the next both concern first tries but are stored separately; reading one
  // doesn't fill the other.
  f("ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay",
    &HelpingHandData::ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay);
  f("ProgressLevelsNotWonOnFirstTryCounter", &HelpingHandData::ProgressLevelsNotWonOnFirstTryCounter);
  f("ProgressLevelsDrawWinningGames", &HelpingHandData::ProgressLevelsDrawWinningGames);
}
void FirstTimeOfferData::Describe(Fields<FirstTimeOfferData>& f) {
  // The state counter and both times are stored as they are, so whoever changes the state has to
  // keep the times in step.
  f("FirstTimeOfferStateCounter", &FirstTimeOfferData::FirstTimeOfferStateCounter);
  f("FirstTimeOfferActiveTime", &FirstTimeOfferData::FirstTimeOfferActiveTime);
  f("FirstTimeOfferWaitTime", &FirstTimeOfferData::FirstTimeOfferWaitTime);
}
void RecognitionPopupPlayerData::Describe(Fields<RecognitionPopupPlayerData>& f) {
  // The trigger flag and the level number are independent here: setting one leaves the other as it
  // was.
  f("WasRecognitionPopupLevelTriggered", &RecognitionPopupPlayerData::WasRecognitionPopupLevelTriggered);
  f("LastNumberOfLevelPopupWasShown", &RecognitionPopupPlayerData::LastNumberOfLevelPopupWasShown);
}

}  // namespace Common
