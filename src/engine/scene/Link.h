#pragma once
#include <concepts>
#include <cstdint>

#include "base/Errors.h"
#include "base/Object.h"

namespace Engine {

/// Whether something lives: a number for each slot, raised when the one who had it ends. Main thread only.
class Life {
 public:
  Life();
  ~Life() { End(); }
  Life(const Life&) = delete;
  void End();
  std::uint32_t Slot() const { return _slot; }
  std::uint32_t Generation() const { return _generation; }  // 0: it has ended
  static bool IsAlive(std::uint32_t slot, std::uint32_t generation) { return gGenerations[slot] == generation; }

 private:
  static std::uint32_t* gGenerations;  // of all slots
  std::uint32_t _slot, _generation;
};

/// A task goes on after the thing it works with has gone. Counts as a cancellation, so it ends in silence.
class DestroyedObject : public OperationCanceled {
 public:
  const char* what() const noexcept override { return "A destroyed object is used."; }
};

/// The life of a component of which only an interface is known.
const Life& LifeOfInterface(const Object* whole);

/// What links to all types have in common.
class AnyLink {
 public:
  AnyLink() = default;
  template <class T>
    requires requires(T& object) { object.LifeOf(); }
  AnyLink(T& object) : AnyLink(&object, object.LifeOf()) {}

  /// Whether it was ever set, also when its object has ended since.
  bool IsSet() const { return _object; }
  bool IsAlive() const { return _object && Life::IsAlive(_slot, _generation); }
  std::uint32_t Slot() const { return _slot; }
  std::uint32_t Generation() const { return _generation; }
  const void* Address() const { return _object; }
  /// The same place in another object of the same class.
  void MoveTo(std::ptrdiff_t distance, const Life& life) {
    _object = static_cast<char*>(_object) + distance;
    _slot = life.Slot();
    _generation = life.Generation();
  }
  /// Two links are equal when they lead to the same thing, whether that lives or not.
  friend bool operator==(const AnyLink& a, const AnyLink& b) {
    return a._slot == b._slot && a._generation == b._generation;
  }

 protected:
  AnyLink(void* object, const Life& life) : _object(object), _slot(life.Slot()), _generation(life.Generation()) {}

  void* _object = nullptr;
  std::uint32_t _slot = 0, _generation = 0;
};

/// What components hold of nodes and of each other. Owns nothing; reads as none once the object has ended.
template <class T>
class Link : public AnyLink {
 public:
  using Type = T;
  Link() = default;
  Link(std::nullptr_t) {}
  Link(T* object) : AnyLink(object ? Link(*object) : Link()) {}
  Link(T& object) : AnyLink(&object, LifeFor(object)) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Link(const Link<U>& other) : Link(other.Get()) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Link(const Ref<U>& other) : Link(other.get()) {}

  T* Get() const { return IsAlive() ? static_cast<T*>(_object) : nullptr; }
  explicit operator bool() const { return Get(); }
  T* operator->() const {
    if (auto* object = Get()) return object;
    if (IsSet()) throw DestroyedObject();
    throw InvalidOperation("A link that was never set is used.");
  }
  T& operator*() const { return *operator->(); }
  friend bool operator==(const Link& a, const Link& b) { return a.Get() == b.Get(); }

 private:
  static const Life& LifeFor(const T& object) {
    if constexpr (requires { object.LifeOf(); }) {
      return object.LifeOf();
    } else {
      return LifeOfInterface(dynamic_cast<const Object*>(&object));
    }
  }
};

}  // namespace Engine
