// Seconds: 150
// Runs: 4
#include "tests/LevelPlayer.h"

/// Closes a game at each frame from `begin` until `hasEnded`. The runs share the frames.
static void CloseAtEveryFrame(auto begin, auto hasEnded) {
  constexpr int kRuns = 4;
  constexpr double kFrame = 1 / 60.;
  int frames = 0;
  {
    LevelPlayer game;
    for (begin(game); !hasEnded(game); ++frames) {
      REQUIRE(frames < 1200);
      game.Play(kFrame);
    }
  }
  const char* run = std::getenv("TEST_RUN");
  for (int last = run ? std::atoi(run) - 1 : 0; last <= frames; last += run ? kRuns : 1) {
    CAPTURE(last);
    LevelPlayer game;
    begin(game);
    for (int frame = 0; frame < last; ++frame) game.Play(kFrame);
  }
}

TEST_CASE("the game can be closed at every frame of its start") {
  CloseAtEveryFrame([](LevelPlayer&) {}, [](LevelPlayer& game) { return game.IsOnMap(); });
}

TEST_CASE("the game can be closed at every frame of a level's start") {
  auto level = [] { return FindRunning<Features::Playfield::RootPlayFieldState>(*RootController::Instance()); };
  auto enterLevel = [&](LevelPlayer& game) {
    game.WaitForMap();
    game.TapStone(game.CurrentLevel());
    game.PlayUntil("the popup", [&] { return game.FindButton("Play"); });
    game.Play(1);
    Engine::Click(game.FindButton("Play")->Owner());
    for (int frames = 0; !level(); ++frames, game.Play(1 / 60.)) REQUIRE(frames < 600);
  };
  CloseAtEveryFrame(enterLevel, [&](LevelPlayer&) { return level()->CurrentState() == ControllerState::Running; });
}
