#include <doctest/doctest.h>

#include "app/lifecycle/ApplicationLifecycleNotifier.h"
#include "app/lifecycle/TickerProvider.h"
#include "base/LogCapture.h"
#include "engine/app/Lifecycle.h"

using namespace Common;

TEST_CASE("it ticks once a second of game time, also after a listener has failed") {
  auto& loop = FrameLoop::Main();
  auto pass = [&](double seconds) {
    for (int i = 0; i < int(seconds * 10); ++i) loop.Step(0.1);
  };
  auto ticker = std::make_shared<TickerProvider>();
  int ticks = 0;
  auto broken = ticker->TickElapsed.Subscribe([] { throw Error("broken"); });
  auto counting = ticker->TickElapsed.Subscribe([&] { ++ticks; });
  LogCapture log;
  ticker->Initialize().Forget();
  pass(0.9);
  CHECK(ticks == 0);
  pass(2.5);
  CHECK(ticks == 3);
  CHECK(log.Lines(LogLevel::Error).size() == 3);
  broken.Dispose();
  loop.TimeScale = 2;
  pass(2);
  CHECK(ticks == 7);
  loop.TimeScale = 0;
  pass(3);
  loop.TimeScale = 1;
  CHECK(ticks == 7);
  ticker = nullptr;
  pass(2);
  CHECK(ticks == 7);
  CHECK(loop.IsIdle());
}

TEST_CASE("what happens to the application is logged and told") {
  auto& lifecycle = Engine::Lifecycle::Current();
  lifecycle.Reset();
  LogCapture log;
  ApplicationLifecycleNotifier notifier;
  std::vector<bool> pauses;
  auto listening = notifier.ApplicationPauses.Subscribe([&](bool paused) { pauses.push_back(paused); });
  lifecycle.SetPaused(true);
  lifecycle.SetPaused(false);
  CHECK(pauses == std::vector<bool>{true, false});
  CHECK(log.Lines().size() == 4);  // the focus goes and comes back too
  lifecycle.Reset();
}
