// A contest's board with as many players as the services send at most. Run it in the project's folder. The graphics
// driver is told to do nothing, so that the time is our own work.
#include <doctest/doctest.h>

#include "bench/IdleDriver.h"
#include "engine/app/Application.h"
#include "engine/ui/ScrollView.h"
#include "events/tournaments/api/TournamentLeaderboardView.h"
#include "tests/StateTest.h"

using namespace Features::Tournaments;

TEST_CASE("a board of 600 rows") {
  constexpr int kRows = 600, kFrames = 1200;
  Engine::Application::KeepLargeBlocks();
  IdleDriver driver;
  StateTest game;
  game.Screen.Resize({2340, 1080});
  game.Screen.Drawing().DrawsEachFrame = true;
  auto assets = game.Resolve<Common::IAssetProvider>();
  auto board = RunToEnd(assets->LoadAsync<TournamentLeaderboardView>("TournamentLeaderboardState", {}));
  auto row = RunToEnd(assets->LoadAsync<TournamentLeaderboardUserRowView>("TournamentLeaderboardRow", {}));
  auto selfRow = RunToEnd(assets->LoadAsync<TournamentLeaderboardSelfUserRowView>("TournamentLeaderboardSelfRow", {}));

  TournamentCompetitors competitors;
  std::vector<std::string> names;
  for (int i = 0; i < kRows; ++i) {
    auto& player = competitors.CompetitorsHolder.emplace_back();
    player.Rank = i + 1;
    player.Score = 10'000 - i;
    player.TournamentCompetitorReward.Rewards = {{Common::SkuId::Credits, 50'000 / (i + 1)},
                                                 {Common::SkuId::FreeWild, 2}};
    names.push_back("Player " + std::to_string(i));
  }
  competitors.SelfIndex = kRows / 2;

  game.Play(0.5);
  Engine::Link<TournamentLeaderboardView> view;
  auto open = [&] {
    view = board.MakeUnder(*game.Canvas());
    view->Setup({row, selfRow});
    view->ShowCompetitors(competitors, names);
    view->Show(true).Forget();
    FrameLoop::Main().Step(1 / 60.);
  };
  // The first picture of a process also makes the shaders and the glyphs, which the game has from its first screens.
  std::printf("the process's first picture: %.1f ms\n", MillisecondsOf(open));
  view->Owner().Destroy();
  game.Play(0.1);
  std::printf("opening: %.1f ms (goal: 50, three frames)\n", MillisecondsOf(open));

  auto& scroll = *view->Owner().GetBelow<Engine::ScrollView>();
  double scrolling = MillisecondsOf([&] {
    for (int frame = 0; frame < kFrames; ++frame) {
      scroll.SetNormalizedPosition(1, 1 - float(frame) / kFrames);
      FrameLoop::Main().Step(1 / 60.);
    }
  });
  std::printf("scrolling: %.2f ms a frame (goal: 2)\n", scrolling / kFrames);
  view->Owner().Destroy();
  game.Play(0.1);
}
