#pragma once
#include <functional>
#include <optional>

#include "base/CompletionSource.h"
#include "base/FrameLoop.h"
#include "net/realtime/shared/Failures.h"
#include "net/realtime/shared/Logging.h"

// How the library waits. All of it runs on the main thread; times are milliseconds of the frame loop's real clock.

namespace Corvane {

/// As a time-out or an interval it sets no limit.
inline constexpr int kInfinite = -1;

Task<> DelayMs(int milliseconds, CancellationToken token = {});
void CancelAfterMs(const CancellationSource& source, int milliseconds);
/// Puts a new source in the place and cancels the one that stood there.
CancellationToken RenewCancellationTokenSource(CancellationSource& location);

/// co_await Later(): goes on in the same frame, once the running work has returned to the frame loop.
struct Later {
  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<> waiting) const { FrameLoop::Main().GoOn(waiting); }
  void await_resume() const {}
};

/// Ends as the source does, but never inside the call that completes it.
template <class T>
Task<std::conditional_t<std::is_same_v<T, Unit>, void, T>> AwaitLater(CompletionSource<T> source) {
  if (!source.IsDone()) {
    try {
      co_await source;
    } catch (...) {  // thrown below
    }
    co_await Later();
  }
  if constexpr (std::is_same_v<T, Unit>) {
    co_await source;
  } else {
    co_return co_await source;
  }
}

/// What the task fails with; none when it ends well.
Task<std::exception_ptr> FailureOf(Task<> task);
/// Ends with the task and never fails: a failure is logged as "Task is faulted".
Task<> WithAvoidUnobserved(Task<> task, LogContext logContext);
inline void AvoidUnobserved(Task<> task, const LogContext& logContext) {
  WithAvoidUnobserved(std::move(task), logContext).Forget();
}

/// Ends as the task does, or as cancelled when the token fires first. The task then runs on, and a failure is logged.
Task<> WithCancellation(Task<> task, LogContext logContext, CancellationToken token);

namespace Detail {
template <class T>
Task<> StoreResult(Task<T> task, Ref<std::optional<T>> result) {
  result->emplace(co_await std::move(task));
}
}  // namespace Detail

template <class T>
Task<T> WithCancellation(Task<T> task, LogContext logContext, CancellationToken token) {
  auto result = std::make_shared<std::optional<T>>();
  co_await WithCancellation(Detail::StoreResult(std::move(task), result), std::move(logContext), std::move(token));
  co_return std::move(**result);
}

namespace TimeoutHelpers {
using Action = std::function<Task<>(CancellationToken)>;

namespace Detail {
Task<> RunWithTimeout(Action producer, int timeoutMs, CancellationToken token);
}

/// Cancels the action when the time is over and fails with TimeoutException, a second later also when the action
/// ignores its token. A cancellation that nobody asked for becomes UnexpectedCancellationException.
Task<> ExecuteWithTimeout(Action action, int timeoutMs, CancellationToken token);

template <class T>
Task<T> ProduceWithTimeout(std::function<Task<T>(CancellationToken)> producer, int timeoutMs, CancellationToken token) {
  auto result = std::make_shared<std::optional<T>>();
  auto produce = [&](CancellationToken limited) { return Corvane::Detail::StoreResult(producer(limited), result); };
  co_await Detail::RunWithTimeout(produce, timeoutMs, std::move(token));
  co_return std::move(**result);
}
}  // namespace TimeoutHelpers

}  // namespace Corvane
