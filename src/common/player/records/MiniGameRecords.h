/*
 * Holds the state of several small games: chests, crop crates, star chase, dice quest and the
 * narrative event. The chest records nest from player to game to chest, and a crop record owns its
 * list of rewards; the others are flat. The records are plain data apart from NarrativeData, which
 * can clear its own progress.
 */
#pragma once
#include "common/rewards/RewardRecords.h"

namespace Common {

// WoodClosed comes first and is 0, so a crop record that was not filled in has a closed wooden
// crate.
enum class StarChaseType { WoodClosed, Wood, Silver, Gold, Diamond };

struct ChestData : JsonData {
  double Probability = 0;
  Ref<RewardsDto> Rewards;
  std::int64_t Id = 0;
  static void Describe(Fields<ChestData>& f);
};
struct ChestMiniGameData : JsonData {
  std::vector<ChestData> Chests;
  std::string Guid;
  bool IsCompleted = false;
  static void Describe(Fields<ChestMiniGameData>& f);
};
struct ChestMiniGamesPlayerData : JsonData {
  std::vector<ChestMiniGameData> MiniGames;
  static void Describe(Fields<ChestMiniGamesPlayerData>& f);
};
struct CropMasterReward : JsonData {
  RewardType Type{};
  std::int32_t Count = 0, SortIndex = 0;
  // Starts at -1 because 0 is a usable index; -1 keeps an entry without a pick apart from the
  // first one.
  std::int32_t PickIndex = -1;
  static void Describe(Fields<CropMasterReward>& f);
};
struct CropMasterData : JsonData {
  std::int64_t MapIndex = 0, CropIndex = 0, TotalPicks = 0;
  StarChaseType CrateType{};
  std::vector<CropMasterReward> Rewards;
  bool IsInProgress = false, PlayerWatchedVideoAd = false;
  static void Describe(Fields<CropMasterData>& f);
};
struct StarChasePlayerData : JsonData {
  std::int64_t ExtraPicks = 0;
  static void Describe(Fields<StarChasePlayerData>& f);
};
struct DiceQuestPlayerData : JsonData {
  std::int32_t Energy = 0;
  bool IsLastShowUsed = false;
  std::int64_t LevelCost = 0, DiceQuestCount = 0;
  bool IsActivatedForUser = false, LevelCostUpdatedForNewEvent = false, NewEventInfoPopupShown = false,
       StarterKitCollected = false, BoardTutorialFinished = false, JackpotRewardTutorialFinished = false,
       JackpotKeyTutorialFinished = false;
  double ActivationTimestamp = 0, UpdateTimestamp = 0;
  // Described without a JSON key, unlike the other members of this record, so a newly read record
  // starts from false.
  bool SkipCheckCompletionReward = false;
  static void Describe(Fields<DiceQuestPlayerData>& f);
};
struct NarrativeData : JsonData {
  std::int32_t EnergyViewed = 0, EnergyBalance = 0;
  bool WasPopupOpenedForCurrentEvent = false, WasCompletedStateShown = false;
  // A vector accepts the same id twice, so code that adds ids must check for duplicates if it
  // counts them.
  std::vector<std::string> MissionV3UIdsArray;
  double StartTime = 0, EndTime = 0;
  std::string EventId;
  /// The event and its times stay.
  void ResetData();
  static void Describe(Fields<NarrativeData>& f);
};

}  // namespace Common
