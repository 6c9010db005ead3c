// Seconds: 90
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/player/records/TutorialRecords.h"
#include "ecs/components/MetaFeatures.h"
#include "localservices/Backend.h"
#include "map/win-streak/rules/WinStreakStatusProvider.h"
#include "playfield/data/LevelProperty.h"
#include "presentation/windows/UIView.h"
#include "tests/SurePlayer.h"

using namespace Features::WinStreak;

namespace {

struct Streaker : SurePlayer {
  using SurePlayer::SurePlayer;

  IWinStreakProgressMonitor& Streak() const { return *Resolve<IWinStreakProgressMonitor>(); }
  int Carrots() const { return Streak().CarrotsCount(); }
  const Features::Playfield::Data::LevelPropertyBase& Deal() const {
    return *Resolve<Features::Playfield::Data::LevelPropertyBase>();
  }
  void WaitFor(const char* node) {
    PlayUntil(node, [&] { return Shows(node); });
  }
  void TapAnywhere() {
    Input.Tap({5, 5});
    Play(1);
  }
  void StartWith(int carrots) {
    WaitForMap();
    WaitFor("WinStreakBadge");
    Streak().IncreaseCarrots(carrots);
    WaitForLevel();
  }
  /// Leads from a won level to the popup's lesson, and from the popup into the next level.
  void GoOnThroughLesson(const std::string& picture) {
    Press("Next");
    WaitFor("WinStreakMainPopup");
    Play(3);
    WritePictures(picture);
    TapAnywhere();
    Press("Play");
  }
};

}  // namespace

TEST_CASE("a first streak is taught, grows by each win up to five carrots, and is lost with a level") {
  Streaker game({.Level = 14});
  game.WaitFor("TutorialCloneButton");
  game.Play(6);
  game.WritePictures("streak_lesson_badge");
  AnswerPrompt(game);  // where the hand points
  game.WaitFor("WinStreakInfoTutorialContainer");
  game.Play(9.3);
  game.WritePictures("streak_lesson_info");
  game.Tap("WinStreakInfoTutorialContainer/Window/_closeButton");
  game.Press("Play");
  game.WaitForLevel();
  CHECK(game.Deal().Name == "FTUE_02");
  CHECK(game.World().GetGroup(M::CarrotCard).IsEmpty());
  game.Win();
  CHECK(game.Carrots() == 1);
  game.WaitFor("WinStreakWinLevelBunny");
  game.Play(0.8);
  game.WritePictures("streak_won");

  game.GoOnThroughLesson("streak_lesson_one");
  game.WaitForLevel();
  CHECK(game.Deal().Name == "FTUE_01");
  CHECK(game.World().GetGroup(M::CarrotCard).Count() == 1);
  game.Play(1.5);
  REQUIRE(IsPrompting(game));
  game.WritePictures("streak_lesson_card");
  game.Streak().IncreaseCarrots(2);  // two more wins
  game.Win();
  CHECK(game.Carrots() == 4);

  game.GoOnThroughLesson("streak_lesson_four");
  game.Play(2);
  game.Tap("_playBtn");
  game.WaitFor("Flyer");
  game.Play(1.1);
  game.WritePictures("streak_level_start");
  game.WaitForLevel();
  CHECK(game.World().GetGroup(M::CarrotCard).Count() == 2);
  CHECK(game.World().enableStreakCarrotViews().Value == 1);
  game.Play(1.5);
  REQUIRE(IsPrompting(game));
  game.WritePictures("streak_lesson_meter");
  game.Win();

  game.GoOnThroughLesson("streak_lesson_five");
  game.WaitForLevel();
  CHECK(game.Carrots() == 5);
  CHECK(game.World().enableStreakCarrotViews().Value == 2);
  for (int draws = 0; !game.World().isProposeLoose(); ++draws) {
    REQUIRE(draws < 80);
    IsPrompting(game) ? AnswerPrompt(game) : game.Draw();
  }
  CHECK(game.World().trayCardEntity()->isCarrotCard());
  CHECK(game.Shows("AddCarrotFX"));
  game.Play(1);
  game.Input.KeyDown(Engine::Key::Back);
  game.Play(game.FrameSeconds);
  Engine::Click(*game.Find("_endLevelButton"));  // while another question opens
  game.Play(1);
  game.Tap("AreYouSurePopup/Window/_noButton");
  game.Play(1);
  CHECK(game.Find("_endLevelButton")->GetAbove<UIView>()->IsVisible());
  game.Press("End level");
  Engine::Click(game.Find("_plus5View")->GetBelow<Engine::Button>()->Owner());  // while the question opens
  game.Play(1);
  game.WritePictures("streak_question");
  game.Tap("WinStreakAreYouSureWithCarrotsPopup/Window/_noButton");
  game.Play(1);
  CHECK(game.Carrots() == 5);
  CHECK(!game.World().isProposeLoose());
  CHECK(!game.Find("_endLevelButton")->GetAbove<UIView>()->IsVisible());
  game.UseUpStack();
  game.Press("End level");
  game.Play(1);
  game.Tap("WinStreakAreYouSureWithCarrotsPopup/Window/_yesButton");
  game.WaitFor("FinishLevelWithLoosePopup");
  CHECK(game.Carrots() == 0);

  CHECK(game.CountEvents(R"("crm_impression")") == 1);
  CHECK(game.CountEvents(R"("win_streak_tutorial_impression")") == 1);
  CHECK(game.CountEvents(R"("win_streak_impression")") == 4);
  CHECK(game.CountEvents(R"("win_streak_current_progress":5)") >= 1);
  CHECK(game.CountEvents(R"("quit_level_popup")") == 2);
  CHECK(game.CountEvents(R"("response_type":1)") == 1);
}

