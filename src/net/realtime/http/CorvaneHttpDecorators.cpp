/*
 * Puts two layers around an HTTP client, each with the same Send as the client it wraps. One ends
 * a request that takes too long and turns the time-out into a CorvaneHttpException; the other
 * repeats a request that failed with such an exception. The factory puts the time limit inside the
 * repeats, so each attempt gets the full limit and a timed-out attempt can be repeated.
 * Cancellation and the statuses from 400 to 499 go straight to the caller.
 */
#include "net/realtime/http/CorvaneHttpDecorators.h"

#include "net/realtime/shared/Tasks.h"

namespace Corvane::Http {

TimeoutCorvaneHttpClientDecorator::TimeoutCorvaneHttpClientDecorator(Ref<ICorvaneHttpClient> target, int timeoutMs)
    : _target(std::move(target)), _timeoutMs(timeoutMs) {
  _log.Debug("Created with timeout: '{} ms'", timeoutMs);
}

Task<Ref<void>> TimeoutCorvaneHttpClientDecorator::Send(CorvaneHttpRequest request, DtoType answer,
                                                        CancellationToken token) {
  _log.Debug("Execute '{} {}' with '{}' ms timeout", request.Method, request.MaskedUri(), _timeoutMs);
  try {
    // The target gets the token that ProduceWithTimeout passes in, not the caller's own, so that
    // the limit can reach the request.
    auto send = [&](CancellationToken limited) { return _target->Send(request, answer, limited); };
    auto content = co_await TimeoutHelpers::ProduceWithTimeout<Ref<void>>(send, _timeoutMs, token);
    _log.Debug("Executed '{} {}'", request.Method, request.MaskedUri());
    co_return content;
  } catch (const TimeoutException&) {
    // The retry layer catches only CorvaneHttpException, so the time-out has to become one here to
    // be repeated.
    throw CorvaneRequestTimeoutHttpException(
        Format("Request '{} {}' has been timed out after {} ms", request.Method, request.MaskedUri(), _timeoutMs));
  }
}

// A null observer is replaced by the base class, whose method does nothing, so Send can call it
// unchecked.
RetryCorvaneHttpClientDecorator::RetryCorvaneHttpClientDecorator(Ref<ICorvaneHttpClient> target, int retriesCount,
                                                                 int retryDelayMs,
                                                                 Ref<IRetryCorvaneHttpClientObserver> observer)
    : _target(std::move(target)),
      _retriesCount(retriesCount),
      _retryDelayMs(retryDelayMs),
      _observer(observer ? std::move(observer) : std::make_shared<IRetryCorvaneHttpClientObserver>()) {
  _log.Debug("Created with retries count:'{}' and retryDelay:'{} ms'", retriesCount, retryDelayMs);
}

Task<Ref<void>> RetryCorvaneHttpClientDecorator::Send(CorvaneHttpRequest request, DtoType answer,
                                                      CancellationToken token) {
  std::vector<std::exception_ptr> failures;
  for (int attempt = 1; attempt <= _retriesCount; ++attempt) {
    try {
      // The pause stands before a repeat and not after a failure, so none follows the last
      // attempt: 3 attempts with 1000 ms wait 2000 ms in all.
      if (!failures.empty()) {
        _observer->OnCorvaneHttpClientRetry(failures.back());
        co_await DelayMs(_retryDelayMs, token);
      }
      _log.Debug("Attempt {}", attempt);
      auto content = co_await _target->Send(request, answer, token);
      _log.Debug("Attempt {} finished successfully", attempt);
      co_return content;
    } catch (const OperationCanceled&) {
      if (token.IsCancelled()) _log.Debug("Retry has been cancelled");
      throw;
    } catch (const CorvaneHttpException&) {
      // The failure is stored before it is judged. If Judge throws, the exception leaves the loop,
      // as the handlers beside this one don't catch it.
      Judge(attempt, failures.emplace_back(std::current_exception()));
    }
  }
  throw CorvaneRetryHttpException(Format("All {} retries failed", _retriesCount), failures);
}

void RetryCorvaneHttpClientDecorator::Judge(int attempt, const std::exception_ptr& failure) const {
  auto* status = As<CorvaneStatusHttpException>(failure);
  if (!status) {
    // Failures without a status, such as a lost connection or a time-out, can be repeated.
    _log.Warn("Attempt {} failed with exception '{}'. Try again in ${} ms", attempt, FullTypeNameOf(failure),
              _retryDelayMs);
  } else if (IsClientError(status->HttpCode)) {
    // The original exception goes on, so a 404 reaches the caller as a status exception and not
    // inside a CorvaneRetryHttpException.
    _log.Debug("Attempt {} failed with http code '{}'. Rethrow exception", attempt, status->HttpCode);
    std::rethrow_exception(failure);
  } else {
    _log.Debug("Attempt {} failed with http code '{}'. Try again in ${} ms", attempt, status->HttpCode, _retryDelayMs);
  }
}

Ref<ICorvaneHttpClient> SystemNetCorvaneHttpClientFactory::Create() const {
  Ref<ICorvaneHttpClient> client = std::make_shared<SystemNetCorvaneHttpClient>(Source, Formatter);
  // A limit of zero or less adds no layer.
  if (Settings.TimeoutMs > 0) client = std::make_shared<TimeoutCorvaneHttpClientDecorator>(client, Settings.TimeoutMs);
  // The count includes the first attempt, so 1 needs no loop.
  if (Settings.RetriesCount <= 1) return client;
  return std::make_shared<RetryCorvaneHttpClientDecorator>(client, Settings.RetriesCount, Settings.RetryDelayMs,
                                                           Observer);
}

}  // namespace Corvane::Http
