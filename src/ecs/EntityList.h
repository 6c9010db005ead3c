#pragma once
#include <iterator>
#include <vector>

#include "ecs/Entity.h"

namespace Common::Ecs {

/// Entities in the order in which they came. May change while it is walked: an entity that has left is skipped, a new
/// one is met the next time.
class EntityList {
 public:
  template <class E>
  class Iterator {
   public:
    explicit Iterator(const EntityList& list) : _list(list), _at(list._first), _end(list._members.size()) {
      ++_list._walks;
      Skip();
    }
    ~Iterator() { --_list._walks; }
    Iterator(const Iterator&) = delete;

    E& operator*() const { return static_cast<E&>(*_list._members[_at]); }
    Iterator& operator++() {
      ++_at;
      Skip();
      return *this;
    }
    bool operator==(std::default_sentinel_t) const { return _at >= _end; }

   private:
    void Skip() {
      while (_at < _end && !_list._members[_at]) ++_at;
    }
    const EntityList& _list;
    std::size_t _at, _end;
  };

  int Count() const { return _count; }
  bool IsEmpty() const { return _count == 0; }
  /// None when it is empty.
  Entity* First() const { return _count ? _members[_first] : nullptr; }

  /// Returns true when the places of earlier members have changed.
  bool Append(Entity& entity) {
    bool moved = _members.size() == _members.capacity() && 2 * _count < int(_members.size()) && CloseHoles();
    _members.push_back(&entity);
    ++_count;
    return moved;
  }
  std::size_t LastPlace() const { return _members.size() - 1; }
  /// Searches for the entity, which has to be a member.
  std::size_t PlaceOf(const Entity& entity) const {
    return std::size_t(std::ranges::find(_members.begin() + std::ptrdiff_t(_first), _members.end(), &entity) -
                       _members.begin());
  }
  void RemoveAt(std::size_t place) {
    _members[place] = nullptr;
    if (--_count == 0 && !_walks) {
      _members.clear();
      _first = 0;
    } else if (place == _first) {
      while (_first < _members.size() && !_members[_first]) ++_first;
    }
  }
  /// The members with the holes between them, which are null.
  const std::vector<Entity*>& Places() const { return _members; }

 private:
  bool CloseHoles();

  std::vector<Entity*> _members;
  std::size_t _first = 0;  // of the first member
  int _count = 0;
  mutable int _walks = 0;  // while one goes on, no member changes its place
};

/// The same as what its world makes: `for (auto& card : cards)`.
template <class E>
class EntitiesOf {
 public:
  explicit EntitiesOf(const EntityList& list) : _list(&list) {}
  EntityList::Iterator<E> begin() const { return EntityList::Iterator<E>(*_list); }
  std::default_sentinel_t end() const { return {}; }
  int Count() const { return _list->Count(); }
  bool IsEmpty() const { return _list->IsEmpty(); }
  E* First() const { return static_cast<E*>(_list->First()); }

 private:
  const EntityList* _list;
};

}  // namespace Common::Ecs
