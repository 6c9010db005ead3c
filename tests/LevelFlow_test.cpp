// Seconds: 60
#include "base/LogCapture.h"
#include "common/analytics/IAnalyticsStream.h"
#include "ecs/components/LevelViews.h"
#include "map/scene/api/RootMapState.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/finish/WinBehaviours.h"
#include "playfield/flow/LevelEndChain.h"
#include "playfield/flow/RootPlayFieldState.h"
#include "playfield/requests/ILevelListener.h"
#include "playfield/requests/LevelParts.h"
#include "tests/SurePlayer.h"

using namespace Features::Playfield;

namespace {
struct Heard : Object, ILevelListener {
  int Quits = 0;
  bool FailsAtFinish = false;
  std::optional<FinishPlayfieldEvent> Finish;
  void OnLevelQuit() override { ++Quits; }
  void OnLevelFinished(const FinishPlayfieldEvent& finish) override {
    Finish = finish;
    if (FailsAtFinish) throw InvalidOperation("broken");
  }
};

/// A game in its first level, with what the test binds before.
struct WatchedLevel : LevelPlayer {
  explicit WatchedLevel(const std::function<void(Container&)>& install = {}) {
    PlayUntil("the game", [] { return RootController::Instance() != nullptr; });
    Runner->Game()->Bind(Listener).As<ILevelListener>();
    if (install) install(*Runner->Game());
    WaitForLevel();
  }
  void Win() {
    World().isPlayfieldCleared(true);
    World().isRequestFinish(true);
  }
  Ref<Heard> Listener = std::make_shared<Heard>();
};
}  // namespace

TEST_CASE("closing the window of a level asks first, above whatever is open, and the second time closes the game") {
  LevelPlayer game({.Level = 3});
  game.WaitForMap();
  game.WaitForLevel();
  auto& lifecycle = Engine::Lifecycle::Current();
  auto close = [&] {
    lifecycle.Close();
    game.Play(1);
  };
  game.Tap("_menuButton");
  game.Play(1);
  close();
  game.WritePictures("closing_in_level");
  game.Press("Keep playing");
  game.Play(1);
  CHECK(game.FindButton("Shop"));
  CHECK(!lifecycle.IsQuitting());
  close();
  CHECK(!lifecycle.IsQuitting());
  SUBCASE("yes") { game.Press("Leave"); }
  SUBCASE("closed once more") { close(); }
  CHECK(lifecycle.IsQuitting());
}

TEST_CASE("the back key closes the question whether to leave, and nothing is reported") {
  WatchedLevel game;
  game.Level({0, 0})->NumWon = 1;
  game.PressBack();
  REQUIRE(game.FindButton("Leave"));
  game.PressBack();
  CHECK(!game.Find("AreYouSurePopup"));
  CHECK(game.Listener->Quits == 0);
  game.PressBack();
  game.Press("Leave");
  game.PlayUntil("the end of the level", [&] { return !game.LevelRunner(); });
  CHECK(game.Listener->Quits == 1);
  game.Play(1);
  CHECK_THROWS(game.Resolve<Views::PlayfieldCanvas>());
  CHECK_THROWS(game.Resolve<Data::StartLevelConfig>());
}

TEST_CASE("a level that can't go on is explained and left") {
  WatchedLevel game;
  LogCapture log;
  Subscription broken;
  SUBCASE("a system fails") {
    game.World().ReplaceUnfoldStatesQueue(std::vector<Data::PlayFieldUnfoldState>());
    broken = game.World().GetGroup(M::UnfoldStatesQueue).OnRemoved([](auto&, auto&) { throw Error("broken"); });
    game.World().isRequiredNextUnfoldState(true);
  }
  SUBCASE("its last state can't be made") {
    game.Runner->Game()->Unbind<Finish::IWinLevelSpecificBehaviour>();
    game.Win();
  }
  game.Press("OK");
  game.Play(2);
  CHECK(!FindRunning<RootPlayFieldState>(*RootController::Instance()));
  CHECK(!log.Lines(LogLevel::Error).empty());
}

TEST_CASE("a level whose last window can't be shown counts all the same, and is left") {
  for (bool isWon : {true, false}) {
    CAPTURE(isWon);
    WatchedLevel game;
    LogCapture log;
    BreakAssets(*game.Runner->Game(), {"FinishLevelWithWinPopup", "FinishLevelWithLoosePopup"});
    game.World().isPlayfieldCleared(isWon);
    game.World().isRequestFinish(true);
    game.PlayUntil("the end of the level", [&] { return !game.LevelRunner(); });
    game.PlayUntil("the map", [&] { return game.IsOnMap() || game.Shows("_playBtn"); });
    CHECK(game.Level({0, 0})->NumWon == isWon);
    CHECK(!log.Lines(LogLevel::Error).empty());
  }
}

