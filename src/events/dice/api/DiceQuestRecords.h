#pragma once
#include "common/player/records/DiceRecords.h"
#include "common/rewards/RewardRecords.h"
#include "common/rewards/Sku.h"

// The dice quest as its server describes it. Times are Unix milliseconds.

namespace Features::DiceQuest {

enum class DiceQuestGameType { Regular, Jackpot, Tournament };

/// One run of the event.
struct DiceQuestEventConfig {
  std::string ConfigHash;
  DiceQuestGameType GameType{};
  std::int32_t InitialJackpotSeedAmount = 0;
  std::int64_t SegmentId = 0, StartTs = 0, EndTs = 0;
  std::int32_t TaskCount = 0;
  std::int32_t BarSize = 0;          ///< energy that fills the bar
  std::int32_t DicePerBar = 0;       ///< what a full bar gives
  std::int32_t StartDiceAmount = 0;  ///< they are in the balance from the start, and shown once the player has met them
  std::int32_t TournamentRequiredLevel = 0;
  std::map<std::string, std::int32_t> EnergyModeMultiplier;  ///< of a card in a level, by the number of the price mode
  std::vector<std::int32_t> JackpotRewardSkuList;

  bool IsJackPotGame() const { return GameType == DiceQuestGameType::Jackpot; }
  bool HasDecoReward() const;
  bool HasCreditsReward() const;
  static void Describe(Fields<DiceQuestEventConfig>& f);
};

struct DiceQuestTile {
  std::int32_t Index = 0;
  std::vector<Common::RewardListData> Rewards;
  bool HasKey() const;
  static void Describe(Fields<DiceQuestTile>& f);
};

struct TaskTargets {
  std::int32_t LapCount = 0, JpKeysCount = 0;
  static void Describe(Fields<TaskTargets>& f);
};

/// The task at hand, with its board.
struct DiceQuestTaskConfig {
  std::string TaskConfigHash;
  std::int32_t JackpotSeedAmount = 0;
  TaskTargets Targets;
  float EnergyProbability = 0;  ///< that a card of a level carries energy
  std::vector<DiceQuestTile> Tiles;
  std::vector<Common::RewardListData> Rewards;

  const DiceQuestTile* FindTile(int index) const;  ///< none: nothing lies there
  static void Describe(Fields<DiceQuestTaskConfig>& f);
};

enum class DiceQuestRewardType { TASK_REWARD, TILE_REWARD };

/// What the player has won and not fetched yet.
struct CollectableReward {
  std::int32_t RewardId = 0;
  DiceQuestRewardType RewardType{};
  std::int32_t TaskId = 0, TileId = 0;
  std::vector<Common::RewardListData> Rewards;
  static void Describe(Fields<CollectableReward>& f);
};

/// The last task is a bonus, or in a jackpot game the jackpot.
enum class DiceQuestTaskType { Task1, Task2, Task3, Task4, BonusTask, JackpotTask };

DiceQuestTaskType GetTaskType(int taskId, const DiceQuestEventConfig* eventConfig);
inline bool IsFinalTask(DiceQuestTaskType type) { return type >= DiceQuestTaskType::BonusTask; }

}  // namespace Features::DiceQuest
