// Seconds: 100
#include <doctest/doctest.h>

#include "ecs/components/LevelViews.h"
#include "map/win-streak/api/SkipWinStreakLessons.h"
#include "playfield/core/LevelRewards.h"
#include "playfield/finish/presentation/AfterGameSystem.h"
#include "tests/Sight.h"
#include "tests/SurePlayer.h"

namespace {

/// Wins levels one after the other without a pause of its own. STORY_LOG=1 prints all that it waits for.
struct Hurried : SurePlayer {
  explicit Hurried(const LocalServices::Options& options) : SurePlayer(options) {
    PlayUntil("the map", [this] { return RunnerOf<RootMapState>() && !Find("SplashScreen"); });
    Features::WinStreak::SkipWinStreakLessons(*Player().TutorialFlags);
    Player().TutorialForcedUndoUsed = true;  // or the first levels would take back every draw that misses a move
  }

  /// Leaves few cards in the stack, as players do.
  void WinNarrowly() {
    constexpr int kLeft = 3;
    while (!World().isRequestFinish()) {
      bool isWaiting = World().isDisallowPlayerInput() || World().isScrollInProgress() || IsPrompting(*this);
      auto* wild = Find("_extraWildCardHolderView");
      bool hasWilds = wild && wild->IsActiveInTree();
      bool draws = hasWilds ? CardsLeft() > kLeft : World().GetGroup(M::AvailableToPlay).IsEmpty();
      draws && !isWaiting ? Draw() : MakeMove();
    }
    REQUIRE(World().isPlayfieldCleared());
  }
  int CardsLeft() const { return World().GetGroup(M::AllOf(M::StackCard, M::CardView).NoneOf(M::PlayedCard)).Count(); }

  /// In game time, so that no machine excuses it.
  template <class F>
  double SecondsUntil(const char* what, F condition) {
    int frames = 0;
    std::string name;
    for (int since = 0; !condition(); Play(FrameSeconds), ++frames, ++since) {
      REQUIRE_MESSAGE(frames < 3600, "Nothing came: ", std::string(what), " from ", NameOfScreen(*this));
      auto now = WhatRuns();
      if (now == name) continue;
      if (since) Tell(*this, std::to_string(since * FrameSeconds) + " s for " + name);
      name = now;
      since = 0;
    }
    return frames * FrameSeconds;
  }

 private:
  std::string WhatRuns() const {
    std::string name = Shows("Loading") ? "loader " : "";
    if (LevelRunner() && World().hasPlayFieldUnfold()) {
      name += "step " + std::to_string(int(World().playFieldUnfold().CurrentUnfoldState)) + " of the intro ";
    }
    for (auto& state : RunningStates()) name += state + " ";
    return name;
  }
};

/// How long the shows of a first win are by their nature: from the last card's flight to the new stars.
double SecondsOfShows(Hurried& game, bool hasPiggy) {
  int left = game.CardsLeft();
  double cashedIn = left * Features::Playfield::Finish::AfterGamePlayfieldSystem::CardDelayForOneCard(left) + 1;
  double window = 1.3 + 0.4 * Features::Playfield::Extensions::StarsGained(game.World());
  constexpr double kPiggy = 3, kCarrots = 0.95;  // which come at about the same level
  return 0.75 + cashedIn + (hasPiggy ? kPiggy + kCarrots : 0) + 0.4 + window;
}

}  // namespace

TEST_CASE("nobody waits for a show: from a won level to the next one") {
  struct Case {
    int Level;
    bool HasPiggy = false, HasMissions = false;
  };
  constexpr double kToFirstMove = 7.2;  // from the window of the won level to the next one's first move
  constexpr double kMissions = 1.05;    // their bars on the map
  std::vector<Case> cases{{2}, {16, true}, {120, true, true}};
  if (std::getenv("STORY_LOG")) cases.insert(cases.end(), {{1}, {3}, {14, true}});
  for (auto& [level, hasPiggy, hasMissions] : cases) {
    CAPTURE(level);
    LocalServices::Options options{.Level = level, .Flags = {{"Piggy", hasPiggy}}};
    for (auto* event : {"DiceQuest", "FarmerPass", "MyFarm", "Narrative"}) options.Flags[event] = hasMissions;
    Hurried game(options);
    game.WaitForLevel();
    game.WinNarrowly();
    double shows = SecondsOfShows(game, hasPiggy);
    double toNext = game.SecondsUntil("Next", [&] { return game.FindButton("Next"); });
    Engine::Click(game.FindButton("Next")->Owner());
    auto isOffered = [&] {
      auto* play = game.Find("_playBtn");
      return play && play->Get<Engine::Button>()->CanBeUsed();
    };
    double toPlay = game.SecondsUntil("Play", isOffered);
    Engine::Click(*game.Find("_playBtn"));
    double toMove =
        game.SecondsUntil("the first move", [&] { return game.IsReady() && !game.World().isDisallowPlayerInput(); });
    std::printf("Level %d: %.1f s to Next (its shows take %.1f), %.1f to Play, %.1f to the first move\n", level, toNext,
                shows, toPlay, toMove);
    CHECK(toNext < shows + 0.5);
    CHECK(toPlay + toMove < kToFirstMove + (hasMissions ? kMissions : 0));
  }
}

TEST_CASE("who taps on at the end of a level doesn't pay for the next one unseen") {
  Hurried game(LocalServices::Options{.Level = 16});
  game.WaitForLevel();
  game.Win();
  game.SecondsUntil("Next", [&] { return game.FindButton("Next"); });
  auto place = GameTest::PixelOf(game.FindButton("Next")->Owner());
  auto credits = game.Player().Credits;
  for (int taps = 0; taps < 40; ++taps) {
    game.Input.Tap(place);
    game.Play(0.25);
    if (game.Shows("_playBtn")) place = GameTest::PixelOf(*game.Find("_playBtn"));
  }
  CHECK(game.Shows("_playBtn"));
  CHECK(game.Player().Credits >= credits);
  game.Play(1);
  game.Input.Tap(place);
  game.PlayUntil("the next level", [&] { return game.IsReady(); });
}
