#include "common/player/repositories/PlayerRepository.h"

#include "base/Workers.h"
#include "common/player/repositories/LoadRecord.h"

namespace Common {

PlayerRepository::PlayerRepository(Named<IDataProvider, DataProviderId::DravPlist> dataProvider,
                                   Ref<IDefaultPlayerDataProvider> defaultProvider,
                                   Ref<IRequestSaveNotifier> saveNotifier, Ref<IPlayerDataMigrator> migrator,
                                   Lazy<ITimeService> time, Ref<IPlayerDataAnalytics> analytics)
    : _dataProvider(std::move(dataProvider)),
      _defaultProvider(std::move(defaultProvider)),
      _migrator(std::move(migrator)),
      _time(std::move(time)),
      _analytics(std::move(analytics)),
      _saveRequested(saveNotifier->SaveRequested.Subscribe([this](bool sync) { Save(sync); })) {}

Task<> PlayerRepository::Initialize() {
  co_await RunOnWorker([this] { _dataProvider->GetText(Key); });  // the store keeps the unpacked text
  _playerData = co_await LoadRecord<PlayerData>(
      _dataProvider, Key, [this](std::string text) { return _defaultProvider->GetOrCreatePlayerData(std::move(text)); });
  _migrator->UpdateAfterImport(*_playerData, *_time.Get());
  if (auto failure = _dataProvider->FailureOf(Key)) {
    _logger->Error("Exception on read PlayerData " + DescribeFailure(failure));
    _analytics->LogPlayerDataReadFailEvent(MessageOf(failure));
  }
}

void PlayerRepository::Update(Ref<PlayerData> data, RepositoryUpdateReason reason) {
  if (reason.IsReplacement()) _migrator->UpdateAfterImport(*data, *_time.Get());
  _playerData = std::move(data);
  _changes.Add();
  OnUpdated(reason);
}

void PlayerRepository::Save(bool sync) {
  if (!NeedSave()) return;
  _logger->Debug("Save player data");
  _playerData->Timestamp = _time->GetCurrentTime();
  if (!sync) return SaveOnWorker().Forget();
  _dataProvider->Set(Key, *_playerData);
  OnWriteEnded(_changes.Made());
}

Task<> PlayerRepository::SaveOnWorker() {
  auto made = _changes.Made();
  // The worker makes the text of the copy, and frees the copy too.
  auto write = [copy = DeepCopy(_playerData)]() mutable { return ToJson(*std::exchange(copy, nullptr)); };
  co_await _dataProvider->MakeAndSetAsync(Key, std::move(write));
  OnWriteEnded(made);
}

void PlayerRepository::OnWriteEnded(std::uint64_t made) {
  auto failure = _dataProvider->FailureOf(Key);
  if (!failure) return _changes.SetSaved(made);
  _logger->Error("Exception on write PlayerData " + DescribeFailure(failure));
  _analytics->LogPlayerDataWriteFailEvent(MessageOf(failure));
}

}  // namespace Common
