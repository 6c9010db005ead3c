/*
 * Checks the way to the workers and back, and the semaphore and the channel under tasks from
 * several threads. The exact totals at the end of the tests show that nothing was lost or done
 * twice.
 */
#include <doctest/doctest.h>

#include "base/AsyncSemaphore.h"
#include "base/Channel.h"
#include "base/RunToEnd.h"
#include "base/WhenAll.h"

TEST_CASE("work on a worker comes back to the main thread, also when it fails") {
  RunToEnd([]() -> Task<> {
    auto thread = co_await RunOnWorker([] { return std::this_thread::get_id(); });
    CHECK(thread != std::this_thread::get_id());
    CHECK(FrameLoop::IsMainThread());
    bool failed = false;
    try {
      // The exception is kept in the outcome until the task is back on the main thread, so the
      // handler below runs there as well.
      co_await RunOnWorker([] { throw InvalidOperation("worker"); });
    } catch (const InvalidOperation&) {
      failed = true;
    }
    CHECK(failed);
    CHECK(FrameLoop::IsMainThread());
  }());
}

TEST_CASE("an object whose last task ends on a worker dies on the main thread") {
  struct Loader : Object {
    bool& Gone;
    explicit Loader(bool& gone) : Gone(gone) {}
    ~Loader() override {
      CHECK(FrameLoop::IsMainThread());
      Gone = true;
    }
    Task<> Load() { co_await ToWorker(); }
  };
  for (int i = 0; i < 100; ++i) {
    bool gone = false;
    // The temporary pointer is gone after this statement; from then on the object lives only as
    // long as the task holds it.
    std::make_shared<Loader>(gone)->Load().Forget();
    // First the worker has to finish the task, then a step gives the main thread its turn to
    // destroy the object. How the two threads meet varies, hence the many rounds.
    Workers::WaitUntilIdle();
    FrameLoop::Main().Step(0.1);
    CHECK(gone);
  }
}

TEST_CASE("tasks that end on workers while they are awaited, dropped or kept") {
  std::atomic<int> results = 0, failures = 0, unobserved = 0;
  auto former = SetUnobservedFailureHandler([&](auto) { ++unobserved; });
  auto hop = [](int i) -> Task<std::string> {
    co_await ToWorker();
    if (i % 7 == 0) throw InvalidOperation("seventh");
    co_return std::to_string(i);
  };
  auto one = [&](int i) -> Task<> {
    auto task = hop(i);
    // Yielding for two tasks of three varies whether the worker is done before the task is awaited
    // or dropped.
    if (i % 3) std::this_thread::yield();
    if (i % 5 == 0) co_return;  // drops it
    try {
      if (!(co_await std::move(task)).empty()) ++results;
    } catch (const InvalidOperation&) {
      ++failures;
    }
  };
  std::vector<Task<>> all;
  for (int i = 0; i < 2100; ++i) all.push_back(one(i));
  RunToEnd(WhenAll(std::move(all)));
  // WhenAll doesn't wait for the dropped tasks, so their failures are all counted only once the
  // workers are idle.
  Workers::WaitUntilIdle();
  // Of 2100 tasks, 420 are dropped, and 60 of these fail unobserved, those divisible by 35. Of the
  // 1680 awaited, 300 - 60 = 240 fail and 1440 give a result.
  CHECK(results == 1440);
  CHECK(failures == 240);
  CHECK(unobserved == 60);
  // The handler refers to locals of this test and must not outlive them.
  SetUnobservedFailureHandler(former);
}

TEST_CASE("a semaphore lets its waiters in by turns, from a queue") {
  std::string trace;
  AsyncSemaphore semaphore;
  auto visit = [](AsyncSemaphore semaphore, std::string& trace, char name, CancellationToken token) -> Task<> {
    {
      auto place = co_await semaphore.Enter(token);
      trace += name;
    }
    trace += '.';  // before the next one comes in
  };
  CancellationSource source;
  // The test takes the place first, so that a, b and c have to queue.
  auto place = std::make_optional(RunToEnd(semaphore.Enter()));
  auto a = visit(semaphore, trace, 'a', {});
  auto b = visit(semaphore, trace, 'b', source.Token());
  auto c = visit(semaphore, trace, 'c', {});
  source.Cancel();
  place.reset();
  // Giving the place back doesn't run the next waiter on the spot; it goes on once the loop is
  // driven.
  CHECK(trace.empty());
  RunToEnd(std::move(c));
  // No 'b', as it was cancelled while it waited. The point before 'c' shows that the one who
  // leaves goes on to its next wait or end before the next comes in.
  CHECK(trace == "a.c.");
  CHECK_THROWS_AS(RunToEnd(std::move(b)), OperationCanceled);
}

TEST_CASE("a semaphore counts right on many threads") {
  AsyncSemaphore semaphore(3);
  std::atomic<int> inside = 0, most = 0, visits = 0;
  auto visit = [&](bool onWorker) -> Task<> {
    if (onWorker) co_await ToWorker();
    auto place = co_await semaphore.Enter();
    CHECK(FrameLoop::IsMainThread() == !onWorker);
    int now = ++inside;
    // Raises the maximum without a lock. A failed exchange loads the current value into seen, so
    // the loop ends when the value is stored or another thread has stored one at least as high.
    for (int seen = most; seen < now && !most.compare_exchange_weak(seen, now);) {
    }
    if (onWorker) std::this_thread::yield();
    --inside;
    ++visits;
  };
  std::vector<Task<>> all;
  // The remainder becomes a bool: 750 visits go to workers, and every fourth stays on the main
  // thread.
  for (int i = 0; i < 1000; ++i) all.push_back(visit(i % 4));
  RunToEnd(WhenAll(std::move(all)));
  CHECK(visits == 1000);
  CHECK(most <= 3);
}

TEST_CASE("a channel hands on every item in order, then ends or fails") {
  Channel<int> channel;
  auto sum = [](Channel<int> channel) -> Task<long> {
    long sum = 0;
    // The loop ends at the empty item that a closed channel gives. Comparing with the last item
    // finds swapped and repeated ones, which the sum alone would miss.
    for (int last = 0; auto item = co_await channel.Read(); last = *item) {
      CHECK(*item > last);
      sum += *item;
    }
    co_return sum;
  };
  auto read = sum(channel);
  RunToEnd(RunOnWorker([channel] {
    for (int i = 1; i <= 1000; ++i) channel.TryWrite(i);
    channel.TryClose();
  }));
  // 1000 * 1001 / 2 = 500500.
  CHECK(RunToEnd(std::move(read)) == 500'500);
  CHECK(!channel.TryWrite(1));

  Channel<int> broken;
  broken.TryWrite(1);
  broken.TryClose(std::make_exception_ptr(InvalidOperation("broken")));
  // What was written before the close is still read; the failure comes after it.
  CHECK(RunToEnd(broken.Read()) == 1);
  CHECK_THROWS_AS(RunToEnd(broken.Read()), InvalidOperation);

  CancellationSource source;
  // Nobody writes to this channel, so only the cancellation can end the read.
  auto waiting = Channel<int>().Read(source.Token());
  source.Cancel();
  CHECK_THROWS_AS(RunToEnd(std::move(waiting)), OperationCanceled);
}
