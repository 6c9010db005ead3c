/*
 * Checks how tasks are combined, timed out and shared. Delays counted in frames fix the order in
 * which the tasks end, so the tests can tell exactly who finishes first and how long a wait takes.
 */
#include "base/WhenAll.h"

#include <doctest/doctest.h>

#include "base/RunToEnd.h"
#include "base/Timeout.h"
#include "base/UnobservedFailures.h"

namespace {
/// Ends after so many frames; 0 fails.
Task<int> After(int frames, int result) {
  co_await DelayFrames(frames);
  if (!result) throw InvalidOperation("after " + std::to_string(frames));
  co_return result;
}

// Counts the frames until the task ends, well or with InvalidOperation; other exceptions pass
// through. The task is made by the call inside, after the first frame number is read, so its start
// is counted too.
template <class T>
int FramesOf(T run) {
  auto& loop = FrameLoop::Main();
  long begin = loop.Frame();
  try {
    RunToEnd(run());
  } catch (const InvalidOperation&) {
  }
  return int(loop.Frame() - begin);
}
}  // namespace

TEST_CASE("waiting for all gives the results in the order of the tasks") {
  // The second task ends two frames earlier, yet its result stays second.
  CHECK(RunToEnd(WhenAll(TaskList(After(3, 1), After(1, 2)))) == std::vector{1, 2});
  CHECK(RunToEnd(WhenAllOrFirstFailure(TaskList(After(3, 1), After(1, 2)))) == std::vector{1, 2});
  CHECK(RunToEnd(WhenAllOrFirstFailure(std::vector<Task<int>>())).empty());
}

TEST_CASE("one form waits for every task before it fails, the other does not; no failure is lost") {
  UnobservedFailures failures;
  auto tasks = [] { return TaskList(After(4, 1), After(3, 0), After(2, 0)); };
  CHECK(FramesOf([&] { return WhenAll(tasks()); }) == 4);
  // WhenAll awaits in list order, so it meets "after 3" first and throws that one. "after 2"
  // failed earlier in time but is met later, and goes to the handler.
  CHECK(failures.Messages == std::vector<std::string>{"after 2"});
  CHECK(FramesOf([&] { return WhenAllOrFirstFailure(tasks()); }) == 2);
  // The wait ended at frame 2 with "after 2", which FramesOf caught. One more frame lets the task
  // of 3 frames fail, and as the outcome is already settled, its failure goes to the handler.
  FrameLoop::Main().Step(0.1);
  CHECK(failures.Messages == std::vector<std::string>{"after 2", "after 3"});
}

TEST_CASE("the first of several tasks wins, the losers run on") {
  int ended = 0;
  auto count = [](int frames, int& ended) -> Task<> {
    co_await DelayFrames(frames);
    ++ended;
  };
  CHECK(RunToEnd(WhenAny(TaskList(count(3, ended), count(2, ended)))).Index == 1);
  CHECK(ended == 1);
  // The loser needs its third frame. It also writes to a local of this test, so it has to end
  // before the test does.
  FrameLoop::Main().Step(0.1);
  CHECK(ended == 2);
}

TEST_CASE("a time-out is no cancellation") {
  CancellationSource work;
  CHECK_THROWS_AS(RunToEnd(WithTimeout(Delay(10, work.Token()), 0.1, Clock::Scaled, work)), TimedOut);
  CHECK(work.IsCancelled());
  // The source was cancelled by the time-out above, so the delay ends as cancelled and the wait
  // passes that on rather than TimedOut.
  CHECK_THROWS_AS(RunToEnd(WithTimeout(Delay(10, work.Token()), 0.1)), OperationCanceled);
  CHECK(RunToEnd(WithTimeout(After(2, 7), 10)) == 7);
  FrameLoop::Main().Step(0.1);
  FrameLoop::Main().Step(0.1);
#ifdef TRACK_TASKS
  CHECK(UnfinishedTasks().empty());
#endif
}

TEST_CASE("several await one task, also after its end") {
  SharedTask<int> shared = After(2, 5);
  auto wait = [](SharedTask<int> shared) -> Task<int> { co_return co_await shared; };
  auto first = wait(shared);
  CHECK(RunToEnd(wait(shared)) == 5);
  // This waiter was there before the other, and the one end of the shared task has served both.
  CHECK(first.IsDone());
  CHECK(RunToEnd(wait(shared)) == 5);
}
