/*
 * Holds the player's day-to-day state, such as streaks, harvests and offers, as separate records
 * that do not point to one another. They derive from JsonData and declare a static Describe that
 * ties members to JSON keys. Their scalar members have default initialisers, so a new record is in
 * a defined state before anything is read into it. The only logic sits in HarvestData, where the
 * multiplier counts only together with its number of rounds.
 */
#pragma once
#include "common/player/records/ShopProduct.h"
#include "common/rewards/RewardRecords.h"

namespace Common {

/// Which win streak runs: the one of a campaign or the permanent one.
enum class WinStreakType { None = -1, CRM, Permanent, TransitionToPermanent, TransitionToCrm };

/// The daily streak.
struct ZezozIzeData : JsonData {
  double LastDailyStreakTime = 0, LastDailyStreakCollectedTime = 0;
  std::int32_t DailyStreak = 0, DaysMissed = 0, Tolerance = 0;
  std::int64_t ConfigSegmentId = 0;
  std::map<std::string, RewardsData> CollectedRewards;
  std::vector<RewardsData> Rewards;
  static void Describe(Fields<ZezozIzeData>& f);
};
struct DailyData : JsonData {
  double LastDailyStreakTime = 0;
  std::int64_t DailyStreakDay = 0, DaysSinceLastSession = 0;
  bool DailyBonus = false;
  static void Describe(Fields<DailyData>& f);
};
struct HarvestData : JsonData {
  double LastHarvestTime = 0, HarvestMultiplier = 0;
  std::int64_t HarvestMultiplierRounds = 0;
  double DoubleHarvestTimeStarttime = 0, DoubleHarvestEndTime = 0;
  bool WaitingForHarvestClockOnNewMap = false;
  // Needs both a round left and a factor other than 1: 3 rounds at 2 give true, while 0 rounds at
  // 2 or 3 rounds at 1 give false.
  bool HasHarvestMultiplierFactor() const { return HarvestMultiplierRounds >= 1 && HarvestMultiplier != 1; }
  // Falls back to the neutral 1 below one round, whatever HarvestMultiplier still holds. A caller
  // that reads the field directly would get 0 from a new record and wipe out its product.
  double GetHarvestMultiplier() const { return HarvestMultiplierRounds < 1 ? 1 : HarvestMultiplier; }
  static void Describe(Fields<HarvestData>& f);
};
struct WinStreakPlayerData : JsonData {
  bool Active = false;
  std::string AppearanceId;
  std::int32_t CurrentProgress = 0;
  // None has to be named here because it is -1; an empty initialiser would give 0, which is CRM.
  WinStreakType ActiveState = WinStreakType::None;
  std::string ActiveConfigHash;
  bool IsPermanent = false;
  std::int32_t WinStreakGameCount = 0;
  static void Describe(Fields<WinStreakPlayerData>& f);
};
struct LevelCostDiscountData : JsonData {
  double EndTimestamp = 0;
  bool DiscountTimerWasStarted = false, DiscountTimerIsFrozen = false;
  double DiscountCoef = 0;
  std::int64_t AnticheatLevelCountLeft = 0;
  double DepositTimeLeft = 0;
  static void Describe(Fields<LevelCostDiscountData>& f);
};
struct HelpingHandAfterPurchaseData : JsonData {
  std::vector<LevelMultiplierData> LevelMultipliers;
  static void Describe(Fields<HelpingHandAfterPurchaseData>& f);
};
struct HelpingHandData : JsonData {
  std::int64_t LevelsWonSinceLastPurchase = 0, LevelsWonSinceLastSupportHelpingHand = 0,
               SupportNumberOfHelpingHands = 0, ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay = 0,
               ProgressLevelsNotWonOnFirstTryCounter = 0, ProgressLevelsDrawWinningGames = 0;
  static void Describe(Fields<HelpingHandData>& f);
};
struct FirstTimeOfferData : JsonData {
  std::int64_t FirstTimeOfferStateCounter = 0;
  double FirstTimeOfferActiveTime = 0, FirstTimeOfferWaitTime = 0;
  static void Describe(Fields<FirstTimeOfferData>& f);
};
struct RecognitionPopupPlayerData : JsonData {
  bool WasRecognitionPopupLevelTriggered = false;
  std::int32_t LastNumberOfLevelPopupWasShown = 0;
  static void Describe(Fields<RecognitionPopupPlayerData>& f);
};

}  // namespace Common