TEST_CASE("a listener or a part that fails doesn't cost the player the level") {
  struct BrokenPart : Controller<LevelRequest> {
    Task<> OnInitialize(LevelRequest, CancellationToken) override { throw Error("broken"); }
    Task<> Running(CancellationToken) override { return {}; }
  };
  LogCapture log;
  WatchedLevel game([](Container& container) {  // a binding with a condition goes before the real part's
    container.Bind<BrokenPart>().When([](auto&) { return true; }).Joins<LevelParts>("InAppsRefresh");
  });
  game.Listener->FailsAtFinish = true;
  game.World().isUsedAnyExtraCard(true);
  game.Win();
  game.Press("Next");
  CHECK(game.Level({0, 0})->NumWon == 1);
  CHECK(game.Listener->Finish->IsUsedAnyExtraCard);
}

TEST_CASE("who has won a level may play it once more at once") {
  LevelPlayer game({.Level = 12});
  game.WaitForMap();
  auto level = game.CurrentLevel();
  for (int times : {1, 2}) {
    game.WaitForLevel();
    CHECK(game.Level(level)->NumStarted == times);
    game.World().isPlayfieldCleared(true);
    game.World().isRequestFinish(true);
    game.Press("Replay");
  }
}

TEST_CASE("a worse replay keeps the stars and the score of the best one") {
  WatchedLevel game;
  auto behaviour = game.Resolve<Finish::IWinLevelSpecificBehaviour>();
  struct Play {
    int Stars, Points, BestStars, BestPoints;
  };
  for (auto [stars, points, bestStars, bestPoints] : {Play{2, 500, 2, 500}, {1, 300, 2, 500}, {3, 400, 3, 500}}) {
    FinishPlayfieldEvent finish;
    finish.CountStars = stars;
    finish.CountStarPoints = float(points);
    behaviour->UpdateLevelProperty(CropLevelIndex(0, 0), finish);
    CHECK(game.Level({0, 0})->NumStars == bestStars);
    CHECK(game.Level({0, 0})->HighScore == bestPoints);
  }
}

TEST_CASE("each way to end a level has its states") {
  WatchedLevel game;
  auto steps = game.Runner->Game()->Supply<Joined<LevelEndSteps>>();
  auto chain = [&](unsigned ending) {
    std::string names;
    auto states = LevelEndChain(steps, ending, {}).Many;
    for (auto& state : states | std::views::reverse) names += state->Key.substr(state->Key.rfind('.') + 1) + " ";
    return names;
  };
  const std::string burst = "WaitForExplodePlayfieldState WaitForPlayfieldFadeAnimationState ";
  CHECK(chain(LevelEnding::Bomb) == burst + "GenericPopupStateWithBackground LoseFinishPlayfieldState ");
  CHECK(chain(LevelEnding::CodeBreaker) ==
        "WaitForAllAnimationEndState CodeBreakerEndGenericPopupState " + burst + "LoseFinishPlayfieldState ");
}

TEST_CASE("the start of a level reports every power-up, also those that weren't taken") {
  struct Stream : IAnalyticsStream {
    std::vector<EventStream::Event> Sent;
    void SendAsync(EventStream::Event event, bool) override { Sent.push_back(std::move(event)); }
    void SendAuthorized(EventStream::Event, bool) override {}
    void SendUnauthorized(EventStream::Event, bool) override {}
    void SendAsyncByLogin(EventStream::Event, bool) override {}
    void Flush() override {}
  };
  auto stream = std::make_shared<Stream>();
  WatchedLevel game([&](Container& container) {
    container.Unbind<IAnalyticsStream>();
    container.Bind(stream).As<IAnalyticsStream>();
  });
  auto hasPowerUps = [](auto& event) { return event.Fields.Find("booster_wild_drop") != nullptr; };
  auto start = std::ranges::find_if(stream->Sent, hasPowerUps);
  REQUIRE(start != stream->Sent.end());
  CHECK(start->Fields.Find("booster_remove_value_changer")->Text == "0");
}

TEST_CASE("a game without a root state to go to says so and begins anew") {
  WatchedLevel game;
  LogCapture log;
  game.Runner->Game()->Unbind<RootMapState>();
  game.Win();
  game.Press("Next");
  game.PlayUntil("the popup", [&] { return game.FindButton("OK"); });
  auto session = RootController::Instance()->Children().Controllers().front();
  game.Press("OK");
  game.Play(1);
  CHECK(session->CurrentState() == ControllerState::Disposed);
}
