// Seconds: 500
#include "tests/MapPlayer.h"
#include "tests/Newcomer.h"

namespace {
/// Fails the test for each view that is shown without a template.
class NoGreyBoxes {
 public:
  NoGreyBoxes() : _former(SetLogSinks({})) {
    auto sinks = _former;
    sinks.push_back(std::make_shared<Sink>());
    SetLogSinks(sinks);
  }
  ~NoGreyBoxes() { SetLogSinks(_former); }

 private:
  struct Sink : ILogSink {
    void Write(const LogEntry& entry) override {
      if (entry.Category == "GreyBox") FAIL_CHECK("a grey box: ", std::string(entry.Text));
    }
  };
  std::vector<Ref<ILogSink>> _former;
};

/// What is played from one start of the game until it is closed.
struct Sitting {
  int UntilLevel;
  double HoursAway;  ///< afterwards
  bool IsOffline = false;
  bool EndsInLevel = false;
};
constexpr Sitting kSittings[] = {{3, 0.1, false, true}, {9, 2},        {12, 1, true}, {16, 14}, {27, 3},
                                 {36, 20, false, true}, {44, 5, true}, {50, 1, true}, {63, 26}, {76, 4},
                                 {88, 72, false, true}, {100, 0}};
}  // namespace

// STORY_LEVEL=100 plays all of it.
TEST_CASE("a new player finds the way from an empty folder through the first levels, without buying anything") {
  auto* asked = std::getenv("STORY_LEVEL");
  int goal = asked ? std::atoi(asked) : 18;
  NoGreyBoxes noGreyBoxes;
  TestFolder folder;
  Diary diary;
  std::pair<int, std::int64_t> left;  // level and credits
  for (auto& sitting : kSittings) {
    if (left.first >= goal) break;
    CAPTURE(sitting.UntilLevel);
    LocalServices::Options options;
    if (sitting.IsOffline) options.Faults.insert("offline");
    Newcomer game(diary, folder.Path, options);
    if (left.first) {
      CHECK(game.LevelNumber() == left.first);
      CHECK(game.Player().Credits >= left.second);
    }
    while (game.LevelNumber() < std::min(sitting.UntilLevel, goal)) {
      REQUIRE(diary.Started < 5 * goal);
      game.PlayRound();
      game.GoOnUntil([&] { return !game.LevelRunner() || game.IsPlaying(); });
    }
    if (sitting.EndsInLevel) game.GoOnUntil([&] { return game.IsPlaying(); });
    CHECK(game.Services.Noted().CountCalls("android-api/transaction") == 0);
    left = {game.LevelNumber(), game.Player().Credits};
    game.Services.Skip(sitting.HoursAway / 24);
    game.Play(game.FrameSeconds);
  }
  MESSAGE("level ", left.first, ": won ", diary.Won, " of ", diary.Started, ", ", diary.Harvests, " harvests, ",
          diary.Waits, " waits, ", left.second, " credits, ", diary.Screens.size(), " screens");
  auto most = std::ranges::max_element(diary.Touches, {}, &std::pair<const int, int>::second);
  MESSAGE("at most ", most->second, " touches between \"Next\" and the first move, at level ", most->first);
  constexpr int kMostTouches = 8, kPrizesOfCrop = 7;  // which the player also picks at its end
  CHECK(most->second <= kMostTouches + kPrizesOfCrop);
  CHECK(diary.Harvests > 0);
  for (std::string window : {"PrivacyPolicyInitialPopup", "WelcomePopup", "CropUnlockedPopup"}) {
    CHECK_MESSAGE(std::ranges::any_of(diary.Screens, [&](auto& name) { return name.contains(window); }), window);
  }
}

TEST_CASE("a player who presses every cross still learns the farm, and then meets the deco store") {
  constexpr int kMostLevels = 6;
  TestFolder folder;
  Diary diary;
  Newcomer game(diary, folder.Path, {.Level = 28});
  auto hasMetStore = [&] {
    return std::ranges::any_of(diary.Screens, [](auto& name) { return name.contains("DecoStorePopup"); });
  };
  game.GoOnUntil([&] { return hasMetStore() || diary.Started > kMostLevels; });
  CHECK(hasMetStore());
}

TEST_CASE("a player without credits goes on after one harvest") {
  TestFolder folder;
  Diary diary;
  Newcomer game(diary, folder.Path, {.Level = 19});
  while (diary.Waits == 0) {  // whatever gifts it collects on the way are taken from it
    REQUIRE(diary.Started < 3);
    game.Resolve<Features::Harvest::IHarvestTimerController>()->ResetHarvestTimer();
    game.Player().Credits = game.Player().FreeRounds = 0;
    game.GoOn();
  }
  game.GoOnUntil([&] { return game.IsPlaying(); });
  CHECK(diary.Waits == 1);
}

TEST_CASE("on every crop a harvest pays for a level") {
  MapPlayer game;
  auto rewards = game.Resolve<Features::Harvest::IHarvestRewardsController>();
  auto modes = game.Resolve<Features::Modes::IModesFacade>();
  int lastCrop = GameConstants::GetLastIntegratedCrop();
  FinishCropsBefore(game, lastCrop, true);
  for (int crop = 0; crop <= lastCrop; ++crop) {
    CAPTURE(crop);
    auto harvest = rewards->GetTotalHarvestReward(crop, Features::Harvest::HarvestRewardCalculationStrategy::Regular);
    auto lastLevel = GetCropLevelIndex(GetLevelNumber(game.Player(), CropLevelIndex{crop + 1, 0}) - 1);
    REQUIRE(harvest >= modes->GetLevelModeCost(lastLevel).LevelStartCost);
  }
}
