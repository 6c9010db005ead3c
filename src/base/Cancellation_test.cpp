/*
 * Pins down what callers of cancellation may rely on: the order of callbacks, how registrations
 * end, how linked sources follow their leaders, and timed cancellation. Time is moved by stepping
 * the main frame loop, while one test uses a real thread to provoke a race.
 */
#include <doctest/doctest.h>

#include "base/Timeout.h"

TEST_CASE("callbacks run inside the cancellation, in their order; one that is taken back does not") {
  std::string trace;
  CancellationSource source;
  auto token = source.Token();
  std::optional<CancellationRegistration> second;
  auto first = token.Register([&] {
    trace += "1";
    // Ends the second registration in the middle of Cancel, before its turn, so "2" is never
    // written.
    second.reset();
  });
  second.emplace(token.Register([&] { trace += "2"; }));
  auto third = token.Register([&] { throw InvalidOperation("third"); });
  auto fourth = token.Register([&] { trace += "4"; });
  // The exception is rethrown only after the remaining callbacks have run, hence the "4" in the
  // trace.
  CHECK_THROWS_WITH(source.Cancel(), "third");
  CHECK(trace == "14");
  auto late = token.Register([&] { trace += "5"; });
  CHECK(trace == "145");
  source.Cancel();
  CHECK(trace == "145");
}

TEST_CASE("the default token never cancels and can be told from one that has not yet") {
  CHECK(!CancellationToken().CanBeCancelled());
  CHECK(CancellationSource().Token().CanBeCancelled());
  CHECK(!CancellationSource().Token().IsCancelled());
}

TEST_CASE("a linked source follows each of its tokens, not the other way round") {
  CancellationSource a, b;
  // The default token in the middle has no state and is skipped.
  auto linked = CancellationSource::Linked({a.Token(), {}, b.Token()});
  auto other = CancellationSource::Linked({a.Token()});
  b.Cancel();
  CHECK(linked.IsCancelled());
  CHECK(!a.IsCancelled());
  CHECK(!other.IsCancelled());
  // Following a source that is already cancelled cancels at once.
  CHECK(CancellationSource::Linked({b.Token()}).IsCancelled());
}

TEST_CASE("a source cancels itself after a time, and a forgotten one leaves no timer") {
  CancellationSource source;
  CancelAfter(source, 0.2);
  CancelAfter(CancellationSource(), 1e9);
  FrameLoop::Main().Step(0.1);
  CHECK(!source.IsCancelled());
  FrameLoop::Main().Step(0.1);
  CHECK(source.IsCancelled());
#ifdef TRACK_TASKS
  CHECK(UnfinishedTasks().empty());
#endif
}

TEST_CASE("after a registration has ended its callback does not run, whichever thread cancels") {
  for (int i = 0; i < 300; ++i) {
    CancellationSource source;
    int calls = 0;  // unguarded: the thread sanitizer sees any call that comes too late
    std::thread canceller([source] { source.Cancel(); });
    {
      auto registration = source.Token().Register([&calls] { ++calls; });
    }
    // Read without a lock: the registration's destructor has waited for a call running on the
    // other thread.
    int seen = calls;
    canceller.join();
    CHECK(calls == seen);
  }
}

TEST_CASE("a token that is linked again in its own place still hears its first sources") {
  CancellationSource first, second, third;
  auto token = GetLinkedToken(first.Token(), second.Token());
  // Nobody but the callback registered with its leaders now holds the first linked state; without
  // that, first.Cancel() would not get through.
  token = GetLinkedToken(std::move(token), third.Token());
  first.Cancel();
  CHECK(token.IsCancelled());
}
