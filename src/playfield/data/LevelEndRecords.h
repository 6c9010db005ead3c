#pragma once
#include <cstdint>
#include <string>

#include "common/rewards/RewardRecords.h"

// What a level leaves behind for its last window and for the analytics.

namespace Features::Playfield::Data {

struct FinishLevelStats {
  int CollectedCredits = 0;
  int LevelCleared = 0;
  int ChallengeCompleted = 0;
  int DoubleCreditsReward = 0;
  int CollectedGems = 0;
  int CollectedGemsBonus = 0;
  int CollectedGemsPromotion = 0;
  int GemsPromotionPercentage = 0;
  int CollectedDecoCurrency = 0;
  int CreditsSum() const { return CollectedCredits + LevelCleared + ChallengeCompleted; }
  int GemsSum() const { return CollectedGems + CollectedGemsBonus; }
};

namespace SamsTreat {
/// What became of one of the dog's rewards.
struct ResultBoneReward {
  Common::RewardType Type;
  int RewardsCount, BonesCount;
  bool CollectedInPreviousSession, CollectedInCurrentSession;
};
}  // namespace SamsTreat

/// Statistics of the level in play. There is one record, which is reset before each level.
struct LevelEndedData {
  std::int64_t BoardStartTs = 0;  ///< Unix time in microseconds
  bool IsTutorialLevel = false;
  int GameCostMode = 0, LevelStartCost = 0, SimulatorDecksUsed = 0;
  std::string LevelEndType = "lost";  ///< or "won", "quit", "lostquit", "bomb"
  std::int64_t BalanceStart = 0, ActualLevelCost = 0, Duration = 0;
  int CountStars = 0, StarPoints = 0, StarsAchieved = 0;
  int BoneRewardsCount = 0, LevelClearedReward = 0, ChallengeCompletedReward = 0, TotalReward = 0;
  int PlayfieldCardsCount = 0, StackCardsCount = 0, WildsInStackCount = 0, WindmillInStackCount = 0;
  int UndoUsedCount = 0, UndoCreditsSpent = 0, UndoFreeSpent = 0;
  int UndoWildUsed = 0, UndoFreeWild = 0, UndoWildSpent = 0, WildToInventoryCount = 0;
  int Plus5UsedCount = 0, Plus5CreditsSpent = 0, Plus5FreeSpent = 0;
  int WildUsedCount = 0, WildCreditsSpent = 0, WildFreeSpent = 0;
  int StreaksCount = 0, StreaksCreditsSum = 0, StreaksPlus1Count = 0, StreaksWildsCount = 0;
  int MouseWinCheese = 0, FrogJumpCount = 0;
  bool TournamentLevel = false;
  int TournamentAccumulatedPoints = 0, TournamentLuckyCardsCollected = 0, TournamentTotalPoints = 0;
  double TournamentTimeToEnd = 0;
  // OOM: out of moves.
  int PlayfieldCardsFirstOOM = 0, WildsUsedAfterOOM = 0, FreeWildsUsedAfterOOM = 0;
  int UndoWildsUsedAfterOOM = 0, UndoFreeWildsUsedAfterOOM = 0;
  int RewardUnplayedCards = 0, RewardPlayedCards = 0, RewardMultiplicator = 0;
  int DiceCollected = 0, EnergyCollected = 0, EnergyCardsCollected = 0;
  int SurpriseWildCollected = 0, SurpriseAddCardsCollected = 0, SurpriseBombEncountered = 0;
  int SurpriseValueChangerEncountered = 0, SurpriseColorCardEncountered = 0;
  int PercentageOfPlayableCardsInStack = 0, HighestUnplayableCardsInRow = 0;
  int GemsBalanceStart = 0, GemsBalanceFinish = 0, GemsLevelWon = 0;
  int GemsCollectedFromLoot = 0, CreditsCollectedFromLoot = 0, LootCardsCollected = 0;
  double GemsMultiplier = 0;
  bool HasDecoCurrency = false;  ///< the level could bring some
  int DecoCurrencyStartAmount = 0, DecoCurrencyEndAmount = 0, DecoCurrencyAmount = 0;
  int UsedCarrotCards = 0, ReceivedCarrotCards = 0, CarrotsInStreakMeter = 0;

  /// Whether it is a tutorial level stays as it is.
  void Reset() {
    bool isTutorialLevel = IsTutorialLevel;
    *this = {};
    IsTutorialLevel = isTutorialLevel;
  }
};

}  // namespace Features::Playfield::Data
