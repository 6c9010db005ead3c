#include "common/player/repositories/PlayerRepository.h"

#include "base/Workers.h"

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
  std::string stored;
  std::exception_ptr failure;
  try {
    stored = co_await RunOnWorker([this] { return _dataProvider->GetText(Key); });
  } catch (const std::exception&) {
    failure = std::current_exception();
  }
  if (failure) {
    _isStoredUnread = true;
    _logger->Error("Exception on read PlayerData " + DescribeFailure(failure));
    _analytics->LogPlayerDataReadFailEvent(MessageOf(failure));
  }
  auto data = co_await _defaultProvider->GetOrCreatePlayerData(std::move(stored));
  _playerData = data;
  _migrator->UpdateAfterImport(*data, *_time.Get());
}

void PlayerRepository::Update(Ref<PlayerData> data, RepositoryUpdateReason reason) {
  if (reason.IsReplacement()) {
    _migrator->UpdateAfterImport(*data, *_time.Get());
    _isStoredUnread = false;  // what is stored is given up on purpose
  }
  _playerData = std::move(data);
  _changes.Add();
  OnUpdated(reason);
}

bool PlayerRepository::WouldLoseStoredRecord() {
  if (!_isStoredUnread) return false;
  try {
    if (!_dataProvider->GetText(Key).empty()) return true;
  } catch (const std::exception&) {  // still unreadable: the player goes on with the new one
  }
  return _isStoredUnread = false;
}

void PlayerRepository::Save(bool sync) {
  if (!NeedSave() || WouldLoseStoredRecord()) return;
  _logger->Debug("Save player data");
  _playerData->Timestamp = _time->GetCurrentTime();
  std::string text = ToJson(*_playerData);  // the state of this moment, in a millisecond
  if (!sync) return SaveOnWorker(std::move(text)).Forget();
  try {
    _dataProvider->SetText(Key, std::move(text));
    _changes.SetSaved(_changes.Made());
  } catch (const std::exception&) {
    ReportWriteFailure(std::current_exception());
  }
}

Task<> PlayerRepository::SaveOnWorker(std::string text) {
  auto made = _changes.Made();
  std::exception_ptr failure;
  try {
    co_await _dataProvider->SetTextAsync(Key, std::move(text));
  } catch (const std::exception&) {
    failure = std::current_exception();
  }
  if (failure) {
    ReportWriteFailure(failure);
  } else {
    _changes.SetSaved(made);
  }
}

void PlayerRepository::ReportWriteFailure(const std::exception_ptr& failure) {
  _logger->Error("Exception on write PlayerData " + DescribeFailure(failure));
  _analytics->LogPlayerDataWriteFailEvent(MessageOf(failure));
}

}  // namespace Common
