#pragma once
#include "base/Log.h"
#include "common/player/defaults/DefaultRecords.h"
#include "common/player/migration/PlayerDataMigrator.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/PlayerDataAnalytics.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/player/storage/DataProvider.h"
#include "common/startup/Initialize.h"

namespace Common {

/// Counts changes of a record, so that one made while the record is written is written next time.
class ChangeCounter {
 public:
  bool HasUnsaved() const { return _made != _saved; }
  void Add() { ++_made; }
  std::uint64_t Made() const { return _made; }
  std::uint64_t Saved() const { return _saved; }
  void SetSaved(std::uint64_t made) { _saved = std::max(_saved, made); }

 private:
  std::uint64_t _made = 0, _saved = 0;
};

/// The player's record: loaded over the default one, migrated, saved on request. Everything else in the game that is
/// stored of the player is a view of it. A damaged save is set aside, and the previous one is loaded.
class PlayerRepository : public Object, public IRepository<PlayerData>, public IBaseInitialize, public ISaveRepository {
 public:
  static constexpr const char* Key = "PlayerData";

  struct Needs {
    Named<IDataProvider, DataProviderId::DravPlist> Store;
    Ref<IDefaultPlayerDataProvider> Defaults;
    Ref<IRequestSaveNotifier> SaveNotifier;
    Ref<IPlayerDataMigrator> Migrator;
    Lazy<ITimeService> Time;
    Ref<IPlayerDataAnalytics> Analytics;
  };
  explicit PlayerRepository(Needs needs);

  Task<> Initialize() override;
  Ref<PlayerData> Get() override { return _playerData; }
  void Update(Ref<PlayerData> data, RepositoryUpdateReason reason) override;

  bool NeedSave() const override { return _changes.HasUnsaved(); }
  void SetNeedSave(bool needSave) override { needSave ? _changes.Add() : _changes.SetSaved(_changes.Made()); }
  /// With `sync` it is written when this returns, else soon, on a worker.
  void Save(bool sync);
  /// Whether the record, as it is now, has reached the disk.
  Task<bool> SaveNow();

 private:
  Task<> SaveOnWorker();
  /// Returns the number of the last change that is written.
  std::uint64_t BeginWrite();
  void OnWriteEnded(std::uint64_t made);

  Needs _use;
  Ref<ILogger> _logger = GetLogger<PlayerRepository>();
  Ref<PlayerData> _playerData;
  ChangeCounter _changes;
  Subscription _saveRequested;
};

}  // namespace Common
