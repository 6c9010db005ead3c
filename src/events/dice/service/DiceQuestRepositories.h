#pragma once
#include "base/Disposables.h"
#include "common/player/records/MiniGameRecords.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/StoredRecordRepository.h"
#include "common/session/Session.h"
#include "events/dice/api/DiceQuestRecords.h"

namespace Features::DiceQuest {

/// What the server has last told, and what it still owes an answer to.
struct DiceQuestData : Common::JsonData {
  Ref<DiceQuestEventConfig> EventConfig;
  Ref<DiceQuestTaskConfig> CurrentTaskConfig;
  Common::UserDiceState UserDiceState;
  std::vector<CollectableReward> RewardsToCollect;
  /// The player has asked for them and got no answer. The server may count them as paid, so they are kept until it has
  /// said so.
  std::vector<CollectableReward> UnansweredRewards;
  static void Describe(Fields<DiceQuestData>& f);
};

inline constexpr char kDiceQuestKey[] = "dice_quest_data";

/// There always is a record. An update with none makes it an empty one.
class DiceQuestRepository : public Common::StoredRecordRepository<DiceQuestData, kDiceQuestKey> {
 public:
  using StoredRecordRepository::StoredRecordRepository;
  Ref<DiceQuestData> Get() override {
    auto stored = StoredRecordRepository::Get();
    return stored ? stored : std::make_shared<DiceQuestData>();
  }
};

/// Empties the record for the next user, except for the prizes that are owed an answer: the device may bring its farm
/// to the new account, where they are asked for first. They go when another farm takes its place.
class DiceQuestOfUser : public Object {
 public:
  DiceQuestOfUser(Ref<Common::IUserSessionNotifier> session, Ref<Common::IRepository<DiceQuestData>> record)
      : _userChanged(session->UserChanged.Subscribe([record](const std::string&) {
          auto next = std::make_shared<DiceQuestData>();
          next->UnansweredRewards = next->RewardsToCollect = record->Get()->UnansweredRewards;
          record->Update(next, Common::UpdateReasonType::ResetProgress);
        })) {}

 private:
  Subscription _userChanged;
};

/// The player's part of the record, for the code that counts dice.
class DiceQuestStateRepository : public Object, public Common::IRepository<Common::UserDiceState> {
 public:
  explicit DiceQuestStateRepository(Ref<Common::IRepository<DiceQuestData>> record) : _record(std::move(record)) {}
  Ref<Common::UserDiceState> Get() override {
    auto record = _record->Get();
    return {record, &record->UserDiceState};
  }
  void Update(Ref<Common::UserDiceState> state, Common::RepositoryUpdateReason reason) override {
    Common::Update(
        *_record, [&](auto& record) { record.UserDiceState = state ? *state : Common::UserDiceState(); }, reason);
    OnUpdated(reason);
  }

 private:
  Ref<Common::IRepository<DiceQuestData>> _record;
};

/// The player's own part of the player record; it is made when it is first needed.
template <class F>
void UpdateDicePlayer(Common::IRepository<Common::IUnmappedPlayerDataPart>& player, F change) {
  Common::Update(player, [&](auto& part) {
    if (!part.DiceQuestPlayerData) part.DiceQuestPlayerData = std::make_shared<Common::DiceQuestPlayerData>();
    change(*part.DiceQuestPlayerData);
  });
}
Common::DiceQuestPlayerData DicePlayerOf(Common::IRepository<Common::IUnmappedPlayerDataPart>& player);

/// Tells what has changed in the record and in the player's energy, for those that show it.
class DiceQuestDataUpdatedMonitor : public Object {
 public:
  DiceQuestDataUpdatedMonitor(Ref<Common::IRepository<DiceQuestData>> record,
                              Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player);

  Event<> LapIdUpdated, TaskIdUpdated, DiceBalanceUpdated, EnergyUpdated;

  /// Nobody hears of dice until what this returns is disposed; then of all changes at once.
  [[nodiscard]] Ref<IDisposable> HoldDice();

 private:
  void CheckState();
  void CheckEnergy();

  Ref<Common::IRepository<DiceQuestData>> _record;
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> _player;
  Common::UserDiceState _seen;
  std::int32_t _seenEnergy = 0;
  int _diceHolds = 0;
  Subscription _recordUpdates, _playerUpdates;
};

}  // namespace Features::DiceQuest
