/*
 * Blocks the main thread on purpose and counts what the watchdog reports from its own thread.
 */
#include "engine/device/HangWatchdog.h"

#include <doctest/doctest.h>

#include "base/FrameLoop.h"

using namespace std::chrono_literals;

TEST_CASE("a frame loop that stands still is reported once, with its stack, but not in the background") {
  std::atomic<int> reports = 0;
  std::string description;
  Engine::HangWatchdog watchdog(50ms, [&](const std::string& text) {
    if (!reports) description = text;
    ++reports;
  });
  auto hangUntil = [&](int count) {
    // Waits 20 seconds at most for the report, then four more time-outs, in which a wrongly
    // repeated one would show.
    for (int i = 0; i < 2000 && reports < count; ++i) std::this_thread::sleep_for(10ms);
    std::this_thread::sleep_for(200ms);
  };
  hangUntil(1);
  REQUIRE(reports == 1);
  CHECK(std::ranges::count(description, '\n') > 3);

  watchdog.SetPaused(true);
  FrameLoop::Main().Step(0.01);
  std::this_thread::sleep_for(200ms);
  CHECK(reports == 1);

  watchdog.SetPaused(false);
  // A frame ends the first hang, so the next standstill counts as new.
  FrameLoop::Main().Step(0.01);
  hangUntil(2);
  CHECK(reports == 2);
}
