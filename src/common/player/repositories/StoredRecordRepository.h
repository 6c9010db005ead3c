#pragma once
#include "base/Container.h"
#include "common/player/repositories/IStoredRecord.h"
#include "common/player/storage/DataProvider.h"

namespace Common {

/// A feature's record in a file of its own, read when it is first asked for. An update with none erases it.
///
///   inline constexpr char kPiggyKey[] = "piggy";
///   container.Bind<StoredRecordRepository<PiggyData, kPiggyKey>>().As<IRepository<PiggyData>>().Single();
template <class T, const char* Key>
class StoredRecordRepository : public Object, public IRepository<T>, public IStoredRecord {
 public:
  explicit StoredRecordRepository(Named<IDataProvider, DataProviderId::TemporaryFile> store)
      : _store(std::move(store)) {}

  Ref<T> Get() override {
    if (_store->GetText(Key).empty()) return _data = nullptr;  // the deletion of an account empties the whole store
    if (_data) return _data;
    if (auto stored = _store->template Get<T>(Key)) _data = std::make_shared<T>(std::move(*stored));
    return _data;
  }

  void Update(Ref<T> data, RepositoryUpdateReason reason) override {
    _data = std::move(data);
    _data ? _store->Set(Key, *_data) : _store->Remove(Key);
    this->OnUpdated(reason);
  }
  bool IsStored() const override { return !_store->FailureOf(Key); }

 private:
  Ref<IDataProvider> _store;
  Ref<T> _data;
};

}  // namespace Common
