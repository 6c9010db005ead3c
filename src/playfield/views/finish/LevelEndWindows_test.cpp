#include "engine/text/Text.h"
#include "playfield/views/PlayfieldViews.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/finish/LeaveViews.h"
#include "playfield/views/finish/LevelStatsViews.h"
#include "playfield/views/meters/StarMeterView.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/finance/FinanceViews.h"
#include "presentation/graphics/GraphicsComponents.h"
#include "presentation/windows/WindowTest.h"
#include "presentation/windows/WindowsInstaller.h"

using namespace Features::Playfield::Views;
using namespace Features::Playfield::Views::FinishLevel;

namespace {
struct EndTest : WindowTest {
  explicit EndTest(Engine::vec2 screen = {1280, 720}) : WindowTest(screen) {
    Common::InstallWindows(*In);
    Common::RegisterAudioComponents();
    Common::RegisterGraphicsComponents();
    Common::RegisterFinanceComponents();
    RegisterPlayfieldComponents();
  }

  template <class T>
  T& Open(const std::string& key) {
    auto view = RunToEnd(Assets->LoadAsync<T>(key));
    return view.MakeUnder(*Page);
  }
  FinishLevelStatsView& AddStats(FinishLevelBaseView& window, int cleared = 860, int challenge = 0, int doubled = 0) {
    auto& stats = RunToEnd(Assets->LoadAsync<FinishLevelStatsView>("FinishLevelStatsView"))
                      .MakeUnder(window.StatsViewContainer());
    stats.Initialize({.CollectedCredits = 1240,
                      .LevelCleared = cleared,
                      .ChallengeCompleted = challenge,
                      .DoubleCreditsReward = doubled});
    window.SetFinishStatsView(stats);
    return stats;
  }
  std::string TextOf(const char* name) { return Page->FindBelow(name)->Get<Engine::Text>()->Get(); }
};
constexpr std::pair<const char*, Engine::vec2> kScreens[] = {
    {"wide", {2340, 1080}}, {"tablet", {2048, 1536}}, {"small", {1280, 720}}};
}  // namespace

TEST_CASE("the windows at the end of a level fit every screen") {
  for (auto [name, size] : kScreens) {
    CAPTURE(name);
    EndTest test(size);
    auto& won = test.Open<FinishLevelWithWinView>("FinishLevelWithWinPopup");
    won.InitOnlyNextButton(false);
    test.AddStats(won);
    auto playing = won.PlayAnim(0, 3);
    test.Step(21);
    test.Write(std::string("won_stars_") + name);
    test.Step(12);
    test.Write(std::string("won_friend_") + name);
    test.Step(36);
    test.Write(std::string("won_") + name);
    CHECK(test.IsOnScreen(*test.Page->FindBelow("_popUpRoot")));
    CHECK(test.IsOnScreen(*test.Page->FindBelow("_starsForEnable_1")));
    won.Owner().Destroy();
    test.Step(2);

    auto& lost = test.Open<FinishLevelWithLooseView>("FinishLevelWithLoosePopup");
    lost.InitOnlyOkButton(false);
    test.AddStats(lost).SetWon(false);
    lost.Show().Forget();
    test.Step(8);
    test.Write(std::string("lost_") + name);
    CHECK(test.IsOnScreen(*test.Page->FindBelow("Window")));
    lost.Owner().Destroy();
    test.Step(2);
  }
}

TEST_CASE("the player can go on as soon as he sees the buttons, and what still counts jumps to its end") {
  EndTest test;
  auto& won = test.Open<FinishLevelWithWinView>("FinishLevelWithWinPopup");
  won.InitOnlyNextButton(true);
  auto& stats = test.AddStats(won);
  int next = 0;
  auto pressed = won.OnNext.Subscribe([&next] { ++next; });
  auto playing = won.PlayAnim(2, 2);  // no new star, no friend: the body comes after 2.3 seconds
  test.Step(15);
  auto& button = *test.Page->FindBelow("_nextOnlyBtnGO")->Find("Next");
  Engine::Click(button);  // a touch would hurry the celebration
  CHECK(next == 0);
  test.Step(21);
  test.Tap(button);
  CHECK(next == 1);
  CHECK(playing.IsDone());

  auto counting = stats.AnimateLevelClearedStats();
  test.Step(1, 1 / 60.);
  CHECK(!counting.IsDone());
  stats.StatsCancellationTokenSource().Cancel();
  test.Step(2);
  CHECK(counting.IsDone());
  CHECK(test.TextOf("_levelClearedValueText") == "860");
  CHECK(test.TextOf("_youWonValueText") == "<space=0.5em>2,100");
  CHECK_THROWS_AS(stats.PlayCheerAfterIncrementAudio(), OperationCanceled);
}

TEST_CASE("what a challenge pays has its own row, and counts in the sum, which can be doubled") {
  EndTest test;
  auto& lost = test.Open<FinishLevelWithLooseView>("FinishLevelWithLoosePopup");
  lost.InitOnlyOkButton(false);
  auto& stats = test.AddStats(lost, 0, 400);
  stats.SetWon(false);
  lost.Show().Forget();
  test.Step(8);
  for (auto count : {&FinishLevelStatsView::AnimateLevelClearedStats, &FinishLevelStatsView::AnimateChallengeStats})
    RunToEnd((stats.*count)());
  test.Step(2);
  test.Write("lost_challenge");
  CHECK(test.TextOf("_challengeValueText") == "400");
  CHECK(test.TextOf("_youWonValueText") == "<space=0.5em>1,640");
  lost.Owner().Destroy();
  test.Step(2);

  auto& won = test.Open<FinishLevelWithWinView>("FinishLevelWithWinPopup");
  won.InitOnlyNextButton(false);
  test.AddStats(won, 860, 400, 2500).SetStatsImmediately();
  auto playing = won.PlayAnim(0, 1);
  test.Step(60);
  test.Write("won_challenge");
  CHECK(test.TextOf("_youWonValueText") == "<space=0.5em>5,000");
}

TEST_CASE("a window that goes while it celebrates ends the celebration") {
  EndTest test;
  for (int stars : {0, 3}) {
    auto& won = test.Open<FinishLevelWithWinView>("FinishLevelWithWinPopup");
    auto playing = won.PlayAnim(0, stars);
    test.Step(12);
    won.Owner().Destroy();
    test.Step(3);
    CHECK(playing.IsDone());
  }
}

TEST_CASE("a star of the meter lights up when the way to it is done") {
  EndTest test;
  auto& canvas = test.Open<PlayfieldCanvas>("PlayfieldCanvas");
  auto& meter = canvas.StarMeter();
  auto isLit = [&](const char* star) { return meter.Owner().FindBelow(star)->Find("Full")->IsActive(); };
  meter.UpdateStars(std::array{1.7f, 0.99f, 0.f});
  test.Step(6);
  CHECK(isLit("Star0"));
  CHECK(!isLit("Star1"));
  auto widthOf = [&](const char* star) { return meter.Owner().FindBelow(star)->Find("Fill")->Size().x; };
  CHECK(widthOf("Star1") == doctest::Approx(widthOf("Star0") * 0.99f));
  meter.UpdateStars(std::array{0.5f, 0.f, 0.f});
  test.Step(6);
  CHECK(!isLit("Star0"));
}
