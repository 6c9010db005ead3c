// Seconds: 240
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/player/records/TutorialRecords.h"
#include "common/player/records/UnsyncedData.h"
#include "farm/hall/badge/HallOfFarmsBadgeObserver.h"
#include "farm/hall/service/HallOfFarmsService.h"
#include "farm/hall/states/HallOfFarmsStates.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/graphics/Tiles.h"
#include "tests/FarmPlayer.h"

using namespace Features::HallOfFarms;
using LocalServices::Fault;

namespace {

constexpr auto kHistory = R"({"seasons": [
  {"seasonId": 1, "completionCount": 0, "chaptersCount": 3, "chapters": [
    {"chapterId": 1, "completionCount": 1}, {"chapterId": 2, "completionCount": 0}, {"chapterId": 3, "completionCount": 0}]},
  {"seasonId": 2, "completionCount": 2, "chaptersCount": 3, "chapters": [
    {"chapterId": 1, "completionCount": 2}, {"chapterId": 2, "completionCount": 1}, {"chapterId": 3, "completionCount": 1}]}]})";

/// A player who knows the farm and its book.
struct Reader : FarmPlayer {
  explicit Reader(const char* history = kHistory) : FarmPlayer({}, WithBook()) {
    if (!history) return;
    Services.Faults.push_back({.Path = FarmPath("history"), .Count = Fault::kAlways, .Status = 200, .Body = history});
  }
  static LocalServices::Options WithBook() {
    LocalServices::Options options{.Level = 12};
    options.Flags["HallOfFarms"] = true;
    return options;
  }
  static std::string FarmPath(const std::string& call) { return "brm-my-farm-progression-service/public/v2/" + call; }

  void WaitForBook() {
    PlayUntil("the open book", [this] {
      auto core = FindRunning<HallOfFarmsCoreState>(*RootController::Instance());
      return core && core->CurrentState() == ControllerState::Running && !Shows("Loading");
    });
    Play(0.6);
  }
  void OpenBook() {
    PlayUntil("the book's badge", [this] { return Shows("HallOfFarmsBadge"); });
    Play(0.8);
    Touch("HallOfFarmsBadge/_badgeButton");
    WaitForBook();
  }
  std::string Words(const std::string& path) const {
    auto* node = Find("Stage/Pages/" + path);
    return node && node->IsActiveInTree() ? node->Get<Engine::Text>()->Get() : "";
  }
  void TurnPage(const char* arrow) {
    Touch(arrow);
    Play(0.1);
    WaitForBook();
  }
};

}  // namespace

TEST_CASE("a player leafs through the books of two seasons, and returns to the farm") {
  Reader game;
  game.WaitForBadge();
  game.SkipFarmLessons();
  game.EnterFarm();
  game.WaitForIdleFarm();
  game.WritePictures("hall_farm_badge");
  game.OpenBook();
  game.WritePictures("hall_season_1");
  CHECK(game.Words("_leftPage/_chapterId") == "Chapter 1");
  CHECK(game.Words("_leftPage/_snapshotView/_chapterName") == "Home Again");
  CHECK(game.Words("_rightPage/_chapterId") == "Chapter 2");
  CHECK(game.Words("_rightPage/_snapshotView/_chapterName") == "");  // not finished yet
  CHECK_FALSE(game.Shows("_backArrowButton"));
  game.TurnPage("_forwardArrowButton");
  CHECK(game.Words("_leftPage/_chapterId") == "Chapter 3");
  CHECK_FALSE(game.Shows("_forwardArrowButton"));

  game.Touch("Books/Season2/_bookButton");
  game.Play(1.2);
  game.WritePictures("hall_between_books");
  game.WaitForBook();
  game.WritePictures("hall_season_2");
  CHECK(game.Words("_leftPage/_snapshotView/_chapterName") == "Bring In the Harvest");
  CHECK(game.CountEvents("farm_season_number_2") == 1);
  game.TurnPage("_forwardArrowButton");
  game.TurnPage("_backArrowButton");
  CHECK(game.Words("_leftPage/_chapterId") == "Chapter 1");

  game.Touch("_closeButton");
  game.WaitForIdleFarm();
}

TEST_CASE("at a chapter's end its photo flies into the book, and a lesson leads there before the reward") {
  Reader game(nullptr);
  game.WaitForBadge();
  game.SkipFarmLessons();
  game.WinGems(2715 + 30);
  game.EnterFarm();
  game.PlayUntil("the photo", [&] {
    if (game.IsOnIdleFarm()) game.TouchIndicator();
    if (game.FindButton("Keep")) {
      game.TouchButton("Keep");
      game.Play(1);
    }
    return game.Shows("Snapshot");
  });
  game.Play(1.2);
  game.WritePictures("hall_photo");
  game.PlayUntil("the lesson", [&] { return game.IsInLesson(); });
  game.Play(1.5);
  AnswerPrompt(game);
  game.WaitForBook();
  CHECK(game.Words("_leftPage/_snapshotView/_chapterName") == "Home Again");
  CHECK(game.Resolve<HallOfFarmsService>()->IsSnapshotShowed(1, 1, 0));
  CHECK(game.Player().TutorialFlags->HallOfFarmsFarmBadgeComplete);
  game.Touch("_closeButton");

  for (int chapter : {1, 2, 3}) {
    game.TouchButton("Collect");
    if (chapter == 3) break;
    game.TouchButton("Build");
    if (chapter == 2) {
      game.PlayUntil("the whole season", [&] {
        if (game.IsOnIdleFarm()) game.TouchIndicator();
        if (game.FindButton("Keep")) {
          game.TouchButton("Keep");
          game.Play(1);
        }
        return game.Shows("SnapshotBook") && game.Shows("Snapshot");
      });
      for (int moment = 1; moment <= 4; ++moment) {
        game.Play(1);
        game.WritePictures("hall_complete_" + std::to_string(moment));
      }
    }
    game.BuildChapter();
  }
  CHECK_FALSE(game.Resolve<HallOfFarmsService>()->IsSnapshotShowed(1, 1, 0));  // seasons come again
  game.WaitForButton("Start over");
  game.PressBack();
  game.WaitForIdleFarm();

  game.Services.Skip(28);
  game.TouchButton("Continue");
  game.TouchButton("Collect");
  game.WaitForMap();
  CHECK_FALSE(game.Shows("FarmLobbyBadge"));
  game.WritePictures("hall_map_badge");
  game.OpenBook();
  game.TurnPage("_forwardArrowButton");
  CHECK(game.Words("_leftPage/_snapshotView/_chapterName") == "By the Brook");
  game.Touch("_closeButton");
  game.WaitForMap();
}

