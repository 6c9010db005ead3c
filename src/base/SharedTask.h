#pragma once
#include "base/CompletionSource.h"
#include "base/FrameLoop.h"

/// A task's result, also where it has none.
template <class T>
using ResultOrUnit = std::conditional_t<std::is_void_v<T>, Unit, T>;

namespace TaskDetail {
/// When the task has ended, gives its result to `give` or its failure to the source, on the main thread. A failure that
/// comes after the source's completion counts as one that nobody awaits.
template <class T, class R, class F>
Task<> PassOn(Task<T> task, CompletionSource<R> source, F give) {
  std::optional<ResultOrUnit<T>> result;
  std::exception_ptr failure;
  try {
    if constexpr (std::is_void_v<T>) {
      co_await std::move(task);
      result.emplace();
    } else {
      result.emplace(co_await std::move(task));
    }
  } catch (...) {
    failure = std::current_exception();
  }
  co_await ToMainThread();
  if (!failure) {
    give(std::move(*result));
  } else if (!source.TrySetException(failure)) {
    std::rethrow_exception(failure);
  }
}
}  // namespace TaskDetail

/// A task that several await, before or after its end. Each gets a copy of the result. Main thread only.
template <class T = void>
class SharedTask {
  using Result = ResultOrUnit<T>;

 public:
  SharedTask(Task<T> task) {
    TaskDetail::PassOn(std::move(task), _source, [source = _source](Result result) {
      source.TrySetResult(std::move(result));
    }).Forget();
  }
  bool IsDone() const { return _source.IsDone(); }
  auto operator co_await() const { return _source.operator co_await(); }

 private:
  CompletionSource<Result> _source;
};
