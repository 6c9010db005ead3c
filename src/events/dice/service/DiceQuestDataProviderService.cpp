/*
 * Answers questions about the run from the stored record and merges the server's answers into it.
 * UpdateConfig writes to the record; the subscription made in the constructor then compares
 * whether both configs are there and raises StateChanged when that has changed. Times are compared
 * in milliseconds.
 */
#include "events/dice/service/DiceQuestDataProviderService.h"

namespace Features::DiceQuest {

using enum Common::EventStatusType;

DiceQuestDataProviderService::DiceQuestDataProviderService(Needs needs)
    : _use(std::move(needs)), _wasConfigReady(IsConfigReady()) {
  _updates = _use.Record->OnUpdated.Subscribe([this](auto&) {
    bool isReady = IsConfigReady();
    if (std::exchange(_wasConfigReady, isReady) != isReady) StateChanged();
  });
}

std::vector<CollectableReward> DiceQuestDataProviderService::CollectableRewards(DiceQuestRewardType type) const {
  // A copy, so the filter below leaves the record as it is.
  auto rewards = _use.Record->Get()->RewardsToCollect;
  std::erase_if(rewards, [type](auto& reward) { return reward.RewardType != type; });
  return rewards;
}

std::int64_t DiceQuestDataProviderService::EventTimeLeftInMs() const {
  auto config = EventConfig();
  return config ? config->EndTs - Now() : 0;
}

bool DiceQuestDataProviderService::IsActivated() const { return UserProgress().EventStatus != INACTIVE; }
bool DiceQuestDataProviderService::AreAllTasksCompleted() const { return UserProgress().EventStatus == GAME_FINISHED; }

bool DiceQuestDataProviderService::IsFeatureActive() const {
  auto status = UserProgress().EventStatus;
  auto config = EventConfig();
  // Both ends are exclusive. With an EndTs of 10,000 the run is active at second 9, which is 9,000
  // ms, and over at second 10.
  return (status == ACTIVE || status == LAST_CALL) && config && config->StartTs < Now() && Now() < config->EndTs;
}

DiceQuestConfigHashes DiceQuestDataProviderService::CacheData() const {
  auto event = EventConfig();
  auto task = TaskConfig();
  return {event ? event->ConfigHash : "", task ? task->TaskConfigHash : ""};
}

void DiceQuestDataProviderService::UpdateConfig(const DiceQuestStateResponse& response) {
  ++_answersCount;
  auto& event = response.EventConfigResponse;
  auto& task = response.CurrentTaskConfigResponse;
  if (event && event->Modified) {
    UpdateDicePlayer(*_use.Player, [&](auto& player) { player.UpdateTimestamp = _use.Time->GetCurrentTime(); });
  }
  Common::Update(*_use.Record, [&](DiceQuestData& record) {
    // A config marked as not modified keeps the stored one. A modified one replaces it, and a
    // missing one clears it; the task below follows the same rule.
    if (!event || event->Modified) {
      auto former = std::exchange(record.EventConfig, event ? event->EventConfig : nullptr);
      if (former && record.EventConfig && former->StartTs != record.EventConfig->StartTs) {
        record.UnansweredRewards.clear();  // the numbers of rewards begin anew with each run
      }
    }
    if (!task || task->Modified) record.CurrentTaskConfig = task ? task->CurrentTaskConfig : nullptr;
    if (response.RewardsToCollect) record.RewardsToCollect = *response.RewardsToCollect;
    // Puts back rewards that are still unanswered but absent from the list. If the list holds 7
    // and the unanswered ones are 7 and 9, only 9 is added. The clearing above has to come first,
    // or rewards of the former run would return here.
    for (auto& owed : record.UnansweredRewards) {
      if (std::ranges::find(record.RewardsToCollect, owed.RewardId, &CollectableReward::RewardId) ==
          record.RewardsToCollect.end()) {
        record.RewardsToCollect.push_back(owed);
      }
    }
    // An answer without a state resets the progress to its defaults.
    record.UserDiceState = response.UserDiceState.value_or(Common::UserDiceState());
  });
}

}  // namespace Features::DiceQuest
