#include "events/dice/api/DiceQuestRecords.h"

#include <algorithm>

namespace Features::DiceQuest {

using Common::SkuId;

static bool HasAny(const std::vector<std::int32_t>& skus, std::initializer_list<SkuId> wanted) {
  return std::ranges::any_of(skus, [&](int sku) { return std::ranges::find(wanted, SkuId(sku)) != wanted.end(); });
}

bool DiceQuestEventConfig::HasDecoReward() const {
  return HasAny(JackpotRewardSkuList, {SkuId::DecoItem, SkuId::DecoCurrency, SkuId::DecoCoupon});
}

bool DiceQuestEventConfig::HasCreditsReward() const {
  return HasAny(JackpotRewardSkuList, {SkuId::Credits, SkuId::CreditsFactor, SkuId::DiceQuestJP});
}

void DiceQuestEventConfig::Describe(Fields<DiceQuestEventConfig>& f) {
  f("configHash", &DiceQuestEventConfig::ConfigHash);
  f("gameType", &DiceQuestEventConfig::GameType);
  f("initialJackpotSeedAmount", &DiceQuestEventConfig::InitialJackpotSeedAmount);
  f("segmentId", &DiceQuestEventConfig::SegmentId);
  f("startTs", &DiceQuestEventConfig::StartTs);
  f("endTs", &DiceQuestEventConfig::EndTs);
  f("taskCount", &DiceQuestEventConfig::TaskCount);
  f("barSize", &DiceQuestEventConfig::BarSize);
  f("dicePerBar", &DiceQuestEventConfig::DicePerBar);
  f("startDiceAmount", &DiceQuestEventConfig::StartDiceAmount);
  f("tournamentRequiredLevel", &DiceQuestEventConfig::TournamentRequiredLevel);
  f("energyModeMultiplier", &DiceQuestEventConfig::EnergyModeMultiplier);
  f("jackpotRewardsSkuList", &DiceQuestEventConfig::JackpotRewardSkuList);
}

bool DiceQuestTile::HasKey() const {
  return std::ranges::any_of(Rewards, [](auto& reward) { return SkuId(reward.SkuId) == SkuId::DiceQuestKey; });
}

void DiceQuestTile::Describe(Fields<DiceQuestTile>& f) {
  f("index", &DiceQuestTile::Index);
  f("rewards", &DiceQuestTile::Rewards);
}

void TaskTargets::Describe(Fields<TaskTargets>& f) {
  f("lapCount", &TaskTargets::LapCount);
  f("jpKeysCount", &TaskTargets::JpKeysCount);
}

const DiceQuestTile* DiceQuestTaskConfig::FindTile(int index) const {
  auto found = std::ranges::find(Tiles, index, &DiceQuestTile::Index);
  return found == Tiles.end() ? nullptr : &*found;
}

void DiceQuestTaskConfig::Describe(Fields<DiceQuestTaskConfig>& f) {
  f("taskConfigHash", &DiceQuestTaskConfig::TaskConfigHash);
  f("jackpotSeedAmount", &DiceQuestTaskConfig::JackpotSeedAmount);
  f("targets", &DiceQuestTaskConfig::Targets);
  f("energyProbability", &DiceQuestTaskConfig::EnergyProbability);
  f("tiles", &DiceQuestTaskConfig::Tiles);
  f("rewards", &DiceQuestTaskConfig::Rewards);
}

void CollectableReward::Describe(Fields<CollectableReward>& f) {
  f("rewardId", &CollectableReward::RewardId);
  f("rewardType", &CollectableReward::RewardType);
  f("taskId", &CollectableReward::TaskId);
  f("tileId", &CollectableReward::TileId);
  f("rewards", &CollectableReward::Rewards);
}

DiceQuestTaskType GetTaskType(int taskId, const DiceQuestEventConfig* eventConfig) {
  using enum DiceQuestTaskType;
  if (taskId >= int(Task1) && taskId <= int(Task4)) return DiceQuestTaskType(taskId);
  return eventConfig && eventConfig->IsJackPotGame() ? JackpotTask : BonusTask;
}

}  // namespace Features::DiceQuest