TEST_CASE("the lesson of the meter waits until that of a new kind of card has ended") {
  Streaker game({.Level = 48});
  game.WaitForMap();
  game.Player().TutorialBigCardShown = game.Player().TutorialFlags->TutorialWinStreakMeterShown = false;
  game.StartWith(4);
  for (auto* words : {"A big card shows two values", "Each carrot counts"}) {
    game.PlayUntil(words, [&] { return game.Reads(words); });
    CHECK(game.Resolve<Tutorial::TutorialCanvas>()->OpenPrompts == 1);
    AnswerPrompt(game);
  }
}

TEST_CASE("the badge's lesson leads on when the badge is out of reach") {
  Streaker game({.Level = 14});
  game.WaitFor("TutorialCloneButton");
  game.Find("WinStreakBadge")->SetAnchoredPosition({0, 5000});
  game.WaitFor("WinStreakMainPopup");
}

TEST_CASE("the stack takes touches up to its last carrot card, on every screen") {
  Streaker game({.Level = 15});
  game.StartWith(3);
  auto& camera = *game.Find("Cameras/Playfield")->Get<Engine::Camera>();
  auto former = Engine::Screen::Size();
  for (Engine::vec2 size : {Engine::vec2(2340, 1080), {2048, 1536}, {1280, 720}}) {
    CAPTURE(size.x);
    game.Screen.Resize(size);
    game.Play(1);
    float end = 0;
    for (auto& card : game.World().GetGroup(M::StackLayout)) {
      end = std::min(end, card.cardView().View->Owner().WorldPosition().x);
    }
    constexpr float kHalfCard = 60;
    auto place = game.Find("_stackTransform")->WorldPosition();
    place.x = end - kHalfCard;
    auto* tray = game.World().trayCardEntity();
    game.Input.Tap(Engine::vec2(camera.WorldToScreen(place)));
    game.Play(1);
    CHECK(game.World().trayCardEntity() != tray);
  }
  game.Screen.Resize(former);
}

TEST_CASE("the badge opens the popup; leaving a level by its menu, and the end of the event, take the carrots") {
  Streaker game({.Level = 15});
  game.StartWith(3);
  auto stack = game.Find("_stackTransform")->WorldPosition().x;
  int common = game.World().GetGroup(M::AllOf(M::StackLayout).NoneOf(M::CarrotCard)).Count();
  std::set<long> places;
  for (auto& card : game.World().GetGroup(M::CarrotCard)) {
    places.insert(std::lround((stack - card.cardView().View->Owner().WorldPosition().x) / 20));
  }
  long first = std::min(common, 17);
  CHECK(places == std::set{first, first + 1, first + 2});
  game.Input.KeyDown(Engine::Key::Back);
  game.Play(1);
  game.Tap("AreYouSurePopup/Window/_yesButton");
  game.WaitForMap();
  CHECK(game.Carrots() == 0);

  game.Streak().IncreaseCarrots(2);
  game.WritePictures("streak_badge");
  game.Tap("WinStreakBadge/_badgeButton");
  game.Tap("WinStreakBadge/_badgeButton");
  game.Play(2);
  game.Input.KeyDown(Engine::Key::Back);  // it does nothing here
  game.WritePictures("streak_popup");
  game.Tap("_infoPopupButton");
  game.Tap("_infoPopupButton");
  game.Play(1.5);
  game.WritePictures("streak_info");
  game.Tap("WinStreakInfoPopup/Window/_closeButton");
  game.Play(1);
  CHECK(!game.Shows("WinStreakInfoPopup"));
  game.Tap("WinStreakMainPopup/Window/_closeButton");
  game.WaitForMap();

  game.Services.Skip(15);
  game.Play(4);
  CHECK(!game.Shows("WinStreakBadge"));
  game.WaitForLevel();
  CHECK(game.Carrots() == 0);
  CHECK(!game.Deal().HasWinStreak);
}