TEST_CASE("between seasons a lesson on the map leads to the book") {
  Reader game;
  game.AskForMapLessons();
  game.Services.Faults.push_back(
      {.Path = Reader::FarmPath("progress"), .Count = Fault::kAlways, .Status = 400, .Body = R"({"code":-1})"});
  using History = Features::Farm::FarmHistoryResponse;
  game.PlayUntil("the login", [&] {
    auto device = game.Runner->Game() && game.Runner->Game()->Has<IRepository<UnsyncedData>>()
                      ? game.Resolve<IRepository<UnsyncedData>>()->Get()
                      : nullptr;
    return device && !device->UserID.empty();
  });
  game.Resolve<IRepository<History>>()->Update(std::make_shared<History>(ParseJson<History>(kHistory)), {});
  game.PlayUntil("the lesson", [&] { return game.IsInLesson() && !game.Shows("SplashScreen"); });
  AnswerPrompt(game);
  game.WaitForBook();
  CHECK(game.CountEvents("hall_of_farm_tutorial_season_end") == 2);
  game.Touch("_closeButton");
  game.PlayUntil("the map", [&] { return game.Shows("HallOfFarmsBadge"); });

  struct Row : IBadgesAligner {
    using IBadgesAligner::Place;
  };
  auto badges = game.Resolve<IBadgesAligner>();
  for (auto type : {BadgeType::DecoStore, BadgeType::MissionsV4}) {
    if (badges->GetAlignedBadge(type)) continue;
    (badges.get()->*&Row::Place)(type, [](auto& holder) -> Engine::Node& { return holder.Add("Badge"); });
  }
  game.Services.Faults.clear();  // the next season begins while the row is full
  game.Resolve<Features::Farm::IFarmService>()->TriggerUpdateFarmStatusByUserAction();
  game.PlayUntil("the farm's badge", [&] { return game.Shows("FarmLobbyBadge"); });
}

TEST_CASE("a missing photo leaves its frame empty, and no photo holds up the farm") {
  Reader game;
  game.WaitForBadge();
  BreakAssets(*game.Runner->Game(), {"hof_1_chapter_1_texture"});
  LogCapture log;
  game.SkipFarmLessons();
  game.Player().TutorialFlags->HallOfFarmsFarmBadgeComplete = true;
  game.WinGems(300);
  game.EnterFarm();
  game.WaitForIdleFarm();
  game.OpenBook();
  CHECK(game.Words("_leftPage/_snapshotView/_chapterName") == "Home Again");
  CHECK_FALSE(game.Find("_leftPage/_snapshotView/_snapshot")->Get<TileGraphic>()->IsEnabled());
  game.WritePictures("hall_missing_photo");
  game.Touch("Books/Season2/_bookButton");
  game.Play(1);
  game.WaitForBook();
  CHECK(game.Find("_leftPage/_snapshotView/_snapshot")->Get<TileGraphic>()->IsEnabled());
  game.Touch("_closeButton");
  game.WaitForIdleFarm();
  game.BuildChapter();
  for (auto& line : log.Lines(LogLevel::Error)) FAIL_CHECK(line);
}

TEST_CASE("whoever has no farm is told so, and a book that can't be shown leads back") {
  LogCapture log;
  Reader game(R"({"seasons": []})");
  SUBCASE("there is no season at all") {
    game.Services.Faults.push_back(
        {.Path = Reader::FarmPath("progress"), .Count = Fault::kAlways, .Status = 400, .Body = R"({"code":-1})"});
    game.WaitForMap();
    game.Play(2);
    CHECK_FALSE(game.Shows("HallOfFarmsBadge"));
    game.Resolve<HallOfFarmsBadgeObserver>()->NotifyAboutClick();
    game.PlayUntil("the message", [&] { return game.Reads("No farms yet"); });
    game.Play(1);
    game.WritePictures("hall_no_farms");
  }
  SUBCASE("its canvas is broken") {
    game.WaitForMap();
    game.Play(2);
    BreakAssets(*game.Runner->Game(), {"HallOfFarmsCanvas"});
    game.Resolve<HallOfFarmsBadgeObserver>()->NotifyAboutClick();
  }
  game.TouchButton("OK");
  game.WaitForMap();
}
