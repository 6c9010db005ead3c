#include "base/Random.h"
#include "tests/LevelPlayer.h"

static void TouchSomething(LevelPlayer& game, Random& random) {
  auto size = Engine::Screen::Size();
  switch (random.Next(0, 40)) {
    case 0: return game.Input.KeyDown(Engine::Key::Back);
    case 1: {
      auto buttons = game.Screen.Scene.Root().AllBelow<Engine::Button>(Engine::Search::ActiveOnly);
      if (!buttons.empty()) Engine::Click(buttons[size_t(random.Next(0, int(buttons.size())))]->Owner());
      return;
    }
    case 2: {  // chance alone seldom leads from the map into a level
      auto* stone = game.IsOnMap() ? game.Stone(game.CurrentLevel()) : nullptr;
      if (!stone) return;
      stone->levelView().View->OnClick();
      game.Play(2);
      if (auto* play = game.Find("_playBtn")) Engine::Click(*play);
      return;
    }
    default: game.Input.Tap({random.Next(0, int(size.x)), random.Next(0, int(size.y))});
  }
}

// Twenty seeds, side by side. A player who quits the game starts it again.
// Runs: 4
// Seconds: 400
TEST_CASE("ten minutes of wild tapping harm nothing") {
  constexpr double kFrame = 1 / 15., kLength = 600;  // coarse frames: it is about what happens, not how it looks
  const char* given = std::getenv("TEST_RUN");
  int first = given ? 5 * std::atoi(given) - 4 : 1;
  for (int seed = first; seed < first + 5; ++seed) {
    CAPTURE(seed);
    Random random(seed);
    TestFolder folder;
    int levels = 0;
    for (double time = 0; time < kLength;) {
      LevelPlayer game(folder.Path);
      game.Screen.Drawing().DrawsEachFrame = seed == 1;  // so that the drawing code meets every screen once
      Ref<ControllerBase> last;
      for (; time < kLength && !Engine::Lifecycle::Current().IsQuitting(); time += kFrame) {
        Workers::WaitUntilIdle();
        FrameLoop::Main().Step(kFrame);
        if (auto level = game.LevelRunner(); level && level != last) last = level, ++levels;
        if (random.Next(0, 4) == 0) TouchSomething(game, random);
      }
    }
    CHECK(levels > 1);
  }
}
