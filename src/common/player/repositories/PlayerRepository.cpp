#include "common/player/repositories/PlayerRepository.h"

#include "base/Workers.h"
#include "common/player/repositories/LoadRecord.h"

namespace Common {

PlayerRepository::PlayerRepository(Needs needs)
    : _use(std::move(needs)),
      _saveRequested(_use.SaveNotifier->SaveRequested.Subscribe([this](bool sync) { Save(sync); })) {}

Task<> PlayerRepository::Initialize() {
  co_await RunOnWorker([this] { _use.Store->GetText(Key); });  // the store keeps the unpacked text
  _playerData = co_await LoadRecord<PlayerData>(
      _use.Store, Key, [this](std::string text) { return _use.Defaults->GetOrCreatePlayerData(std::move(text)); });
  _use.Migrator->UpdateAfterImport(*_playerData, *_use.Time.Get());
  if (auto failure = _use.Store->FailureOf(Key)) {
    _logger->Error("Exception on read PlayerData " + DescribeFailure(failure));
    _use.Analytics->LogPlayerDataReadFailEvent(MessageOf(failure));
  }
}

void PlayerRepository::Update(Ref<PlayerData> data, RepositoryUpdateReason reason) {
  if (reason.IsReplacement()) _use.Migrator->UpdateAfterImport(*data, *_use.Time.Get());
  _playerData = std::move(data);
  _changes.Add();
  OnUpdated(reason);
}

void PlayerRepository::Save(bool sync) {
  if (!NeedSave()) return;
  if (!sync) return SaveOnWorker().Forget();
  auto made = BeginWrite();
  _use.Store->Set(Key, *_playerData);
  OnWriteEnded(made);
}

Task<bool> PlayerRepository::SaveNow() {
  auto made = _changes.Made();
  if (NeedSave()) co_await SaveOnWorker();
  co_return _changes.Saved() >= made;
}

Task<> PlayerRepository::SaveOnWorker() {
  auto made = BeginWrite();
  // The worker makes the text of the copy, and frees the copy too.
  auto write = [copy = DeepCopy(_playerData)]() mutable { return ToJson(*std::exchange(copy, nullptr)); };
  co_await _use.Store->MakeAndSetAsync(Key, std::move(write));
  OnWriteEnded(made);
}

std::uint64_t PlayerRepository::BeginWrite() {
  _logger->Debug("Save player data");
  _playerData->Timestamp = _use.Time->GetCurrentTime();
  return _changes.Made();
}

void PlayerRepository::OnWriteEnded(std::uint64_t made) {
  auto failure = _use.Store->FailureOf(Key);
  if (!failure) return _changes.SetSaved(made);
  _logger->Error("Exception on write PlayerData " + DescribeFailure(failure));
  _use.Analytics->LogPlayerDataWriteFailEvent(MessageOf(failure));
}

}  // namespace Common
