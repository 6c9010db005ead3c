#pragma once
#include <exception>
#include <stdexcept>
#include <string>
#include <vector>

/// A failure that callers handle. It may hold the failure that led to it.
class Error : public std::runtime_error {
 public:
  explicit Error(const std::string& message, std::exception_ptr inner = nullptr)
      : std::runtime_error(message), _inner(std::move(inner)) {}
  const std::exception_ptr& Inner() const { return _inner; }

 private:
  std::exception_ptr _inner;
};

/// Work that ended because it was no longer wanted. Not an error: nothing reports it.
class OperationCanceled : public std::exception {
 public:
  const char* what() const noexcept override { return "The operation was canceled."; }
};

/// An operation that is not possible in the object's present state.
class InvalidOperation : public Error {
  using Error::Error;
};

class ArgumentError : public Error {
 public:
  ArgumentError(const std::string& message, std::string argument)
      : Error(message + " (Parameter '" + argument + "')"), Argument(std::move(argument)) {}
  const std::string Argument;
};

class ArgumentNull : public ArgumentError {
 public:
  explicit ArgumentNull(std::string argument) : ArgumentError("Value cannot be null.", std::move(argument)) {}
};

class ArgumentOutOfRange : public ArgumentError {
 public:
  ArgumentOutOfRange(std::string argument, std::string value, const std::string& message = "The value is out of range.")
      : ArgumentError(message, std::move(argument)), Value(std::move(value)) {}
  const std::string Value;
};

/// A number that its place cannot hold.
class OverflowError : public Error {
 public:
  OverflowError() : Error("The value is too large or too small.") {}
};

class ObjectDisposed : public InvalidOperation {
 public:
  explicit ObjectDisposed(const std::string& object)
      : ObjectDisposed(object, "Cannot access a disposed object. Object name: '" + object + "'.") {}
  ObjectDisposed(std::string object, const std::string& message) : InvalidOperation(message), Name(std::move(object)) {}
  const std::string Name;
};

class InvalidCast : public Error {
  using Error::Error;
};

class TimedOut : public Error {
 public:
  TimedOut() : Error("The operation has timed out.") {}
};

/// Several failures at once.
class AggregateError : public Error {
 public:
  explicit AggregateError(std::vector<std::exception_ptr> errors);
  const std::vector<std::exception_ptr> Errors;
};

/// The failure as a T, or none. It lives as long as the pointer that holds it.
template <class T>
T* As(const std::exception_ptr& failure) {
  if (!failure) return nullptr;
  try {
    std::rethrow_exception(failure);
  } catch (T& found) {
    return &found;
  } catch (...) {
    return nullptr;
  }
}

inline bool IsCancellation(const std::exception_ptr& failure) { return As<OperationCanceled>(failure) != nullptr; }

/// What it says, without its inner causes.
std::string MessageOf(const std::exception_ptr& failure);
/// Its class, what it says, and the same of every inner cause: for the log.
std::string DescribeFailure(const std::exception_ptr& failure);
