#pragma once
#include <concepts>
#include <utility>

#include "framework/controllers/ControllerEvent.h"

/// What a state is started with. Two are equal when their values are; values that cannot be compared are equal only to
/// themselves.
class StatePayload {
 public:
  StatePayload() = default;
  template <class T>
  explicit StatePayload(T value) {
    auto held = std::make_shared<const T>(std::move(value));
    if constexpr (std::equality_comparable<T>) {
      _equals = [](const void* a, const void* b) { return *static_cast<const T*>(a) == *static_cast<const T*>(b); };
    }
    if constexpr (std::derived_from<T, ControllerEvent>) {
      _event = held.get();
    } else if constexpr (requires { static_cast<const ControllerEvent*>(held->get()); }) {
      _event = held->get();
    }
    _value = std::move(held);
  }

  bool operator==(const StatePayload& other) const {
    return _value == other._value || (_equals && _equals == other._equals && _equals(_value.get(), other._value.get()));
  }
  /// The payload as a request of this class, or none.
  template <class E>
  const E* As() const {
    return _event ? _event->As<E>() : nullptr;
  }

 private:
  Ref<const void> _value;
  bool (*_equals)(const void*, const void*) = nullptr;
  const ControllerEvent* _event = nullptr;
};
