#pragma once
#include <set>
#include <string>
#include <vector>

#include "base/Log.h"
#include "common/storage/PersistentStorage.h"

namespace Common {

/// Entities of one kind by their Id, in a persistent storage: each under "_e_", the kind's prefix and its id; the set
/// of these keys under "_k_" and the prefix. Earlier versions stored them so too. Main thread only.
template <class T>
class EntityStore {
 public:
  EntityStore(Ref<IPersistentStorage> storage, std::string prefix)
      : _storage(std::move(storage)), _prefix(std::move(prefix)) {
    if (auto keys = Restore<std::vector<std::string>>("_k_" + _prefix)) _keys = {keys->begin(), keys->end()};
  }

  /// Writes it at once; true when its id is new. The next run finds it only after Save.
  bool Store(const T& entity) {
    auto key = KeyOfId(entity.Id);
    _storage->StoreData(key, entity);
    return _keys.insert(key).second;
  }
  /// False when there was none.
  bool Delete(const std::string& id) {
    auto key = KeyOfId(id);
    if (!_keys.erase(key)) return false;
    _storage->RemoveData(key);
    return true;
  }
  std::optional<T> Get(const std::string& id) const {
    auto key = KeyOfId(id);
    return _keys.contains(key) ? Restore<T>(key) : std::nullopt;
  }
  std::vector<T> GetAll() const {
    std::vector<T> all;
    for (auto& key : _keys) {
      if (auto entity = Restore<T>(key)) all.push_back(std::move(*entity));
    }
    return all;
  }
  /// Writes which entities there are.
  void Save() { _storage->StoreData("_k_" + _prefix, std::vector<std::string>(_keys.begin(), _keys.end())); }

 private:
  std::string KeyOfId(const std::string& id) const { return "_e_" + _prefix + id; }

  /// A damaged entry counts as missing.
  template <class V>
  std::optional<V> Restore(const std::string& key) const {
    try {
      return _storage->RestoreData<V>(key);
    } catch (const JsonError&) {
      GetLogger<EntityStore>()->Warning("Damaged: " + key, std::current_exception());
      return std::nullopt;
    }
  }

  Ref<IPersistentStorage> _storage;
  std::string _prefix;
  std::set<std::string> _keys;
};

}  // namespace Common
