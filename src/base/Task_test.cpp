/*
 * Fixes the order in which tasks start, wait, resume and release what they hold, and where their
 * failures end up. Cases that care about order note events in gTrace, which they clear first, and
 * compare the whole trace. Waits for a frame end only when a case steps the main loop, directly or
 * through RunToEnd.
 */
#include <doctest/doctest.h>

#include "base/CompletionSource.h"
#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "base/UnobservedFailures.h"

namespace {
std::vector<std::string> gTrace;

/// Says when it goes.
struct Goes {
  std::string Name;
  explicit Goes(std::string name) : Name(std::move(name)) {}
  Goes(Goes&&) = default;
  ~Goes() {
    // The check keeps moved-from objects quiet, so that a name is reported once however often it
    // is passed on.
    if (!Name.empty()) gTrace.push_back("~" + Name);
  }
};

struct AwaitedPopup : Object {
  Goes Mark{"popup"};
  virtual Task<int> Close(Goes) {
    co_await NextFrame();
    co_return 1;
  }
};
struct BigPopup : AwaitedPopup {
  Task<int> Close(Goes argument) override {
    // The qualified name avoids virtual dispatch, which would lead back into this override.
    int shown = co_await AwaitedPopup::Close(std::move(argument));
    co_await NextFrame();
    co_return shown + 10;
  }
};

Task<int> FailDeep(int depth) {
  if (!depth) {
    co_await NextFrame();
    throw InvalidOperation("boom");
  }
  co_return 1 + co_await FailDeep(depth - 1);
}
}  // namespace

TEST_CASE("a task runs at once up to its first wait") {
  gTrace.clear();
  auto run = []() -> Task<> {
    gTrace.push_back("begin");
    co_await NextFrame();
    gTrace.push_back("end");
  };
  auto task = run();
  gTrace.push_back("after the call");
  FrameLoop::Main().Step(0.1);
  CHECK(gTrace == std::vector<std::string>{"begin", "after the call", "end"});
}

TEST_CASE("a task lets go of its arguments and its object before its caller goes on") {
  gTrace.clear();
  RunToEnd([]() -> Task<> {
    Ref<AwaitedPopup> popup = std::make_shared<BigPopup>();
    auto closing = popup->Close(Goes("argument"));
    // From here on only the Owner of the waiting tasks keeps the popup alive.
    popup = nullptr;
    gTrace.push_back("result " + std::to_string(co_await std::move(closing)));
  }());
  // The base's task ends first and its frame takes the argument along; the popup goes with the
  // outer task's Owner, before the waiter resumes. The result is 1 + 10.
  CHECK(gTrace == std::vector<std::string>{"~argument", "~popup", "result 11"});
}

TEST_CASE("an object may keep its own finished task") {
  struct Keeper : Object {
    Goes Mark{"keeper"};
    Task<> Mine;
    Task<> Work(bool waits) {
      if (waits) co_await NextFrame();
    }
  };
  gTrace.clear();
  for (bool waits : {false, true}) {
    auto keeper = std::make_shared<Keeper>();
    // The task's Owner holds the keeper and the keeper holds the task, so an ending task must give
    // up its Owner to break the circle. Without a wait this happens inside the call. With one, the
    // keeper dies during the task's final step, and Mine detaches the very frame that is ending.
    keeper->Mine = keeper->Work(waits);
  }
  FrameLoop::Main().Step(0.1);
  CHECK(gTrace.size() == 2);
}

TEST_CASE("a failure passes through every wait; unawaited ones reach the handler, cancellations do not") {
  UnobservedFailures failures;
  CHECK_THROWS_WITH_AS(RunToEnd(FailDeep(50)), "boom", InvalidOperation);
  CHECK(failures.Messages.empty());
  FailDeep(2).Forget();
  {
    auto dropped = FailDeep(0);
  }
  CancellationSource source;
  Delay(100, source.Token()).Forget();
  source.Cancel();
  FrameLoop::Main().Step(0.1);
  // One comes from the forgotten chain, one from the task dropped at the end of its scope; the
  // cancelled delay adds none.
  CHECK(failures.Messages == std::vector<std::string>{"boom", "boom"});
}

