// Seconds: 90
#include "base/LogCapture.h"
#include "base/Random.h"
#include "ecs/components/Boosters.h"
#include "playfield/tutorial/PlayfieldTutorials.h"
#include "tests/LessonPlayer.h"
#include "tutorials/playfield/PlayfieldTutorialsInstaller.h"

using namespace Common;
using namespace Common::Tutorial;
using Lesson = LessonPlayer::Lesson;

namespace {
struct Story {
  const char* Name;
  int Level;
  std::optional<Lesson> Deal;
  int Prompts;                     // that a player sees who does what they say
  bool ITutorialDataPart::* Flag;  // that is stored by the end
};
const Story kStories[] = {
    {"rule", 1, {}, 0, nullptr},
    {"stack", 2, {}, 2, nullptr},
    {"streak", 3, {}, 1, nullptr},
    {"pure_streak", 4, {}, 1, &ITutorialDataPart::TutorialStreakPureShown},
    {"plain", 5, {}, 0, nullptr},
    {"wild", 6, {}, 1, nullptr},
    {"big_card", 48, Lesson::BigCard, 1, &ITutorialDataPart::TutorialBigCardShown},
    {"color_card", 57, Lesson::ColorCard, 3, &ITutorialDataPart::TutorialColorCardShown},
};
}  // namespace

TEST_CASE("the tap that ends a lesson beside the cards draws and plays nothing") {
  for (bool isOnStack : {true, false}) {
    LessonPlayer game;
    game.Start(3);
    while (!IsPrompting(game)) REQUIRE(game.PlayFittingCard());
    game.PlayUntil([&] { return ShownByLesson<TutorialTextView>(game); });
    game.Play(1);
    auto tap = [&] { isOnStack ? game.Draw() : void(game.PlayFittingCard()); };
    auto* tray = game.World().trayCardEntity();
    tap();
    CHECK(!IsPrompting(game));
    game.Play(1);
    CHECK(game.World().trayCardEntity() == tray);
    tap();
    CHECK(game.World().trayCardEntity() != tray);
  }
}

TEST_CASE("a player who follows the hand wins every lesson, on every screen") {
  for (auto& [screen, size] : kScreens) {
    for (auto& story : kStories) {
      INFO(std::string(story.Name), " on ", std::string(screen));
      LessonPlayer game(size);
      game.Flags().TutorialStreakPureShown = story.Level > 4;
      game.Start(story.Level, story.Deal);
      if (story.Level == 1) WritePicture(game, story.Name, screen);
      auto picture = [&](int prompt) { WritePicture(game, story.Name + std::to_string(prompt + 1), screen); };
      CHECK(Follow(game, picture) == story.Prompts);
      game.Play(0.5);
      CHECK(game.World().isPlayfieldCleared());
      CHECK(!ShownByLesson<TutorialView>(game));
      if (story.Flag) CHECK(game.Flags().*story.Flag);
    }
  }
}

TEST_CASE("a player who taps anywhere is never locked in") {
  for (auto& story : kStories) {
    INFO(std::string(story.Name));
    Random random(story.Level);
    LessonPlayer game;
    game.Start(story.Level, story.Deal);
    for (int taps = 0; taps < 150 && !game.World().isProposeLoose() && !game.World().isRequestFinish(); ++taps) {
      game.Input.Tap({random.Next(0, 1280), random.Next(0, 640)});  // not the buttons at the top, which open windows
      game.Play(random.Next(0, 20) ? 0.1 : 4);
    }
    Follow(game);
    game.Play(5);
    CHECK(!IsPrompting(game));
    CHECK(FrameLoop::Main().TimeScale == 1);
  }
}

TEST_CASE("a lesson that finds no card of colour to point at isn't stored as shown") {
  LessonPlayer game;
  game.Start(57, Lesson::ColorCard, [](LessonPlayer::Deal& deal) {  // each lies below a plain one
    auto cards = deal.Playfield;
    auto plain = *std::ranges::find_if_not(cards, &Features::Playfield::Data::Cards::CardProperty::IsColorCard);
    for (auto& card : cards) {
      if (!card.IsColorCard()) continue;
      plain.UID = 1000 + int(deal.Playfield.size());
      plain.Position = card.Position;
      deal.Playfield.push_back(plain);
    }
  });
  CHECK(!IsPrompting(game));
  game.World().isPlayfieldCleared(true);
  game.World().isRequestFinish(true);
  game.Play(1);
  CHECK(!game.Flags().TutorialColorCardShown);
}

TEST_CASE("the arrow comes at once, and later only for a player who hesitates") {
  LessonPlayer game;
  game.Start(1);
  auto* arrow = ShownByLesson<TutorialPlayfieldArrowView>(game);
  REQUIRE(arrow);
  auto card = game.World().GetGroup(PlayFieldMatcher::AvailableToPlay).First()->cardView().View->Owner().Position();
  CHECK(arrow->Owner().Position().x == card.x + 4);
  CHECK(ShownByLesson<TutorialPlayfieldTextWithGlowView>(game));
  game.PlayFittingCard();
  game.Play(1.5);
  CHECK(!ShownByLesson<TutorialPlayfieldArrowView>(game));
  game.Play(1);
  CHECK(ShownByLesson<TutorialPlayfieldArrowView>(game));
}

