#pragma once
#include <optional>
#include <string>
#include <vector>

#include "base/Errors.h"

namespace Corvane {

/// A cancellation that says why, and may hold what led to it.
class CanceledException : public OperationCanceled {
 public:
  explicit CanceledException(std::string message, std::exception_ptr inner = nullptr)
      : _message(std::move(message)), _inner(std::move(inner)) {}
  const char* what() const noexcept override { return _message.c_str(); }
  const std::exception_ptr& Inner() const { return _inner; }

 private:
  std::string _message;
  std::exception_ptr _inner;
};

class UnexpectedCancellationException : public CanceledException {
 public:
  explicit UnexpectedCancellationException(std::exception_ptr inner)
      : CanceledException("Operation is cancelled, but cancellation token has not been requested", std::move(inner)) {}
};

class TimeoutException : public Error {
  using Error::Error;
};

/// Base of the failures of transports and protocols.
class CommunicationException : public Error {
  using Error::Error;
};

class NoNetworkConnectionException : public CommunicationException {
  using CommunicationException::CommunicationException;
};

class CorvaneConnectionException : public Error {
  using Error::Error;
};

class UnexpectedCorvaneException : public Error {
  using Error::Error;
};

/// Marks a failure that stands for several attempts.
class IRetryException {
 public:
  explicit IRetryException(std::vector<std::exception_ptr> failures) : RetryExceptions(std::move(failures)) {}
  std::vector<std::exception_ptr> RetryExceptions;  ///< oldest first
};

/// A Base whose cause is the aggregate of all attempts.
template <class Base>
class RetryFailure : public Base, public IRetryException {
 public:
  RetryFailure(const std::string& message, const std::vector<std::exception_ptr>& failures)
      : Base(message, std::make_exception_ptr(AggregateError(failures))), IRetryException(failures) {}
};

class CorvaneRetryConnectionException : public RetryFailure<CorvaneConnectionException> {
  using RetryFailure::RetryFailure;
};

class CorvaneValidationException : public Error {
  using Error::Error;
};

namespace ValidationHelpers {
template <class T>
void NotNull(const std::optional<T>& value, const std::string& fieldName) {
  if (!value) throw CorvaneValidationException("Field '" + fieldName + "' is null");
}
void NotBlank(const std::optional<std::string>& value, const std::string& fieldName);
}  // namespace ValidationHelpers

/// The cause of an error or a cancellation; none without one.
std::exception_ptr InnerOf(const std::exception_ptr& failure);
std::exception_ptr GetRootException(std::exception_ptr failure);
/// "Corvane.TimeoutException"
std::string FullTypeNameOf(const std::exception_ptr& failure);
/// The classes and messages of a failure and its causes, in one line.
std::string BuildReasonForException(const std::exception_ptr& failure);

}  // namespace Corvane
