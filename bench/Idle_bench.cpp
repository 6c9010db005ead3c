// What the game costs while nobody touches it, on a computer without a graphics card: the map, then a level. Run it in
// the project's folder; LP_NUM_THREADS=1 leaves the processors' waiting for each other out.
#include <doctest/doctest.h>
#include <epoxy/gl.h>

#include <ctime>

#include "base/LogCapture.h"
#include "engine/app/Application.h"
#include "tests/MapPlayer.h"

namespace {
double ProcessorSeconds() {
  timespec time;
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

void Measure(GameTest& game, const char* what) {
  constexpr int kSeconds = 10, kFrames = 60;
  constexpr double kMost = 1;  // processor
  for (Engine::vec2 size : {Engine::vec2(1280, 720), Engine::vec2(2340, 1080)}) {
    game.Screen.Resize(size);
    game.Screen.Drawing().DrawsEachFrame = true;
    game.Play(1);
    int pictures = game.Screen.Drawing().Pictures();
    double start = ProcessorSeconds();
    for (int frame = 0; frame < kSeconds * kFrames; ++frame) FrameLoop::Main().Step(1. / kFrames);
    glFinish();
    std::printf("%s at %.0fx%.0f: %.2f processors (goal: %.0f), %d pictures a second\n", what, size.x, size.y,
                (ProcessorSeconds() - start) / kSeconds, kMost,
                (game.Screen.Drawing().Pictures() - pictures) / kSeconds);
    CHECK(game.Screen.IsSameAsWhole());
    game.Screen.Drawing().DrawsEachFrame = false;
  }
}
}  // namespace

TEST_CASE("nobody touches anything") {
  Engine::Application::KeepLargeBlocks();
  LogCapture log;
  MapPlayer game;
  game.StandAtCrop(3);
  game.Play(3);
  Measure(game, "the map");
  game.KnowAllModes();
  game.WaitForLevel();
  game.Play(10);
  Measure(game, "a level");
}
