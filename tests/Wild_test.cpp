#include "base/Random.h"
#include "tests/LevelPlayer.h"

// Twenty seeds, side by side.
// Runs: 4
// Seconds: 200
TEST_CASE("ten minutes of wild tapping harm nothing") {
  constexpr double kFrame = 1 / 15., kLength = 600;  // coarse frames: it is about what happens, not how it looks
  const char* given = std::getenv("TEST_RUN");
  int first = given ? 5 * std::atoi(given) - 4 : 1;
  for (int seed = first; seed < first + 5; ++seed) {
    CAPTURE(seed);
    Random random(seed);
    LevelPlayer game;
    game.Screen.Drawing().DrawsEachFrame = seed == 1;  // so that the drawing code meets every screen once
    auto size = Engine::Screen::Size();
    int levels = 0;
    Ref<ControllerBase> last;
    for (double time = 0; time < kLength; time += kFrame) {
      Workers::WaitUntilIdle();
      FrameLoop::Main().Step(kFrame);
      if (auto level = game.LevelRunner(); level && level != last) last = level, ++levels;
      if (random.Next(0, 4)) continue;
      auto buttons = game.Screen.Scene.Root().AllBelow<Engine::Button>(Engine::Search::ActiveOnly);
      switch (random.Next(0, 40)) {
        case 0: game.Input.KeyDown(Engine::Key::Back); break;
        case 1:
          if (!buttons.empty()) Engine::Click(buttons[size_t(random.Next(0, int(buttons.size())))]->Owner());
          break;
        default: game.Input.Tap({random.Next(0, int(size.x)), random.Next(0, int(size.y))});
      }
    }
    CHECK(levels > 1);
  }
}
