// What a frame of a level costs, from the first card dealt to the last one turned over. The driver takes every call and
// draws nothing.
#define DOCTEST_CONFIG_IMPLEMENT
#include <cstdio>
#include <cstdlib>

#include "tests/LevelScene.h"

using namespace Features::Playfield;

/// Of this thread, so that a busy machine doesn't count. In milliseconds.
static double WorkingTime() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) * 1e3 + double(now.tv_nsec) * 1e-6;
}

int main() {
  constexpr double kMost = 4;  // milliseconds
  FrameLoop::Main();
  SetMinimumLogLevel(LogLevel::Warning);
  LevelScene level(Board(), {2340, 1080});
  level.Drawing().DrawsEachFrame = true;
  level.Step(60);
  setenv("GALLIUM_NOOP", "1", 1);

  std::vector<double> times;
  while (level.World().hasUnfoldStatesQueue()) {
    Workers::WaitUntilIdle();
    double start = WorkingTime();
    FrameLoop::Main().Step(1 / 60.);
    times.push_back(WorkingTime() - start);
  }
  std::ranges::sort(times);
  double middle = times[times.size() / 2], slow = times[times.size() * 95 / 100];
  std::printf("%zu frames: %.2f ms in the middle, 95%% within %.2f ms, longest %.2f ms\n", times.size(), middle, slow,
              times.back());
  return slow > kMost;
}
