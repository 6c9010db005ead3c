#pragma once
#include <utility>

#include "ecs/Kinds.h"

namespace Common::Ecs {

class Context;

/// A set of components in a world, at most one of each kind. The worlds' own classes add the typed access.
///
/// Belongs to its context, which gives the place of a destroyed entity to a new one: hold it longer than a call only
/// in an EntityRef.
class Entity {
 public:
  Entity(const Entity&) = delete;

  bool Has(Kind kind) const { return _kinds.Has(kind); }
  const KindSet& Kinds() const { return _kinds; }
  /// Its number in its context, counted from 0 since the last reset. An undo copy has its original's, negated.
  int CreationIndex() const { return _creationIndex; }
  /// Its place in its context, for tables beside it. A later entity gets it again.
  std::uint32_t Slot() const { return _slot; }
  /// False once it is destroyed.
  bool IsEnabled() const { return _enabled; }

  void SetFlag(Kind kind, bool value) {
    if (Has(kind) == value) return;
    CheckEnabled(kind);
    ToggleFlag(kind);
  }
  void* Get(Kind kind) const {
    if (!Has(kind)) [[unlikely]]
      FailMissing(kind);
    return _columns[kind][_slot];
  }
  void Remove(Kind kind);

  /// Makes these kinds what they are in an undo copy: its components move here, and what it lacks goes.
  void TakeBack(Entity& copy, const KindSet& kinds);

  void Retain() { ++_retained; }
  void Release() {
    if (--_retained == 0) [[unlikely]]
      OnUnheld();
  }

 protected:
  Entity() = default;
  ~Entity() = default;

  /// Refuses what the entity already has.
  void CheckFree(Kind kind) const {
    if (!_enabled || Has(kind)) [[unlikely]]
      FailAdding(kind);
  }
  void CheckEnabled(Kind kind) const {
    if (!_enabled) [[unlikely]]
      FailAdding(kind);
  }
  /// A component to fill and put: a used one with old values, or a new one.
  void* TakeSpare(Kind kind) const;
  /// Adds it, or lets it take the place of the present one.
  void Put(Kind kind, void* component);

 private:
  friend class Context;
  friend class Group;
  [[noreturn]] void FailMissing(Kind kind) const;
  [[noreturn]] void FailAdding(Kind kind) const;
  void OnUnheld();
  void ToggleFlag(Kind kind);
  /// Null for a flag. For a kind that the entity doesn't have, it says nothing.
  void* ComponentOf(Kind kind) const { return _columns[kind] ? _columns[kind][_slot] : nullptr; }

  KindSet _kinds;
  void*** _columns = nullptr;  // the context's: by kind and slot, so that a walk over one kind stays in few cache lines
  Context* _context = nullptr;
  int _creationIndex = 0;
  std::uint32_t _slot = 0;
  std::uint32_t _retained = 0;
  bool _enabled = false;
  bool _isCopy = false;  // for undo: in no group, and nobody is told what happens to it
};

/// Keeps an entity's place from being reused, so that it can still be asked whether it IsEnabled. An undo copy lives as
/// long as these references. All of them end before the context does.
template <class E>
class EntityRef {
 public:
  EntityRef() = default;
  EntityRef(std::nullptr_t) {}
  EntityRef(E* entity) : EntityRef(entity, 0) {}
  EntityRef(E& entity) : EntityRef(&entity, 0) {}
  EntityRef(const EntityRef& other) : EntityRef(other._entity, 0) {}
  EntityRef(EntityRef&& other) noexcept : _entity(std::exchange(other._entity, nullptr)) {}
  EntityRef& operator=(EntityRef other) noexcept {
    std::swap(_entity, other._entity);
    return *this;
  }
  ~EntityRef() {
    if (_entity) _entity->Release();
  }

  E* Get() const { return static_cast<E*>(_entity); }
  E& operator*() const { return *Get(); }
  E* operator->() const { return Get(); }
  explicit operator bool() const { return _entity; }
  friend bool operator==(const EntityRef& a, const EntityRef& b) { return a._entity == b._entity; }

 private:
  EntityRef(Entity* entity, int) : _entity(entity) {
    if (_entity) _entity->Retain();
  }
  Entity* _entity = nullptr;  // not an E: components name classes that are only declared
};

}  // namespace Common::Ecs
