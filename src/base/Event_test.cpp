/*
 * Tests what an event does when handlers end things, come, go or fail while it is being raised,
 * and how tasks work as handlers or wait for it. Traces and counters show which handlers ran.
 */
#include "base/Event.h"

#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "base/LogCapture.h"
#include "base/NextOf.h"

namespace {
struct ClickedScreen : Object {
  Subscription OnClicked;
  std::function<void()> Close;
  int Clicks = 0;
  void Click(int) {
    if (Close) Close();
    ++Clicks;  // the sanitizer sees it when the screen is gone
  }
  Task<> ClickSlowly(int) {
    co_await NextFrame();
    ++Clicks;
  }
};
}  // namespace

TEST_CASE("a handler may end its own object, its subscription and the event") {
  auto clicked = std::make_unique<Event<int>>();
  auto screen = std::make_shared<ClickedScreen>();
  Weak<ClickedScreen> seen = screen;
  screen->OnClicked = clicked->Subscribe(screen.get(), &ClickedScreen::Click);
  screen->Close = [&] {
    screen->OnClicked.Dispose();
    // The running call still holds the owner, so this drops only the test's reference, and Click
    // can still write to Clicks.
    screen = nullptr;
    // The walk has its own reference to the handler list, which therefore outlives the event.
    clicked = nullptr;
  };
  (*clicked)(1);
  CHECK(seen.expired());
}

TEST_CASE("handlers that come and go during a call") {
  Event<> event;
  std::string trace;
  Subscription second, late;
  auto first = event.Subscribe([&] {
    trace += "1";
    second.Dispose();
    // The trace is exactly "1" only in the first round. In the second it is "131" here, so no
    // further handler is added.
    if (trace == "1") late = event.Subscribe([&] { trace += "L"; });
  });
  second = event.Subscribe([&] { trace += "2"; });
  auto third = event.Subscribe([&] { trace += "3"; });
  event();
  CHECK(trace == "13");
  event();
  CHECK(trace == "1313L");
}

TEST_CASE("an owner that is gone is skipped; what a handler holds goes with its subscription") {
  Event<int> event;
  auto held = std::make_shared<int>();
  auto screen = std::make_shared<ClickedScreen>();
  auto subscription = event.Subscribe(screen.get(), &ClickedScreen::ClickSlowly);
  auto holder = event.Subscribe([held](int) {});
  event(1);
  // Resumes the task that the event started, which counts its click only after the next frame.
  FrameLoop::Main().Step(0.1);
  CHECK(screen->Clicks == 1);
  screen = nullptr;
  event(1);
  holder.Dispose();
  // No call was running, so Dispose released the handler's copy at once and only the test's own is
  // left.
  CHECK(held.use_count() == 1);
}

TEST_CASE("a handler that fails doesn't keep the others from being called") {
  LogCapture log;
  Event<int> event;
  int sum = 0;
  auto first = event.Subscribe([&](int n) { sum += n; });
  auto failing = event.Subscribe([](int) { throw Error("broken"); });
  auto last = event.Subscribe([&](int n) { sum += 10 * n; });
  event.SafeInvoke(2);
  // The first handler adds 2 and the last adds 20.
  CHECK(sum == 22);
  CHECK(log.Lines(LogLevel::Error) == std::vector<std::string>{"[Global] Error in the handler"});
}

TEST_CASE("a task waits for the next time an event is raised") {
  Event<int> event;
  std::string notes;
  // The closure is passed by value, so the waiting task keeps its captures in its own frame.
  auto note = [&](this auto, CancellationToken token) -> Task<> {
    try {
      co_await NextOf(event, token);
      notes += "raised ";
    } catch (OperationCanceled&) {
      notes += "cancelled ";
    }
  };
  CancellationSource source;
  note({}).Forget();
  note(source.Token()).Forget();
  source.Cancel();
  // This token is cancelled before the task starts, so its wait ends without an event.
  note(source.Token()).Forget();
  CHECK(notes == "cancelled cancelled ");
  event(1);
  event(2);
  CHECK(notes == "cancelled cancelled raised ");
  CHECK_FALSE(event.HasSubscribers());
}
