#pragma once
#include <memory>
#include <unordered_map>

#include "ecs/EntityList.h"

namespace Common::Ecs {

/// Finds the entities of a context by a number in their component of one kind.
class EntityIndex {
 public:
  enum class Keys {
    Unique,  ///< at most one entity has it; small numbers from 0 on
    Shared,
  };
  using KeyOf = int (*)(const void* component);

  EntityIndex(Keys keys, KeyOf keyOf) : _keys(keys), _keyOf(keyOf) {}

  /// Finds the one entity of a unique key, if there is any.
  Entity* Find(int key) const { return unsigned(key) < _unique.size() ? _unique[unsigned(key)] : nullptr; }
  /// Gives all entities of a shared key. The list may change while it is walked.
  const EntityList& With(int key) const {
    auto found = _shared.find(key);
    return found != _shared.end() ? found->second : _none;
  }

  /// False for a unique key that another entity has.
  bool Accepts(const Entity& entity, const void* component) const;
  void Add(Entity& entity, const void* component);
  void Remove(Entity& entity);

 private:
  Keys _keys;
  KeyOf _keyOf;
  std::vector<int> _keyOfSlot;  // a component may have changed in place since it was added
  std::vector<Entity*> _unique;
  std::unordered_map<int, EntityList> _shared;  // an empty list waits for the next one with its key
  EntityList _none;
};

/// An index by the field of a component: MakeIndex<&IdComponent::Id>(EntityIndex::Keys::Unique).
template <auto Field>
std::unique_ptr<EntityIndex> MakeIndex(EntityIndex::Keys keys) {
  return std::make_unique<EntityIndex>(keys, [](const void* component) {
    return [component]<class C>(int C::* field) { return static_cast<const C*>(component)->*field; }(Field);
  });
}

}  // namespace Common::Ecs
