/*
 * Keeps values in a list and maps each key to its place there, so that a lookup or removal needs
 * no walk. The two containers change together.
 */
#pragma once
#include <list>
#include <unordered_map>

#include "base/Errors.h"

namespace Corvane {

/// Values in the order in which they came, each found and removed by its key at once.
template <class TKey, class TValue>
class HashedLinkedList {
 public:
  void Add(const TKey& key, TValue value) {
    // Tested before the insertion, because the list would already hold the value by the time the
    // map refused a duplicate key.
    if (ContainsKey(key)) throw ArgumentError("An item with the same key has already been added.", "key");
    _nodes.emplace(key, _values.insert(_values.end(), std::move(value)));
  }
  bool ContainsKey(const TKey& key) const { return _nodes.contains(key); }
  const TValue* TryGetValue(const TKey& key) const { return ContainsKey(key) ? &*_nodes.at(key) : nullptr; }
  const TValue* First() const { return _values.empty() ? nullptr : &_values.front(); }
  bool Remove(const TKey& key) {
    // The extracted node still holds the list position, so one lookup serves both containers. It
    // is empty for an unknown key.
    auto entry = _nodes.extract(key);
    if (entry) _values.erase(entry.mapped());
    return !entry.empty();
  }
  void Clear() {
    _nodes.clear();
    _values.clear();
  }

 private:
  // List iterators stay valid while other elements come and go, so the map can keep them.
  std::list<TValue> _values;
  std::unordered_map<TKey, typename std::list<TValue>::iterator> _nodes;
};

}  // namespace Corvane
