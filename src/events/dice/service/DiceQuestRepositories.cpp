#include "events/dice/service/DiceQuestRepositories.h"

#include "common/player/records/MiniGameRecords.h"

namespace Features::DiceQuest {

void DiceQuestData::Describe(Fields<DiceQuestData>& f) {
  f("EventConfig", &DiceQuestData::EventConfig);
  f("CurrentTaskConfig", &DiceQuestData::CurrentTaskConfig);
  f("UserDiceState", &DiceQuestData::UserDiceState);
  f("RewardsToCollect", &DiceQuestData::RewardsToCollect);
  f("UnansweredRewards", &DiceQuestData::UnansweredRewards);
}

Common::DiceQuestPlayerData DicePlayerOf(Common::IRepository<Common::IUnmappedPlayerDataPart>& player) {
  auto data = player.Get()->DiceQuestPlayerData;
  return data ? *data : Common::DiceQuestPlayerData();
}

DiceQuestDataUpdatedMonitor::DiceQuestDataUpdatedMonitor(
    Ref<Common::IRepository<DiceQuestData>> record, Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player)
    : _record(std::move(record)), _player(std::move(player)) {
  _seen = _record->Get()->UserDiceState;
  _seenEnergy = DicePlayerOf(*_player).Energy;
  _recordUpdates = _record->OnUpdated.Subscribe([this](auto&) { CheckState(); });
  _playerUpdates = _player->OnUpdated.Subscribe([this](auto&) { CheckEnergy(); });
}

void DiceQuestDataUpdatedMonitor::CheckState() {
  auto now = _record->Get()->UserDiceState;
  if (std::exchange(_seen.LapId, now.LapId) != now.LapId) LapIdUpdated();
  if (std::exchange(_seen.TaskId, now.TaskId) != now.TaskId) TaskIdUpdated();
  if (_diceHolds > 0) return;
  if (std::exchange(_seen.DiceBalance, now.DiceBalance) != now.DiceBalance) DiceBalanceUpdated();
}

void DiceQuestDataUpdatedMonitor::CheckEnergy() {
  int energy = DicePlayerOf(*_player).Energy;
  if (std::exchange(_seenEnergy, energy) != energy) EnergyUpdated();
}

Ref<IDisposable> DiceQuestDataUpdatedMonitor::HoldDice() {
  ++_diceHolds;
  return std::make_shared<Disposable>([self = Self(this)] {
    if (--self->_diceHolds == 0) self->CheckState();
  });
}

}  // namespace Features::DiceQuest
