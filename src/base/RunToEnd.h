#pragma once
#include "base/FrameLoop.h"
#include "base/Workers.h"

/// For tests: steps the frame loop until the task has ended, and gives its result.
template <class A>
auto RunToEnd(A task, int frames = 10'000) {
  for (; !task.IsDone(); --frames) {
    if (!frames) throw TimedOut();
    Workers::WaitUntilIdle();
    FrameLoop::Main().Step(1 / 60.);
  }
  auto ended = std::move(task).operator co_await();
  ended.await_ready();
  return ended.await_resume();
}
