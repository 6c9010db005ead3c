// Seconds: 280
#include <regex>

#include "base/Random.h"
#include "common/player/records/TutorialRecords.h"
#include "ecs/components/Cards.h"
#include "map/level-start/power-ups/PowerUpViews.h"
#include "tests/LessonPlayer.h"
#include "tests/SurePlayer.h"

namespace CardLessons {
namespace {
using Lesson = LessonPlayer::Lesson;
using Flags = ITutorialDataPart;

struct Story {
  const char* Name;
  int Level;
  std::optional<Lesson> Deal;
  int Prompts;         // that a player sees who does what they say
  bool Flags::* Flag;  // that the win stores
};
const Story kStories[] = {
    {"value_changer", 24, {}, 1, nullptr},
    {"rope", 31, Lesson::Rope, 2, &Flags::TutorialConnectedCardsShown},
    {"scrolling", 67, {}, 1, nullptr},
    {"squirrel", 90, Lesson::Squirrel, 1, &Flags::TutorialSquirrelShown},
    {"mouse", 103, Lesson::Mouse, 1, &Flags::TutorialMouseShown},
    {"bones", 117, Lesson::ZavAndBones, 2, &Flags::TutorialZavAndBonesShown},
    {"ladder", 132, Lesson::Ladder, 1, &Flags::TutorialLadderShown},
    {"frog", 148, Lesson::Frog, 2, &Flags::TutorialFrogShown},
    {"reflection", 165, Lesson::Reflection, 1, &Flags::TutorialReflectionShown},
    {"surprise", 183, Lesson::Surprise, 1, &Flags::TutorialSurpriseCardShown},
};

/// Knows the lessons of the first levels.
struct Learner : LessonPlayer {
  explicit Learner(Engine::vec2 screen = {1280, 720}) : LessonPlayer(screen) { Flags().TutorialStreakPureShown = true; }
  void Begin(const Story& story) {
    Start(story.Level, story.Deal);
    Play(0.5);
  }
  void Leave() {
    PressBack();
    TapPixel(Find("_yesButton")->WorldPosition());
    REQUIRE(!IsIn<Features::Playfield::RootPlayFieldState>());
  }
  void WinAtOnce() {
    World().isPlayfieldCleared(true);
    World().isRequestFinish(true);
    Play(0.5);
  }
  int CountPlayed() const { return World().GetGroup(M::AllOf(M::PlayfieldCard, M::PlayedCard)).Count(); }
};

const Story& StoryOf(std::string_view name) { return *std::ranges::find(kStories, name, &Story::Name); }
}  // namespace

TEST_CASE("a player who follows the hand wins the lesson of each special card, on every screen") {
  for (auto& [screen, size] : kScreens) {
    for (auto& story : kStories) {
      INFO(std::string(story.Name), " on ", std::string(screen));
      Learner game(size);
      game.Begin(story);
      auto picture = [&](int prompt) { WritePicture(game, story.Name + std::to_string(prompt + 1), screen); };
      CHECK(Follow(game, picture) == story.Prompts);
      game.Play(0.5);
      CHECK(game.World().isPlayfieldCleared());
      CHECK(!ShownByLesson<Tutorial::TutorialView>(game));
      if (story.Flag) CHECK(game.Flags().*story.Flag);
    }
  }
}

TEST_CASE("a player who leaves a special card's lesson meets it again, and taps anywhere without being locked in") {
  for (auto& story : kStories) {
    INFO(std::string(story.Name));
    Learner game;
    auto reachPrompt = [&] {
      game.Begin(story);
      while (!IsPrompting(game)) REQUIRE(game.PlayFittingCard());
    };
    reachPrompt();
    game.Leave();
    CHECK(!ShownByLesson<Tutorial::TutorialView>(game));
    if (story.Flag) CHECK(!(game.Flags().*story.Flag));

    reachPrompt();
    Random random(story.Level);
    for (int taps = 0; taps < 80 && !game.World().isProposeLoose() && !game.World().isRequestFinish(); ++taps) {
      game.Input.Tap({random.Next(0, 1280), random.Next(0, 640)});  // not the buttons at the top, which open windows
      game.Play(0.1);
    }
    Follow(game);
    game.Play(1);
    CHECK(!IsPrompting(game));
    if (story.Flag) CHECK(game.Flags().*story.Flag == game.World().isPlayfieldCleared());
  }
}

TEST_CASE("a tap on the card that a prompt shows plays it, and a tap beside it only closes the prompt") {
  for (auto name : {"squirrel", "mouse", "frog"}) {
    for (bool isOnCard : {true, false}) {
      INFO(std::string(name), " ", isOnCard);
      Learner game;
      game.Begin(StoryOf(name));
      if (std::string_view(name) == "frog") AnswerPrompt(game);
      while (!IsPrompting(game)) REQUIRE(game.PlayFittingCard());
      int played = game.CountPlayed();
      game.Play(1.2);
      isOnCard ? AnswerPrompt(game) : game.TapPixel({5, 5});
      CHECK(!IsPrompting(game));
      CHECK(game.CountPlayed() == played + isOnCard);
    }
  }
}

TEST_CASE("what is explained once in a run stays away at the second try, whose win still ends the lesson") {
  for (auto name : {"value_changer", "scrolling", "ladder"}) {
    INFO(std::string(name));
    auto& story = StoryOf(name);
    Learner game;
    game.Begin(story);
    AnswerPrompt(game);
    game.Leave();
    game.Begin(story);
    CHECK(Follow(game) == 0);
    game.Play(0.5);
    if (story.Flag) CHECK(game.Flags().*story.Flag);
  }
}

TEST_CASE("a lesson that has nothing to point at shows nothing and stores nothing") {
  using Addon = Features::Playfield::Data::Cards::CardAddonType;
  for (auto [name, missing] : {std::pair("value_changer", Addon::CHANGER), {"squirrel", Addon::SQUIRREL}}) {
    INFO(std::string(name));
    auto& story = StoryOf(name);
    Learner game;
    game.Start(story.Level, story.Deal, [&](auto& deal) {
      std::erase_if(deal.Playfield, [&](auto& card) { return card.AddonType == missing; });
    });
    game.Play(1);
    CHECK(!IsPrompting(game));
    game.WinAtOnce();
    if (story.Flag) CHECK(!(game.Flags().*story.Flag));
  }
}

TEST_CASE("a first level of which the record knows nothing has no lesson") {
  for (auto name : {"value_changer", "scrolling"}) {
    INFO(std::string(name));
    Learner game;
    game.Start(StoryOf(name).Level, {}, [&](auto&) {
      auto level = GetCropLevelIndex(MainMapLevelNumber(StoryOf(name).Level));
      auto crop = TryGetPlayerCropProperty(*game.Resolve<IRepository<ICropDataPart>>()->Get(), level);
      crop->LevelsPlayed.resize(size_t(level.Index));
    });
    CHECK(!IsPrompting(game));
  }
}

TEST_CASE("a win ends a lesson whose second prompt never came") {
  for (auto name : {"rope", "bones", "frog"}) {
    INFO(std::string(name));
    auto& story = StoryOf(name);
    Learner game;
    game.Begin(story);
    if (story.Deal == Lesson::Frog) {  // the last two free lilies go together
      auto lilies = game.World().GetGroup(M::AllOf(M::Lily).NoneOf(M::FrogSittingOnCard));
      while (auto* lily = lilies.First()) lily->isLily(false);
    }
    REQUIRE(IsPrompting(game));
    AnswerPrompt(game);
    CHECK(!IsPrompting(game));
    game.WinAtOnce();
    CHECK(game.Flags().*story.Flag);
  }
}

TEST_CASE("the mouse's lesson waits for the card over the cheese, whichever cards go first") {
  Learner game;
  game.Begin(StoryOf("mouse"));
  for (int draws = 0; draws < 2; ++draws) game.Draw();
  while (!IsPrompting(game) && game.PlayFittingCard()) {
  }  // the ten, the jack and the queen
  CHECK(!IsPrompting(game));
  CHECK(game.CountPlayed() == 3);
}

TEST_CASE("before each special card's first level no power-up is offered, and the lesson's deal is played") {
  for (auto& story : kStories) {
    INFO(std::string(story.Name));
    SurePlayer game({.Level = story.Level});
    game.WaitForMap();
    if (story.Flag) REQUIRE(std::exchange((*game.Resolve<IRepository<Flags>>()->Get()).*story.Flag, false));
    game.TapStone(game.CurrentLevel());
    game.PlayUntil("the level's popup", [&] { return game.Shows("_playBtn"); });
    CHECK(game.Screen.Scene.Root().AllBelow<Features::PowerUps::PowerUpView>(Engine::Search::ActiveOnly).empty());
    game.WaitForLevel();
    if (story.Deal != Lesson::Mouse) game.PlayUntil("the prompt", [&] { return IsPrompting(game); }, 5);
  }
}

TEST_CASE("the map deals a lesson in place of a level, reports it, and goes on with the level after it") {
  for (auto name : {"mouse", "surprise"}) {
    INFO(std::string(name));
    auto& story = StoryOf(name);
    SurePlayer game({.Level = story.Level});
    game.WaitForMap();
    auto& player = game.Player();
    player.TutorialFlags->TutorialMode2InfoComplete = player.TutorialFlags->TutorialMode3InfoComplete = true;
    auto& flag = (*game.Resolve<IRepository<Flags>>()->Get()).*story.Flag;
    REQUIRE(flag);
    flag = false;
    auto dealName = [&] { return game.Resolve<Features::Playfield::Data::LevelPropertyBase>()->Name; };

    game.WaitForLevel();
    CHECK(dealName().starts_with("Lesson"));
    CHECK(game.PlayLevel());
    game.PlayUntil("the last window", [&] { return game.FindButton("Next"); });
    CHECK(flag);
    if (story.Deal == Lesson::Mouse) {
      CHECK(game.CountEvents("tutorial_mouse_impression") == 1);
    } else {
      REQUIRE(game.CountEvents("sc_tutorial_shown") == 1);
      auto& events = game.Services.Noted().Events;
      auto shown =
          std::ranges::find_if(events, [](auto& event) { return event.Json.contains("sc_tutorial_shown"); })->Json;
      std::smatch id;
      REQUIRE(std::regex_search(shown, id, std::regex(R"(event_id[\\":]+([0-9A-F-]{36}))")));
      CHECK(game.CountEvents("sc_tutorial_completed") == 1);
      CHECK(game.CountEvents(id.str(1)) == 2);
    }

    game.Press("Next");
    game.PlayUntil("the level's end", [&] { return !game.LevelRunner(); });
    game.WaitForLevel();
    CHECK(!dealName().starts_with("Lesson"));
    CHECK(!IsPrompting(game));
  }
}

}  // namespace CardLessons