TEST_CASE("a streak that is announced for tomorrow doesn't begin today") {
  Streaker game({.Level = 15});
  game.Services.Inside().Configurations["win_streak"] = [](LocalServices::Call& call) {
    return std::vector<LocalServices::Variant>{
        {LocalServices::Json::object(), call.Now + LocalServices::kDay, call.Now + 9 * LocalServices::kDay}};
  };
  game.WaitForMap();
  game.Play(2);
  CHECK(game.Resolve<WinStreakFacade>()->IsActive());
  CHECK(!game.Resolve<IWinStreakStatusProvider>()->IsEventStarted());
}

TEST_CASE("a move to the permanent streak is explained once, grants its carrots, and the streak then lasts") {
  TestFolder folder;
  LocalServices::Options options{.Level = 15, .Flags = {{"WinStreakPermanent", true}}};
  int carrots = 0, expected = 0;
  SUBCASE("with free carrots") {
    carrots = 2;
    expected = 5;
  }
  SUBCASE("without") { carrots = expected = 3; }
  {
    Streaker game(folder.Path, options);
    game.WaitForMap();
    game.Play(2);
    CHECK(!game.Resolve<IWinStreakStatusProvider>()->IsEventStarted());
    Update(*game.Resolve<StreakRepository>(), [&](auto& streak) {  // as the server's copy of the record would
      streak.Active = true;
      streak.ActiveState = WinStreakType::TransitionToPermanent;
      streak.ActiveConfigHash = game.Resolve<WinStreakFacade>()->GetCurrentConfig()->GetHash();
      streak.CurrentProgress = carrots;
    });
    game.Play(1);
  }
  options.Level = 0;
  Streaker game(folder.Path, options);
  game.WaitFor("_transitionPartView");
  game.Input.Tap({5, 5});  // too early
  game.Play(0.4);
  if (expected > carrots) game.WritePictures("streak_transition");
  game.Play(2);
  CHECK(game.Carrots() == carrots);
  game.TapAnywhere();
  CHECK(game.Carrots() == expected);
  CHECK(game.Resolve<IWinStreakStatusProvider>()->WinStreakType() == WinStreakType::Permanent);
  game.Play(3);
  if (expected > carrots) game.WritePictures("streak_free_carrots");
  game.TapAnywhere();
  game.Tap("WinStreakMainPopup/Window/_closeButton");
  game.WaitForMap();
  game.Services.Skip(100);
  game.Resolve<WinStreakStatusProvider>()->StopEventIfNeed();
  CHECK(game.Carrots() == expected);
  CHECK(game.Shows("_permanentPart"));
}

TEST_CASE("without its scenes a level still begins with its carrots, and a win reaches its window") {
  Streaker game({.Level = 15});
  game.WaitForMap();
  BreakAssets(*game.Runner->Game(), {"WinStreakStartLevelBunny", "AddCarrotFX", "WinStreakWinLevelBunny"});
  LogCapture log;
  game.StartWith(4);
  CHECK(game.World().GetGroup(M::AllOf(M::CarrotCard, M::StackLayout)).Count() == 2);
  CHECK(game.World().enableStreakCarrotViews().Value == 1);
  game.Win();
  game.PlayUntil("the window", [&] { return game.FindButton("Next"); });
  CHECK(game.Carrots() == 5);
  CHECK(!game.Shows("WinStreakWinLevelCarrotBoard"));
  CHECK(log.Lines(LogLevel::Error).size() == 3);
}