TEST_CASE("the lesson of the stack lets only the stack be tapped, and stays away from an empty one") {
  LessonPlayer game;
  game.Flags().TutorialForcedUndoUsed = true;
  game.Start(2);
  auto stack =
      game.World().GetGroup(PlayFieldMatcher::AllOf(PlayFieldMatcher::StackCard).NoneOf(PlayFieldMatcher::PlayedCard));
  int cards = stack.Count();
  while (game.PlayFittingCard()) continue;
  game.PlayUntil([&] { return IsPrompting(game); });
  game.Play(1);
  game.TapPixel({1100, 400});
  CHECK(IsPrompting(game));
  AnswerPrompt(game);
  CHECK(stack.Count() == cards - 1);
  while (!stack.IsEmpty()) game.Draw();
  while (game.PlayFittingCard()) continue;
  game.Play(5);
  CHECK(!game.World().isPlayfieldCleared());
  CHECK(!IsPrompting(game));
}

TEST_CASE("a draw that misses a move is taken back: on the first levels each time, later once") {
  for (auto& [screen, size] : kScreens) {
    for (int level : {3, 5}) {
      INFO(level, " on ", std::string(screen));
      LessonPlayer game(size);
      game.Flags().TutorialStreakPureShown = true;
      game.Wallet().FreeUndo = 0;
      game.Wallet().Credits = level == 3 ? 0 : 10000;  // who can't pay gets it as a gift
      game.Start(level);
      if (IsPrompting(game)) AnswerPrompt(game);
      auto* tray = game.World().trayCardEntity();
      game.Draw();
      REQUIRE(IsPrompting(game));
      game.Play(1);
      if (level == 5) WritePicture(game, "undo", screen);
      AnswerPrompt(game);
      game.Play(1);
      CHECK(game.World().trayCardEntity() == tray);
      CHECK(game.Wallet().Credits == (level == 3 ? 0 : 9500));
      CHECK(game.Flags().TutorialForcedUndoUsed == (level == 5));
      game.Draw();
      CHECK(IsPrompting(game) == (level == 3));
    }
  }
}

TEST_CASE("a press on the stack while a wild card lies on the tray is explained, and draws nothing") {
  for (auto& [screen, size] : kScreens) {
    LessonPlayer game(size);
    game.Flags().TutorialStreakPureShown = true;
    game.Start(6);
    while (!IsPrompting(game)) {
      if (!game.PlayFittingCard()) game.Draw();
    }
    AnswerPrompt(game);
    game.Play(2);
    REQUIRE(game.World().trayCardEntity()->isWildCard());
    game.Draw();
    REQUIRE(IsPrompting(game));
    WritePicture(game, "wild_on_tray", screen);
    AnswerPrompt(game);
    CHECK(!IsPrompting(game));
    CHECK(game.World().trayCardEntity()->isWildCard());
  }
}

TEST_CASE("a level can be left while a lesson stops the time, and the lesson comes again") {
  LessonPlayer game;
  for (int tries = 0; tries < 2; ++tries) {
    game.Start(4);
    while (!IsPrompting(game)) REQUIRE(game.PlayFittingCard());
    game.PlayUntil([] { return FrameLoop::Main().TimeScale == 0; });
    game.PressBack();
    game.TapPixel(game.Find("_yesButton")->WorldPosition());
    CHECK(!game.IsIn<Features::Playfield::RootPlayFieldState>());
    CHECK(FrameLoop::Main().TimeScale == 1);
    CHECK(!ShownByLesson<TutorialView>(game));
    CHECK(!game.Flags().TutorialStreakPureShown);
  }
}

TEST_CASE("a lesson that fails is left out, and the others go on") {
  struct Broken : Controller<Ref<PlayFieldContext>> {
    Task<> OnInitialize(Ref<PlayFieldContext>, CancellationToken) override { throw Error("broken"); }
    Task<> Running(CancellationToken) override { return {}; }
  };
  LessonPlayer game;
  game.Runner->Game()->Unbind<Features::Playfield::Tutorial::PlayfieldTutorials>();
  Common::Tutorial::InstallPlayfieldTutorials(*game.Runner->Game());
  game.Runner->Game()->Bind<Broken>().Joins<Features::Playfield::Tutorial::PlayfieldTutorials>("DiceQuestLevel");
  LogCapture log;
  game.Start(3);
  CHECK(IsPrompting(game));
  CHECK(!log.Lines(LogLevel::Error).empty());
}

TEST_CASE("a player who opens the question whether to leave and stays can still answer the prompt") {
  for (int level : {4, 5, 6}) {  // time stands still, an undo is forced, the wild card is offered
    INFO(level);
    LessonPlayer game;
    game.Flags().TutorialStreakPureShown = level > 4;
    game.Start(level);
    for (int moves = 0; !IsPrompting(game); ++moves) {
      REQUIRE(moves < 20);
      if (level == 5 || !game.PlayFittingCard()) game.Draw();
    }
    game.Play(1.5);
    game.PressBack();
    game.TapPixel(game.Find("_noButton")->WorldPosition());
    REQUIRE(IsPrompting(game));
    AnswerPrompt(game);
    CHECK(!IsPrompting(game));
    CHECK(FrameLoop::Main().TimeScale == 1);
    Follow(game);
    CHECK(game.World().isPlayfieldCleared());
  }
}
