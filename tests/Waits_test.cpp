// Seconds: 220
#include "base/LogCapture.h"
#include "events/leagues/map/MasterLeaguesUnlockTutorialController.h"
#include "farm/deco/lessons/TutorialDecoStoreLobbyBadgeController.h"
#include "farm/hall/lessons/HallOfFarmsBadgeLessons.h"
#include "tests/FarmPlayer.h"
#include "tests/PassPlayer.h"
#include "tests/Sight.h"

// A server that takes its time holds nobody: a call may last some 400 seconds.

using LocalServices::Fault;

namespace {

constexpr double kLongest = 9;  // seconds without a way on; the shop asks for its page and then for its looks

Fault NoAnswerFrom(std::string path) {
  return {.Path = std::move(path), .Is = Fault::Kind::Delay, .Count = Fault::kAlways, .Delay = 400'000};
}

/// A player on the map with all events.
struct Forsaken : SurePlayer {
  explicit Forsaken(int level = 120) : SurePlayer({}, WithEvents(level)) {
    FrameSeconds = 1 / 20.;
    PlayUntil("the map", [this] { return RunnerOf<RootMapState>() && !Find("SplashScreen"); }, 60);
    for (auto& [lesson, name] : NamesOf<Features::Farm::FarmLesson>())
      Resolve<Features::Farm::FarmLessonFlags>()->Finish(Features::Farm::FarmLesson(lesson));
    Play(20);  // the badges
    ComeBack(*this);
  }
  static LocalServices::Options WithEvents(int level) {
    LocalServices::Options options{.Level = level};
    for (auto* flag : {"DiceQuest", "FarmerPass", "MyFarm", "GoldenGladeFeature", "Narrative", "Piggy", "Tournaments",
                       "CropMaster", "HallOfFarms", "CollectiblesAlbum", "InApps", "PersonalOffers", "MasterLeagues"})
      options.Flags.emplace(flag, true);
    return options;
  }

  bool IsLed() const { return ShownByLesson<Tutorial::TutorialCloneButtonView>(*this); }
  /// Finds the button by the end of its path.
  std::optional<Reachable> FindReachable(std::string_view path) const {
    auto buttons = ReachableButtons(*this);
    auto found = std::ranges::find_if(buttons, [&](auto& each) { return PathOf(*each.Node).ends_with(path); });
    return found == buttons.end() ? std::nullopt : std::optional(*found);
  }
  /// Enters a screen from the map, by these buttons.
  void Enter(const std::vector<std::string>& way) {
    ComeBack(*this);
    for (auto& button : way) {
      PlayUntil(button.c_str(), [&] { return FindReachable(button); });
      Input.Tap(FindReachable(button)->Pixel);
      Play(1);
    }
    if (!way.empty()) Play(5);
  }
  /// How long nothing on the screen answers a finger.
  double WaitForWayOn() {
    double wait = 0;
    for (; wait < 30 && !IsIdle(*this) && !IsLed() && ReachableButtons(*this).empty(); wait += 0.25) Play(0.25);
    return wait;
  }
  /// Presses each button of the screen that this enters, while no service answers.
  void PressEveryButton(const std::function<void()>& enter, double longest = kLongest) {
    enter();  // the first visit may bring a greeting
    enter();
    std::vector<std::string> paths;
    for (auto& button : ReachableButtons(*this)) paths.push_back(PathOf(*button.Node));
    CHECK(paths.size() > 1);
    for (auto& path : paths) {
      CAPTURE(path);
      enter();
      auto button = FindReachable(path);
      if (!button) continue;  // an event's badge may have gone
      Services.Faults = {NoAnswerFrom("")};
      Input.Tap(button->Pixel);
      for (int steps = 0; steps < 3; ++steps) {
        Play(1.5);
        CHECK(WaitForWayOn() < longest);
        StepOut(*this, steps);
      }
      Services.Faults.clear();
      Play(2);
      ComeBack(*this);
    }
  }
};

}  // namespace

TEST_CASE("when no service answers any more, every button soon leads on") {
  const struct {
    std::string Screen;
    std::vector<std::string> Way;
    double Longest = kLongest;
  } screens[] = {
      {"the map", {}},
      {"the shop", {"_creditsMeterView/_rootTransform/_button"}, 12},  // it looks again before it sells
      {"the settings", {"_menuButton", "_settingsButton"}},
      {"the choice of an account", {"_facebookButton", "_facebookConnectButton"}, 17},  // it asks and then connects
      {"the album", {"AlbumLobbyBadge/_badgeButton"}, 12},  // it opens the map and then the shop
      {"the dice quest", {"DiceQuestBadge/_badgeButton"}},
      {"the glade", {"GladeLobbyBadge/_badgeButton"}},
      {"the farm", {"FarmLobbyBadge/_badgeButton"}},
      {"the deco store", {"DecoCollectionBadge/_badgeButton"}},
  };
  LogCapture log;
  Forsaken game;
  for (auto& screen : screens) {
    CAPTURE(screen.Screen);
    game.PressEveryButton([&] { game.Enter(screen.Way); }, screen.Longest);
  }
}

TEST_CASE("when no service answers any more, a player leaves the leagues and a won level") {
  LogCapture log;
  {
    Forsaken game(11392);
    game.PressEveryButton([&] {
      ComeBack(game);
      game.TapAt(*game.Find("MasterLeaguesBadge"), "Cameras/Map");
      game.Play(6);
    });
  }
  Forsaken game;
  game.WaitForLevel();
  game.Services.Faults = {NoAnswerFrom("")};
  game.Win();
  for (int steps = 0; steps < 100 && !IsIdle(game); ++steps) {
    game.Play(0.5);
    CHECK(game.WaitForWayOn() < kLongest);
    StepOut(game, steps);
  }
  CHECK(IsIdle(game));
}

TEST_CASE("a new device whose game gets no answer from its start on soon leads on") {
  LogCapture log;
  ShopPlayer game(ShopPlayer::NotWaiting(), {}, {.Level = 400});
  game.Services.Faults = {NoAnswerFrom("")};
  game.PlayUntil("a way on", [&] { return !ReachableButtons(game).empty(); }, 15);
}

TEST_CASE("the golden ticket's sale opens with the look on the device, and closes without a price") {
  PassPlayer game(PassPlayer::Sides::Both);
  game.Open();
  game.CollectAll();
  LogCapture log;
  game.Services.Faults = {NoAnswerFrom("")};
  game.TouchPart("_getGoldenTicketButtons_0");
  game.WaitFor("DynamicPurchasePopup", kLongest);
  game.Play(1.5);
  game.Touch(*game.Find("DynamicPurchasePopup")->FindBelow("_closeButton"));
  game.PlayUntil("the missions", &PassPlayer::IsIn<MissionsPopupListState>);
}

TEST_CASE("a payment that the server is slow to confirm goes on without its screen, and is paid once") {
  ShopPlayer game;
  auto credits = game.Player().Credits;
  game.OpenShop();
  game.Services.Faults = {{.Path = "android-api", .Is = Fault::Kind::Delay, .Delay = 60'000}};
  game.Buy(0);
  game.PlayUntil("the message", [&] { return game.Reads("Almost there"); }, 15);
  game.Press("OK");
  game.Play(1.5);
  game.CloseShop();
  game.WaitFor("AfterPurchaseSuccessPopup", 10);
  CHECK(game.CollectRestored() == 1);
  game.Play(70);
  CHECK(game.CollectRestored() == 0);
  CHECK(game.Player().Credits == credits + game.Promised("shop", 0).Credits());
  CHECK(game.Unfinished().Items.empty());
}

TEST_CASE("a gift whose look is slow to come doesn't hold the map, and isn't lost") {
  TestFolder folder;
  LocalServices::Options options{.Level = 5, .Flags = {{"InApps", true}, {"Mpp", false}}};
  {
    LogCapture log;
    ShopPlayer game(ShopPlayer::NotWaiting(), folder.Path, options);
    game.Services.Faults = {NoAnswerFrom("assets-service")};
    game.PlayUntil("the map", [&] { return game.IsOnMap(); }, 30);
    game.Play(2);
    CHECK(game.IsOnMap());
  }
  ShopPlayer game(folder.Path, options);
  game.PlayUntil("the gift", [&] { return game.Reads("A gift for you!"); });
}

TEST_CASE("no lesson waits on the map for a badge that can't stand there") {
  ShopPlayer game({}, {.Level = 12, .Flags = {{"MyFarm", true}, {"HallOfFarms", true}, {"DecoStore", true}}});
  game.Play(5);
  auto isDue = [&]<class T>(Factory<T> lesson) { return lesson.Create()->IsEnabledTutorial(); };
  auto container = game.Runner->Game();
  CHECK(!isDue(Factory<Features::Deco::TutorialDecoStoreLobbyBadgeController>(container)));  // the farm comes first
  game.Services.Faults.push_back({.Path = "brm-my-farm-progression-service/public/v2/progress",
                                  .Count = Fault::kAlways,
                                  .Status = 400,
                                  .Body = R"({"code":-1})"});
  game.Resolve<Features::Farm::IFarmService>()->TriggerUpdateFarmStatusByUserAction();
  game.Play(5);
  CHECK(!isDue(Factory<Features::HallOfFarms::TutorialHallOfFarmsLobbyBadgeController>(container)));  // an empty book
}
