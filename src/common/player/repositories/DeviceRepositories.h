#pragma once
#include "base/Log.h"
#include "common/player/defaults/DefaultRecords.h"
#include "common/player/records/DailyRecords.h"
#include "common/player/records/SocialRecords.h"
#include "common/player/repositories/LoadRecord.h"
#include "common/player/repositories/PlayerRepository.h"

namespace Common {

/// Keeps a record under a key of the main save and writes it on request.
template <class T>
class StoredRepository : public Object, public IRepository<T>, public ISaveRepository {
 public:
  StoredRepository(Ref<IDataProvider> dataProvider, const Ref<IRequestSaveNotifier>& saveNotifier, std::string key)
      : _dataProvider(std::move(dataProvider)),
        _key(std::move(key)),
        _saveRequested(saveNotifier->SaveRequested.Subscribe([this](bool sync) { Save(sync); })) {}

  Ref<T> Get() override { return _data; }
  void Update(Ref<T> data, RepositoryUpdateReason reason) override {
    _data = std::move(data);
    _changes.Add();
    this->OnUpdated(reason);
  }
  bool NeedSave() const override { return _changes.HasUnsaved(); }
  void SetNeedSave(bool needSave) override { needSave ? _changes.Add() : _changes.SetSaved(_changes.Made()); }
  void Save(bool sync) {
    if (!NeedSave()) return;
    GetLogger<StoredRepository>()->Debug("Save " + _key);
    if (!sync) return SaveOnWorker(_changes.Made()).Forget();
    _dataProvider->Set(_key, *_data);
    _changes.SetSaved(_changes.Made());
  }

 protected:
  const Ref<IDataProvider>& DataProvider() const { return _dataProvider; }
  void SetLoaded(Ref<T> data) { _data = std::move(data); }

 private:
  Task<> SaveOnWorker(std::uint64_t made) {
    co_await _dataProvider->SetAsync(_key, *_data);
    _changes.SetSaved(made);
  }

  Ref<IDataProvider> _dataProvider;
  std::string _key;
  Ref<T> _data;
  ChangeCounter _changes;
  Subscription _saveRequested;
};

/// What belongs to this device, whichever player uses it. A damaged record is set aside and starts anew.
class UnsyncedDataRepository : public StoredRepository<UnsyncedData>, public IBaseInitialize {
 public:
  static constexpr const char* Key = "UnsyncedData";
  UnsyncedDataRepository(Named<IDataProvider, DataProviderId::DravPlist> dataProvider,
                         Ref<DefaultUnsyncedDataProvider> defaultProvider, Ref<IRequestSaveNotifier> saveNotifier)
      : StoredRepository(std::move(dataProvider), saveNotifier, Key), _defaultProvider(std::move(defaultProvider)) {}
  Task<> Initialize() override {
    auto read = [this](std::string text) { return _defaultProvider->GetOrCreateUnsyncedData(std::move(text)); };
    SetLoaded(co_await LoadRecord<UnsyncedData>(DataProvider(), Key, read));
  }

 private:
  Ref<DefaultUnsyncedDataProvider> _defaultProvider;
};

/// Loaded when it is made; a new record where there is none. Former clients kept both kinds under one key, where each
/// save replaced the other, so nothing is taken over.
template <class T, const char* StorageKey>
class SmallRepository : public StoredRepository<T> {
 public:
  SmallRepository(Named<IDataProvider, DataProviderId::DravPlist> dataProvider, Ref<IRequestSaveNotifier> saveNotifier)
      : StoredRepository<T>(std::move(dataProvider), saveNotifier, StorageKey) {
    this->SetLoaded(std::make_shared<T>(this->DataProvider()->template Get<T>(StorageKey).value_or(T())));
  }
};
inline constexpr char kDailyKey[] = "CMGP_Daily", kSocialKey[] = "CMGP_Social";
using DailyRepository = SmallRepository<DailyData, kDailyKey>;
using SocialRepository = SmallRepository<SocialData, kSocialKey>;

}  // namespace Common
