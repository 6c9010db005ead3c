// How often a player has to touch the screen before the first move: at a level with all events on, and back at it five
// weeks later, twice. Then the same before each level of a new player. STORY_LEVEL=25 takes one level; STORY_LOG=1
// prints every touch.
#include "tests/Newcomer.h"

namespace {
struct Returning : Newcomer {
  using Newcomer::Newcomer;
  int StepsToFirstMove(Diary& diary) {
    diary.Steps = 0;
    GoOnUntil([this] { return _hasMoved; });
    return diary.Steps;
  }

 private:
  void MakeMove() override {
    _hasMoved = true;
    Newcomer::MakeMove();
  }
  bool _hasMoved = false;
};

void LeaveForWeeks(Newcomer& game) {
  constexpr int kDaysAway = 35;
  game.GoOnUntil([&] { return !game.LevelRunner() || game.IsPlaying(); });
  game.Services.Skip(kDaysAway);
  game.Play(game.FrameSeconds);
}
/// The second time another season of the farm has begun.
void CountReturns(Diary& diary, const TestFolder& folder) {
  for (auto* time : {"back", "back again"}) {
    Returning game(diary, folder.Path);
    int level = game.LevelNumber(), steps = game.StepsToFirstMove(diary);
    std::printf("%s at level %d: %d touches\n", time, level, steps);
    LeaveForWeeks(game);
  }
}
}  // namespace

TEST_CASE("before the first move") {
  constexpr int kLevels[] = {14, 25, 60, 120, 200}, kRounds = 5;
  auto* asked = std::getenv("STORY_LEVEL");
  for (int level : kLevels) {
    if (asked && std::atoi(asked) != level) continue;
    TestFolder folder;
    Diary diary;
    {
      Returning game(diary, folder.Path, {.Level = level});
      std::printf("level %d: %d touches\n", level, game.StepsToFirstMove(diary));
      for (int round = 0; round < kRounds; ++round) game.PlayRound();
      LeaveForWeeks(game);
    }
    CountReturns(diary, folder);
  }
}

TEST_CASE("before each level") {
  constexpr int kLast = 31;
  TestFolder folder;
  Diary diary;
  {
    Newcomer game(diary, folder.Path);
    while (game.LevelNumber() <= kLast) {
      diary.Steps = 0;
      game.GoOnUntil([&] { return game.IsPlaying(); });
      std::printf("level %d: %d touches before it\n", game.LevelNumber(), diary.Steps);
      game.GoOnUntil([&] { return !game.LevelRunner() || game.World().isRequestFinish(); });
    }
    LeaveForWeeks(game);
  }
  CountReturns(diary, folder);
}
