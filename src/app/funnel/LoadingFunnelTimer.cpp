/*
 * Measures time with one stopwatch for the whole program, as a sum of finished stretches plus the
 * one that runs now.
 */
#include "app/funnel/LoadingFunnelTimer.h"

#include "base/Errors.h"

namespace Common::LoadingFunnelTimer {

namespace {
using Time = std::chrono::steady_clock;
struct Stopwatch {
  Time::duration Counted{0};
  // Empty while paused; a new stopwatch runs at once.
  std::optional<Time::time_point> Running = Time::now();
  Time::duration Elapsed() const { return Counted + (Running ? Time::now() - *Running : Time::duration(0)); }
};
std::optional<Stopwatch> gStopwatch;
}  // namespace

void Initialize() {
  if (gStopwatch) throw Error("LoadingFunnelTimer has already been initialized.");
  gStopwatch.emplace();
}

std::int64_t GetElapsedTicks() {
  using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
  return gStopwatch ? std::chrono::duration_cast<Ticks>(gStopwatch->Elapsed()).count() : 0;
}

void OnPaused(bool isPaused) {
  // A notice that repeats the present state changes nothing.
  if (!gStopwatch || isPaused == !gStopwatch->Running) return;
  // Must come before Running is replaced, as Elapsed still reads the old stretch from it.
  gStopwatch->Counted = gStopwatch->Elapsed();
  gStopwatch->Running = isPaused ? std::nullopt : std::optional(Time::now());
}

void Dispose() { gStopwatch.reset(); }

}  // namespace Common::LoadingFunnelTimer
