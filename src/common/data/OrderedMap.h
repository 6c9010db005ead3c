#pragma once
#include "base/Fields.h"

namespace Common {

/// A small map that keeps the order in which its keys came: servers send rewards in the order in which they are shown.
template <class K, class V>
class OrderedMap {
 public:
  using key_type = K;
  using mapped_type = V;
  using value_type = std::pair<K, V>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<value_type> entries) {
    for (auto& [key, value] : entries) (*this)[key] = value;
  }

  V* Find(const K& key) {
    auto found = std::ranges::find(_entries, key, &value_type::first);
    return found == _entries.end() ? nullptr : &found->second;
  }
  const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool Contains(const K& key) const { return Find(key) != nullptr; }
  /// Added at the end when it is missing.
  V& operator[](const K& key) {
    if (auto* found = Find(key)) return *found;
    return _entries.emplace_back(key, V()).second;
  }
  bool Remove(const K& key) {
    return std::erase_if(_entries, [&](auto& entry) { return entry.first == key; }) > 0;
  }

  size_t size() const { return _entries.size(); }
  bool empty() const { return _entries.empty(); }
  void clear() { _entries.clear(); }
  auto begin() { return _entries.begin(); }
  auto end() { return _entries.end(); }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }
  bool operator==(const OrderedMap&) const = default;

 private:
  std::vector<value_type> _entries;
};

}  // namespace Common

template <class K, class V>
struct TypeOf<Common::OrderedMap<K, V>> : TypeOfMap<Common::OrderedMap<K, V>> {};
