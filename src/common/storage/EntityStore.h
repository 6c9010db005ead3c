#pragma once
#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "base/Log.h"
#include "common/storage/PersistentStorage.h"

namespace Common {

/// Entities of one kind by their Id, in a persistent storage: each under a path, the kind's prefix and its id; the list
/// of these keys under another path and the prefix. Earlier versions stored them so too. Main thread only.
template <class T>
class EntityStore {
 public:
  EntityStore(Ref<IPersistentStorage> storage, std::string prefix, const std::string& entitiesPath = "_e_",
              const std::string& keysPath = "_k_")
      : _storage(std::move(storage)), _path(entitiesPath + prefix), _keysKey(keysPath + prefix) {
    for (auto& key : Restore<std::vector<std::string>>(_keysKey).value_or(std::vector<std::string>())) AddKey(key);
  }

  /// Writes it at once; true when its id is new. The next run finds it only after Save.
  bool Store(const T& entity) {
    auto key = _path + entity.Id;
    WriteIfChanged(key, entity);
    return AddKey(key);
  }
  /// False when there was none.
  bool Delete(const std::string& id) {
    auto key = _path + id;
    if (!_keys.erase(key)) return false;
    _storage->RemoveData(key);
    return true;
  }
  /// Deletes what earlier runs have saved, too.
  void DeleteAll() {
    for (auto& [key, place] : std::exchange(_keys, {})) _storage->RemoveData(key);
    _storage->RemoveData(_keysKey);
  }
  std::optional<T> Get(const std::string& id) const {
    auto key = _path + id;
    return _keys.contains(key) ? Restore<T>(key) : std::nullopt;
  }
  /// Gives the entities in the order in which their ids came.
  std::vector<T> GetAll() const {
    std::vector<T> all;
    for (auto& key : KeysInOrder()) {
      if (auto entity = Restore<T>(key)) all.push_back(std::move(*entity));
    }
    return all;
  }
  /// Writes which entities there are.
  void Save() { WriteIfChanged(_keysKey, KeysInOrder()); }

 private:
  bool AddKey(const std::string& key) {
    bool isNew = _keys.emplace(key, _nextPlace).second;
    if (isNew) ++_nextPlace;
    return isNew;
  }
  std::vector<std::string> KeysInOrder() const {
    std::vector<std::string> keys;
    for (auto& [key, place] : _keys) keys.push_back(key);
    std::ranges::sort(keys, {}, [this](auto& key) { return _keys.at(key); });
    return keys;
  }

  /// Each write waits for the disk, and after a refresh most entries are as they were.
  template <class V>
  void WriteIfChanged(const std::string& key, const V& value) {
    auto text = ToJson(value);
    if (_storage->Read(key) != text) _storage->Write(key, text);
  }
  /// A damaged or unreadable entry counts as missing.
  template <class V>
  std::optional<V> Restore(const std::string& key) const {
    try {
      return _storage->RestoreData<V>(key);
    } catch (const Error&) {
      GetLogger<EntityStore>()->Warning("Damaged: " + key, std::current_exception());
      return std::nullopt;
    }
  }

  Ref<IPersistentStorage> _storage;
  std::string _path, _keysKey;
  std::map<std::string, size_t> _keys;  // and their places in the order
  size_t _nextPlace = 0;
};

}  // namespace Common
