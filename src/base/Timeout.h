#pragma once
#include "base/SharedTask.h"

/// Cancels the source when the time has passed, unless it is gone or cancelled before. Main thread only.
void CancelAfter(const CancellationSource& source, double seconds, Clock clock = Clock::Real);

/// Seconds that a screen waits for an answer before it goes on without it.
inline constexpr double kLongestWait = 5;

/// Ends as the task does, or with TimedOut when the time passes first. Then the task runs on, unless it heeds a token
/// of `work`, which is cancelled. Main thread only.
template <class T>
Task<T> WithTimeout(Task<T> task, double seconds = kLongestWait, Clock clock = Clock::Real,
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

namespace TaskDetail {
template <class S>
Task<> TellEnd(S shared, CompletionSource<> ended) {
  try {
    co_await shared;
  } catch (...) {  // the waiting task gets it from the shared one
  }
  ended.TrySetResult();
}
}  // namespace TaskDetail

/// Waits for a SharedTask or a CompletionSource; cancelled with the token, and then what it waited for runs on. Main
/// thread only.
template <class S>
auto WithToken(S shared, CancellationToken token) -> Task<decltype(shared.operator co_await().await_resume())> {
  token.ThrowIfCancelled();
  if (!shared.IsDone() && token.CanBeCancelled()) {
    CompletionSource<> ended;
    TaskDetail::TellEnd(shared, ended).Forget();
    auto cancelled = token.Register([ended] { ended.TrySetCanceled(); });
    co_await ended;
  }
  co_return co_await shared;
}

/// For a screen that waits for work which goes on without it: ends as the work does, with TimedOut when the time passes
/// first, or cancelled with the token. Main thread only.
template <class T>
Task<T> WaitInTime(Task<T> work, CancellationToken token, double seconds = kLongestWait) {
  return WithTimeout(WithToken(SharedTask<T>(std::move(work)), std::move(token)), seconds);
}