TEST_CASE("neither long chains nor many finished tasks need the stack") {
  struct Chain {
    static Task<> Wait(int length) {
      if (length) {
        co_await Wait(length - 1);
      } else {
        co_await NextFrame();
      }
    }
    static Task<int> Same(int value) { co_return value; }
    static Task<long> Sum() {
      long sum = 0;
      // Same has already ended when it is awaited, so the loop goes on without suspending.
      for (int i = 0; i < 300'000; ++i) sum += co_await Same(1);
      co_return sum;
    }
  };
  // The calls nest on the way in, but each ending task hands over its waiter's handle instead of
  // resuming it in a nested call.
  RunToEnd(Chain::Wait(3000));
  CHECK(RunToEnd(Chain::Sum()) == 300'000);
}

TEST_CASE("the first completion wins, waiters go on in their order and may end the source") {
  UnobservedFailures failures;
  gTrace.clear();
  auto source = std::make_unique<CompletionSource<int>>();
  auto wait = [](CompletionSource<int> source, std::string name) -> Task<> {
    gTrace.push_back(name + std::to_string(co_await source));
  };
  auto first = wait(*source, "a");
  auto second = wait(*source, "b");
  // This closure is gone after the statement while its coroutine still waits, so the source comes
  // as a parameter and not as a capture.
  auto ending = [](std::unique_ptr<CompletionSource<int>>& source) -> Task<> {
    co_await *source;
    source = nullptr;
  }(source);
  // A copy shares the completion and can still be asked once `ending` has destroyed the original.
  auto again = *source;
  // All three waiters go on inside this call, and the last one destroys the object it was made on.
  CHECK(source->TrySetResult(1));
  CHECK(!again.TrySetResult(2));
  CHECK(!again.TrySetCanceled());
  CHECK(gTrace == std::vector<std::string>{"a1", "b1"});
  CHECK(ending.IsDone());

  CompletionSource<int>().TrySetException(std::make_exception_ptr(InvalidOperation("unseen")));
  CHECK(failures.Messages == std::vector<std::string>{"unseen"});
}

TEST_CASE("a frame goes from update to update; each wait names its point and clock") {
  gTrace.clear();
  auto& loop = FrameLoop::Main();
  auto at = [](FramePoint point, std::string name) -> Task<> {
    co_await NextFrame({}, point);
    gTrace.push_back(name);
  };
  auto draw = at(FramePoint::BeforeDraw, "draw");
  auto update = at(FramePoint::Update, "update");
  auto late = at(FramePoint::LateUpdate, "late");
  loop.Step(0.1);
  // The waits were begun in another order: a step passes late update and drawing before it comes
  // to the next update.
  CHECK(gTrace == std::vector<std::string>{"late", "draw", "update"});

  loop.TimeScale = 0;
  auto game = Delay(0.2);
  auto frames = Delay(0.2, {}, Clock::Unscaled);
  auto real = Delay(0.2, {}, Clock::Real);
  // Sleep counts for the real clock but not for the unscaled one, which has seen 0.1 of its 0.2
  // after the next step.
  loop.Sleep(0.2);
  loop.Step(0.1);
  CHECK(real.IsDone());
  CHECK(!frames.IsDone());
  loop.Step(0.1);
  CHECK(frames.IsDone());
  CHECK(!game.IsDone());
  // The game delay has not advanced at scale 0, so it still needs two steps of 0.1.
  loop.TimeScale = 1;
  loop.Step(0.1);
  loop.Step(0.1);
  CHECK(game.IsDone());
}

TEST_CASE("work that fails keeps neither the frame nor other work from running") {
  auto& loop = FrameLoop::Main();
  LogCapture log;
  UnobservedFailures failures;
  int ran = 0;
  auto fails = loop.Attach(FramePoint::Update, [] { throw InvalidOperation("attached"); });
  auto works = loop.Attach(FramePoint::Update, [&] { ++ran; });
  loop.Post([] { throw InvalidOperation("posted"); });
  loop.Post([&] { ++ran; });
  loop.Step(0.1);
  CHECK(ran == 2);
  // The failures take different routes: the attached one is logged, the posted one goes to the
  // unobserved-failure handler.
  CHECK(log.Lines(LogLevel::Error).size() == 1);
  CHECK(failures.Messages == std::vector<std::string>{"posted"});
}
