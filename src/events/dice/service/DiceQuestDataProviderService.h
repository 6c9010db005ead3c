#pragma once
#include "base/Container.h"
#include "common/time/ITimeService.h"
#include "events/dice/api/IDiceQuest.h"
#include "events/dice/service/DiceQuestNetwork.h"
#include "events/dice/service/DiceQuestRepositories.h"

namespace Features::DiceQuest {

/// Reads the stored record for the screens, and is the one that puts answers of the server into it.
class DiceQuestDataProviderService : public Object, public IDiceQuestDataProviderService {
 public:
  struct Needs {
    Ref<Common::IRepository<DiceQuestData>> Record;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::ITimeService> Time;
  };
  explicit DiceQuestDataProviderService(Needs needs);

  /// The configurations have come or gone.
  Event<> StateChanged;

  Ref<const DiceQuestEventConfig> EventConfig() const override { return _use.Record->Get()->EventConfig; }
  Ref<const DiceQuestTaskConfig> TaskConfig() const override { return _use.Record->Get()->CurrentTaskConfig; }
  Common::UserDiceState UserProgress() const override { return _use.Record->Get()->UserDiceState; }
  std::vector<CollectableReward> CollectableRewards(DiceQuestRewardType type) const;
  bool HasRewards(DiceQuestRewardType type) const { return !CollectableRewards(type).empty(); }
  DiceQuestTaskType TaskType() const { return GetTaskType(UserProgress().TaskId, EventConfig().get()); }
  bool IsConfigReady() const { return EventConfig() && TaskConfig(); }

  // ---- the run's time and the player's part in it
  /// Zero without a run.
  std::int64_t EventTimeLeftInMs() const;
  bool IsTimeUp() const { return EventTimeLeftInMs() < 1; }
  bool IsActivated() const;
  bool AreAllTasksCompleted() const;
  /// The player takes part, and there is time left.
  bool IsFeatureActive() const;

  DiceQuestConfigHashes CacheData() const;
  void UpdateConfig(const DiceQuestStateResponse& response);
  /// How many answers have been taken since the start: one that was asked for before the latest may be out of date.
  int AnswersCount() const { return _answersCount; }

 private:
  std::int64_t Now() const { return std::int64_t(_use.Time->GetCurrentTime()) * 1000; }

  Needs _use;
  bool _wasConfigReady = false;
  int _answersCount = 0;
  Subscription _updates;
};

}  // namespace Features::DiceQuest
