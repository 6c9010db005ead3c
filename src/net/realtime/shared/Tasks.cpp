/*
 * Implements waiting, cancelling and time-outs on the frame loop. Failures travel as values from
 * FailureOf, so the code can compare them with the state of the tokens before it chooses what to
 * throw. ExecuteWithTimeout wraps its action and hands it to RunWithTimeout, which waits through
 * WithCancellation; there TellEndOf and the token race to complete one shared source, and the
 * first wins.
 */
#include "net/realtime/shared/Tasks.h"

#include "base/Timeout.h"

namespace Corvane {

Task<> DelayMs(int milliseconds, CancellationToken token) {
  return Delay(milliseconds / 1000., std::move(token), Clock::Real);
}

void CancelAfterMs(const CancellationSource& source, int milliseconds) {
  if (milliseconds != kInfinite) CancelAfter(source, milliseconds / 1000.);
}

// The new source is in place before the old one is cancelled, so code set off by Cancel() already
// finds the new one.
CancellationToken RenewCancellationTokenSource(CancellationSource& location) {
  CancellationSource renewed;
  std::exchange(location, renewed).Cancel();
  return renewed.Token();
}

Task<std::exception_ptr> FailureOf(Task<> task) {
  try {
    co_await std::move(task);
  } catch (...) {
    co_return std::current_exception();
  }
  co_return nullptr;
}

static void LogFault(const std::exception_ptr& failure, const LogContext& logContext) {
  if (failure && !IsCancellation(failure))
    Logger("InternalTaskExtensions", logContext).Warn(failure, "Task is faulted");
}

Task<> WithAvoidUnobserved(Task<> task, LogContext logContext) {
  LogFault(co_await FailureOf(std::move(task)), logContext);
}

/// What a task has failed with, or none.
using TaskEnd = CompletionSource<std::exception_ptr>;

// When the source is already completed, the token has won and nobody awaits this task any more, so
// its failure can only be logged.
static Task<> TellEndOf(Task<> task, TaskEnd ended, LogContext logContext) {
  auto failure = co_await FailureOf(std::move(task));
  if (!ended.TrySetResult(failure)) LogFault(failure, logContext);
}

Task<> WithCancellation(Task<> task, LogContext logContext, CancellationToken token) {
  // A finished task gives its own result even if the token has been cancelled too.
  if (task.IsDone() || !token.CanBeCancelled()) co_return co_await std::move(task);
  TaskEnd ended;
  TellEndOf(std::move(task), ended, std::move(logContext)).Forget();
  auto cancelled = token.Register([ended] { ended.TrySetResult(std::make_exception_ptr(OperationCanceled())); });
  if (auto failure = co_await AwaitLater(ended)) std::rethrow_exception(failure);
}

// Works with two limits. With 500 ms, the linked token asks the producer to stop at 500, and
// patience stops waiting for it at 1500.
Task<> TimeoutHelpers::Detail::RunWithTimeout(Action producer, int timeoutMs, CancellationToken token) {
  constexpr int kExceptionThrowWindowMs = 1000;
  constexpr auto kTimedOut = "Corvane operation timed out";
  Logger log("TimeoutHelpers");
  log.Debug("Start ProduceWithTimeout");
  auto limit = CancellationSource::Linked({token});
  log.Debug("Set timeout in token to {} ms", timeoutMs);
  CancelAfterMs(limit, timeoutMs);
  log.Debug("Crete producer task");
  // Calling the producer inside a coroutine turns an exception thrown before it returns its task
  // into a failure of that task.
  auto producing = [](Action& start, CancellationToken limited) -> Task<> { co_await start(limited); }(producer,
                                                                                                       limit.Token());
  CancellationSource patience;
  log.Debug("Create delay task with {} ms timeout", timeoutMs + kExceptionThrowWindowMs);
  // Without the check, kInfinite would give -1 + 1000 = 999 ms, a limit where none was asked for.
  if (timeoutMs != kInfinite) CancelAfterMs(patience, timeoutMs + kExceptionThrowWindowMs);
  log.Debug("Wait for producer or timeout task");
  auto failure = co_await FailureOf(WithCancellation(std::move(producing), log.Context(), patience.Token()));
  log.Debug("First task received");
  if (IsCancellation(failure) && patience.IsCancelled()) {
    log.Debug("Producer ignores cancellation token. Throw timeout exception");
    throw TimeoutException(kTimedOut);
  }
  log.Debug("Await producer task");
  if (!failure) co_return log.Debug("Producer task completed");
  log.Debug("Producer completed with exception: {}", BuildReasonForException(failure));
  if (!IsCancellation(failure)) std::rethrow_exception(failure);
  log.Debug("Timeout helper operation cancelled");
  log.Debug("Throw exception: {}", BuildReasonForException(failure));
  // The order matters: the caller's cancellation also cancels the linked limit, so testing the
  // limit first would report it as a time-out. If neither has fired, the producer cancelled by
  // itself.
  if (token.IsCancelled()) std::rethrow_exception(failure);
  if (limit.IsCancelled()) throw TimeoutException(kTimedOut, failure);
  throw UnexpectedCancellationException(failure);
}

// Takes the action and the logger by value, because this task may outlive RunWithTimeout when the
// action ignores its token.
static Task<> AdaptAction(TimeoutHelpers::Action action, Logger log, CancellationToken token) {
  log.Debug("Start Adapter");
  co_await action(std::move(token));
  log.Debug("Finish Adapter");
}

Task<> TimeoutHelpers::ExecuteWithTimeout(Action action, int timeoutMs, CancellationToken token) {
  Logger log("TimeoutHelpers");
  log.Debug("Start ExecuteWithTimeout");
  co_await Detail::RunWithTimeout(std::bind_front(AdaptAction, action, log), timeoutMs, std::move(token));
  log.Debug("Finish ExecuteWithTimeout");
}

}  // namespace Corvane
