#pragma once
#include <coroutine>

#include "base/FrameLoop.h"
#include "base/Task.h"

/// The threads for work that would hold up a frame. They start with the first work.
namespace Workers {
void Run(std::coroutine_handle<> work);
/// Blocks until nothing runs or waits there. For tests and the end of the program.
void WaitUntilIdle();
/// How the threads share the processor with others, the frame loop above all.
enum class Priority { Normal, BelowNormal };
void SetPriority(Priority priority);
}  // namespace Workers

/// co_await ToWorker(): goes on on a worker thread. Come back with co_await ToMainThread().
struct ToWorker {
  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<> waiting) const { Workers::Run(waiting); }
  void await_resume() const {}
};

/// The function's result, computed on a worker; the waiting task goes on on the main thread, also after a failure.
template <class F>
auto RunOnWorker(F work) -> Task<std::invoke_result_t<F&>> {
  TaskDetail::Outcome<std::invoke_result_t<F&>> outcome;
  co_await ToWorker();
  try {
    if constexpr (std::is_void_v<std::invoke_result_t<F&>>) {
      work();
    } else {
      outcome.Value.emplace(work());
    }
  } catch (...) {
    outcome.Failure = std::current_exception();
  }
  co_await ToMainThread();
  co_return outcome.Take();
}
