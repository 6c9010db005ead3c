#pragma once
#include <functional>
#include <tuple>

#include "common/storage/EntityStore.h"

namespace Common {

/// Keeps entities of several kinds and writes their changes together. Reads give what was saved last. Each kind names
/// its share of the keys: `static constexpr auto kPrefix = "_a_";`. Main thread only.
template <class... T>
class PersistentStorageDataContext : public Object {
 public:
  PersistentStorageDataContext(const Ref<IPersistentStorage>& storage, const std::string& keysPath,
                               const std::string& entitiesPath)
      : _stores(EntityStore<T>(storage, T::kPrefix, entitiesPath, keysPath)...) {}

  template <class E>
  void Store(E entity) {
    _stored.push_back([this, entity = std::move(entity)] { Of<E>().Store(entity); });
  }
  /// Deletes it even if the same batch stores it.
  template <class E>
  void Delete(std::string id) {
    _deleted.push_back([this, id = std::move(id)] { Of<E>().Delete(id); });
  }

  template <class E>
  std::optional<E> Get(const std::string& id) const {
    return std::get<EntityStore<E>>(_stores).Get(id);
  }
  template <class E>
  std::vector<E> GetAll() const {
    return std::get<EntityStore<E>>(_stores).GetAll();
  }
  /// They stand in the order of the ids; missing ones are left out.
  template <class E>
  std::vector<E> GetAllByIds(const std::vector<std::string>& ids) const {
    std::vector<E> found;
    for (auto& id : ids) {
      if (auto entity = Get<E>(id)) found.push_back(std::move(*entity));
    }
    return found;
  }

  void Save() {
    auto stored = std::exchange(_stored, {}), deleted = std::exchange(_deleted, {});
    for (auto& change : stored) change();
    for (auto& change : deleted) change();
    std::apply([](auto&... store) { (store.Save(), ...); }, _stores);
  }
  /// Forgets the changes since the last Save.
  void Clear() { _stored.clear(), _deleted.clear(); }
  /// The files go at once.
  void DeleteAll() {
    Clear();
    std::apply([](auto&... store) { (store.DeleteAll(), ...); }, _stores);
  }

 private:
  template <class E>
  EntityStore<E>& Of() {
    return std::get<EntityStore<E>>(_stores);
  }

  std::tuple<EntityStore<T>...> _stores;
  std::vector<std::function<void()>> _stored, _deleted;
};

}  // namespace Common
