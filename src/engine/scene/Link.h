#pragma once
#include <concepts>
#include <cstdint>
#include <vector>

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
  static bool IsAlive(std::uint32_t slot, std::uint32_t generation) { return Generations()[slot] == generation; }

 private:
  static std::vector<std::uint32_t>& Generations() {
    static std::vector<std::uint32_t> generations{0};
    return generations;
  }
  std::uint32_t _slot, _generation;
};

/// A task goes on after the thing it works with has gone. Counts as a cancellation, so it ends in silence.
class DestroyedObject : public OperationCanceled {
 public:
  const char* what() const noexcept override { return "A destroyed object is used."; }
};

/// What components hold of nodes and of each other. Owns nothing; reads as none once the object has ended.
template <class T>
class Link {
 public:
  using Type = T;
  Link() = default;
  Link(std::nullptr_t) {}
  Link(T* object) : _object(object) {
    if (!object) return;
    _slot = object->LifeOf().Slot();
    _generation = object->LifeOf().Generation();
  }
  Link(T& object) : Link(&object) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Link(const Link<U>& other) : Link(other.Get()) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Link(const Ref<U>& other) : Link(other.get()) {}

  T* Get() const { return _object && Life::IsAlive(_slot, _generation) ? _object : nullptr; }
  explicit operator bool() const { return Get(); }
  T* operator->() const {
    if (auto* object = Get()) return object;
    if (_object) throw DestroyedObject();
    throw InvalidOperation("A link that was never set is used.");
  }
  T& operator*() const { return *operator->(); }
  friend bool operator==(const Link& a, const Link& b) { return a.Get() == b.Get(); }

 private:
  T* _object = nullptr;
  std::uint32_t _slot = 0, _generation = 0;
};

}  // namespace Engine
