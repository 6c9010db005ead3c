#pragma once
#include <exception>
#include <optional>

#include "base/Errors.h"

/// What a controller's work came to: a value, a failure, or nothing.
template <class T>
struct ControllerResult {
  std::optional<T> Value;
  std::exception_ptr Failure;

  bool IsIncomplete() const { return !Value && !Failure; }
  /// The value; throws the failure itself, or that there is nothing.
  const T& Get(const char* incomplete = "Trying to get result of incomplete controller") const {
    if (Failure) std::rethrow_exception(Failure);
    if (!Value) throw InvalidOperation(incomplete);
    return *Value;
  }
};

template <class T>
struct IWithResult {
  virtual ~IWithResult() = default;
  /// Stays readable after the controller is disposed.
  virtual const ControllerResult<T>& Result() const = 0;
};
