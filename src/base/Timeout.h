#pragma once
#include "base/SharedTask.h"

/// Cancels the source when the time has passed, unless it is gone or cancelled before. Main thread only.
void CancelAfter(const CancellationSource& source, double seconds, Clock clock = Clock::Real);

/// Ends as the task does, or with TimedOut when the time passes first. Then the task runs on, unless it heeds a token
/// of `work`, which is cancelled. Main thread only.
template <class T>
Task<T> WithTimeout(Task<T> task, double seconds, Clock clock = Clock::Real,
                    std::optional<CancellationSource> work = std::nullopt) {
  using Result = ResultOrUnit<T>;
  CompletionSource<Result> first;
  TaskDetail::PassOn(std::move(task), first, [first](Result result) {
    first.TrySetResult(std::move(result));
  }).Forget();
  CancellationSource timer;
  if (!first.IsDone()) CancelAfter(timer, seconds, clock);
  auto passed = timer.Token().Register([first, work] {
    if (first.TrySetException(std::make_exception_ptr(TimedOut())) && work) work->Cancel();
  });
  if constexpr (std::is_void_v<T>) {
    co_await first;
  } else {
    co_return co_await first;
  }
}
