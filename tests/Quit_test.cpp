// Seconds: 60
// Runs: 4
#include "tests/LevelPlayer.h"

TEST_CASE("the game can be closed at every frame of its start") {
  constexpr int kRuns = 4;
  constexpr double kFrame = 1 / 60.;
  int frames = 0;
  for (LevelPlayer game; !game.IsOnMap(); ++frames) {
    REQUIRE(frames < 1200);
    game.Play(kFrame);
  }
  const char* run = std::getenv("TEST_RUN");
  for (int last = run ? std::atoi(run) - 1 : 0; last <= frames; last += run ? kRuns : 1) {
    CAPTURE(last);
    GameTest game;
    for (int frame = 0; frame < last; ++frame) game.Play(kFrame);
  }
}
