#include "tests/Sight.h"

// Each run starts on the map at five levels, every other time with all lessons and events. A player who quits the game
// starts it again, on another network: its answers take up to 1.5 seconds. WILD_SEED=n taps in another way.
// Runs: 4
// Seconds: 700
TEST_CASE("ten minutes of wild tapping harm nothing") {
  constexpr double kFrame = 1 / 15., kLength = 600;  // coarse frames: it is about what happens, not how it looks
  constexpr int kLevels[4][5] = {
      {1, 14, 41, 95, 183}, {4, 21, 54, 103, 400}, {5, 25, 60, 132, 1000}, {12, 30, 74, 165, 5000}};
  int seed = WildSeed(0);
  std::set<std::string> met;
  int levels = 0;
  using enum GameTest::Form;
  auto form = Quiet;
  for (int level : kLevels[NumberFrom("TEST_RUN", 1) - 1]) {
    CAPTURE(level);
    Random random(level + 10'000 * seed);
    TestFolder folder;
    form = form == Quiet ? AsPlayersGetIt : Quiet;
    for (double time = 0; time < kLength;) {
      LevelPlayer game(folder.Path, {.Level = time == 0 ? level : 0}, form);
      using LocalServices::Fault;
      game.Services.Faults.push_back(
          {.Is = Fault::Kind::Delay, .Count = Fault::kAlways, .Delay = random.Next(0, 1500)});
      game.FrameSeconds = kFrame;
      // The drawing code meets every screen once, with lessons and events; small ones, since processors paint them.
      if (level == 41) game.Screen.Resize({320, 240});
      game.Screen.Drawing().DrawsEachFrame = level == 41;
      Weak<ControllerBase> last;
      for (; time < kLength && !Engine::Lifecycle::Current().IsQuitting(); time += kFrame) {
        game.Play(kFrame);
        if (auto runner = game.LevelRunner(); runner && runner != last.lock()) {
          last = runner;
          ++levels;
        }
        if (game.Screen.Drawing().DrawsEachFrame && random.Next(0, 50) == 0) REQUIRE(game.Screen.IsSameAsWhole());
        if (!RootController::Instance() || random.Next(0, 4)) continue;
        for (auto& state : RunningStates()) met.insert(state);
        TouchSomething(game, random);
      }
    }
  }
  CHECK(levels >= 5);  // 10 to 23 were seen
  for (std::string state :
       {"StorePopupState", "SettingsStateImplementation", "MapMenuState", "HarvestPopupStateImplementation"}) {
    CHECK_MESSAGE(met.contains(state), state);
  }
  MESSAGE(levels, " levels, ", met.size(), " kinds of states");
}
