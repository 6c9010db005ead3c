// The map in the whole game. Run it in the project's folder. The graphics driver is told to do nothing, so that the
// time is our own work.
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "bench/IdleDriver.h"
#include "engine/app/Application.h"
#include "tests/MapPlayer.h"

namespace {
int LongestMap() {
  return std::ranges::max(std::views::iota(0, int(kLastMapIndex) + 1), {},
                          [](int map) { return GameConstants::CalculateProgressPerMap(MapIndex(map)); });
}
}  // namespace

TEST_CASE("the longest map") {
  constexpr int kFrames = 1200;
  Engine::Application::KeepLargeBlocks();
  IdleDriver driver;
  LogCapture log;  // a deal that misses its bounds is of no concern here
  MapPlayer game;
  game.StandAtCrop(GetEndCropIndexFromAssets(MapIndex(LongestMap())));
  game.Screen.Resize({2340, 1080});
  game.Screen.Drawing().DrawsEachFrame = true;
  game.Play(1);

  double scrolling = MillisecondsOf([&] {
    for (int frame = 0; frame < kFrames; ++frame) {
      game.Scroll().JumpTo(game.Scroll().Width() * float(frame) / kFrames);
      FrameLoop::Main().Step(1 / 60.);
    }
  });
  std::printf("scrolling: %.2f ms a frame (goal: 2), %d quads\n", scrolling / kFrames,
              int(game.Screen.Drawing().Last().Quads));

  game.KnowAllModes();
  game.StandAtCrop(GetEndCropIndexFromAssets(MapIndex(LongestMap())));
  game.WaitForLevel();
  game.World().isPlayfieldCleared(true);
  game.World().isRequestFinish(true);
  game.Press("Next");
  double entering = MillisecondsOf(
      [&] { game.PlayUntil("the map", [&] { return FindRunning<MapStateMachine>(*RootController::Instance()); }); });
  std::printf("coming back from a level: %.0f ms of work (goal: 300)\n", entering);
}
