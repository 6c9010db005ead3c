// Seconds: 600
#include <doctest/doctest.h>
#include <fmt/format.h>

#include "base/LogCapture.h"
#include "common/flags/ISegmentationProvider.h"
#include "engine/device/Device.h"
#include "farm/deco/api/DecoFeatures.h"
#include "farm/hall/service/HallOfFarmsService.h"
#include "farm/season/api/FarmViewModels.h"
#include "farm/season/cheats/FarmCheatsService.h"
#include "farm/season/popups/SeasonalTemplates.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/farm/FarmTimeFormatConverter.h"
#include "presentation/farm/world/FarmAreaControllers.h"
#include "session/sync/api/Sync.h"
#include "tests/FarmPlayer.h"
#include "tests/Goods.h"

using namespace Features::Farm;
using LocalServices::Fault;

namespace {

std::string FarmPath(const std::string& call) { return "brm-my-farm-progression-service/public/v2/" + call; }

std::string TextAt(const GameTest& game, std::string_view path) { return game.Find(path)->Get<Engine::Text>()->Get(); }

/// What the first season's chapters up to this one pay. The last one brings the grand prize too.
Goods PrizesUntil(GameTest& game, int lastChapter) {
  Goods prizes = lastChapter == 3 ? Goods::In(game, "farm", "/seasons/0/grandPrize") : Goods();
  for (int chapter = 0; chapter < lastChapter; ++chapter)
    prizes = prizes + Goods::In(game, "farm", fmt::format("/seasons/0/chapters/{}/rewards", chapter));
  return prizes;
}
Goods WorthOfGems(GameTest& game, int gems) {
  auto number = [&](const char* name) { return NumberIn<double>(game, "farm", name); };
  return Goods::WorthOf(game, number("/leastLevels") + gems * number("/levelsPerGem"));
}

/// The picture that the task's item shows in the world.
std::string LookOf(const GameTest& game, int chapterId, int taskId) {
  auto* body = game.Find(fmt::format("Area_{}/task_{}/Body", chapterId, taskId));
  return body->GetBelow<Engine::SpriteRenderer>(Engine::Search::ActiveOnly)->Picture().Name();
}

void Draw(GameTest& game, const std::string& name) {
  if (PictureTest::WantedPictures()) game.WritePictures("farm_" + name);
}

void AnswerLesson(FarmPlayer& game, const std::string& name) {
  game.PlayUntil(name.c_str(), [&] { return game.IsInLesson(); });
  game.Play(1.5);
  // A prompt is laid out once, so it is drawn on the screen that it was made for.
  if (auto* device = PictureTest::WantedPictures()) game.Screen.Write("farm_lesson_" + name + "_" + device);
  AnswerPrompt(game);
}

void FollowLessonsToMap(FarmPlayer& game) {
  for (int calmSeconds = 0; calmSeconds < 3; ++calmSeconds) {
    game.PlayUntil("the map, after its lessons", [&] {
      if (game.IsOnMap()) return true;
      calmSeconds = 0;
      if (game.IsInLesson())
        AnswerPrompt(game);
      else if (game.FindButton("Collect"))
        game.TouchButton("Collect");
      return false;
    });
    game.Play(1);
  }
}

/// A player who knows the farm stands on it.
struct SkilledFarmer : FarmPlayer {
  explicit SkilledFarmer(int gems, const std::filesystem::path& folder = {}) : FarmPlayer(folder) {
    WaitForBadge();
    SkipFarmLessons();
    if (gems) WinGems(gems);
    EnterFarm();
    WaitForIdleFarm();
  }
  /// The server does what is asked, and no answer comes, until the network is mended.
  void LoseAnswersTo(const std::string& call) {
    Services.Faults.push_back({.Path = FarmPath(call), .Is = Fault::Kind::AnswerLost, .Count = Fault::kAlways});
  }
  void MendAtPopup() {
    WaitForButton("Try again");
    REQUIRE(Shows("NoConnectionPopup"));
    Services.Faults.clear();
  }
  void Reenter() {
    WaitForIdleFarm();
    PressBack();
    EnterFarm();
  }
};

}  // namespace

TEST_CASE("a player learns the farm, builds a whole season, replays it, and meets the next one") {
  FarmPlayer game;
  if (auto* device = PictureTest::WantedPictures())
    game.Screen.Resize(device == std::string("tablet") ? Engine::vec2(2048, 1536) : Engine::vec2(2340, 1080));
  game.AskForMapLessons();
  game.PlayUntil("the badge", [&] { return game.Shows("FarmLobbyBadge") && !game.Shows("SplashScreen"); });
  game.Play(1);
  CHECK(TextAt(game, "_lobbyBadgeAnimatedTimerView/_statusTextField") == "27 days");
  AnswerLesson(game, "badge");

  game.PlayUntil("the intro's lesson", [&] { return game.Shows("FarmIntroPopup") && game.IsInLesson(); });
  game.PressBack();  // it doesn't close the popup behind the lesson
  AnswerLesson(game, "intro");
  Draw(game, "intro");
  game.TouchButton("Build");
  AnswerLesson(game, "first_task");
  Draw(game, "building");
  AnswerLesson(game, "bar");
  CHECK(LookOf(game, 1, 1) == "house_1");
  game.WaitForButton("Collect");
  Draw(game, "gems");
  game.TouchButton("Collect");
  CHECK(game.Season().Gems == 25);
  AnswerLesson(game, "second_task");

  game.WaitForButton("Keep");
  game.Touch("Skin2/_button");
  game.Play(1);
  Draw(game, "skins");
  game.TouchButton("Keep");
  game.Play(1);
  game.TouchButton("Keep");
  game.WaitForIdleFarm();
  CHECK(game.Season().Gems == 0);
  CHECK(TextAt(game, "_progressText") == "2/5");
  Draw(game, "idle");

  game.TouchIndicator();
  game.WaitForButton("Play");
  Draw(game, "out_of_gems");
  game.PressBack();
  game.WaitForIdleFarm();
  game.Touch("_infoButton");
  game.Play(1);
  Draw(game, "info");
  game.PressBack();

  auto wallet = Goods::Of(game);
  game.WinGems(2690 + 30);
  game.BuildChapter();
  AnswerLesson(game, "reward");
  Draw(game, "reward");
  game.TouchButton("Collect");
  AnswerLesson(game, "prize");
  CHECK(Goods::Of(game) == wallet + PrizesUntil(game, 1));
  for (int chapter : {2, 3}) {
    game.TouchButton("Build");
    CHECK(game.Season().CurrentChapter->ChapterId == chapter);
    game.BuildChapter();
    game.TouchButton("Collect");
  }
  game.WaitForButton("Start over");
  CHECK(Goods::Of(game) == wallet + PrizesUntil(game, 3));
  CHECK(TextAt(game, "_dailyHarvestPercentageText") == "+25%");
  Draw(game, "replay");
  game.PressBack();

  game.WaitForIdleFarm();
  game.Touch("_crossButton");
  FollowLessonsToMap(game);
  wallet = Goods::Of(game);
  game.EnterFarm();
  game.WaitForIdleFarm();
  CHECK(LookOf(game, 1, 1) == "house_2");
  CHECK(LookOf(game, 3, 5) == "gazebo_1");
  for (int decoId = 101; decoId <= 110; ++decoId)
    game.Resolve<IFarmDecoViewModel>()->AnimateStageComplete(decoId, {}).Forget();
  game.Play(2);
  Draw(game, "finished");
  game.Touch("_recompletionButton");
  game.TouchButton("Start over");
  game.WaitForButton("No");
  Draw(game, "start_over");
  game.PressBack();
  game.TouchButton("Start over");
  game.TouchButton("Yes");
  game.WaitForIdleFarm();
  CHECK(game.Season().RecompletionLoopCount == 1);
  CHECK(LookOf(game, 1, 1) == "house_0");
  Draw(game, "again");

  game.Services.Skip(28);
  game.WaitForButton("Continue");
  Draw(game, "season_end");
  game.TouchButton("Continue");
  game.Play(1);
  Draw(game, "exchange_gems");
  game.WaitForButton("Collect");
  Draw(game, "exchange");
  game.TouchButton("Collect");
  game.WaitForMap();
  CHECK(Goods::Of(game) == wallet + WorthOfGems(game, 30));
  CHECK(!game.Shows("FarmLobbyBadge"));

  game.Services.Skip(0.01);
  game.Play(1);
  game.Resolve<IFarmService>()->TriggerUpdateFarmStatusByUserAction();
  game.EnterFarm();
  AnswerLesson(game, "intro_2");
  CHECK(TextAt(game, "_chapterNameText") == "Bring In the Harvest");
  game.SkipFarmLessons();
  game.TouchButton("Build");
  game.WinGems(300);
  game.BuildChapter();
  game.TouchButton("Collect");
  game.TouchButton("Build");
  game.WaitForIdleFarm();
  CHECK(LookOf(game, 1, 1) == "barn_3");
  Draw(game, "autumn");

  const std::pair<const char*, int> events[] = {
      {"farm_chapter_completed", 4}, {"gems_conversion", 1},       {"mf_lobby_tutorial_click", 1},
      {"oog_popup_click", 1},        {"first_gems_free_click", 1}, {"first_task_tutorial_click", 1},
      {"info_lobby_badge", 1},       {"recomp_lobby_click", 1},    {"mf_event_end_reward_popup", 1}};
  for (auto [name, count] : events) CHECK_MESSAGE(game.CountEvents(name) == count, std::string(name));
  CHECK(game.CountEvents("farm_error") == 0);
}

TEST_CASE("a season that ends on the farm leads to the map, also when the next one begins behind its popup") {
  SkilledFarmer game(10);
  game.Services.Skip(28);
  game.TouchButton("Continue");
  game.WaitForButton("Collect");
  game.Services.Skip(0.01);
  game.Play(1);
  game.Resolve<ISegmentationProvider>()->OnUpdateFeatures();  // the farm is asked for again
  game.PlayUntil("the next season", [&] { return game.Status() == FarmStatus::Active && game.Season().SeasonId == 2; });
  game.TouchButton("Collect");
  game.WaitForMap();
}

TEST_CASE("the reward of a built chapter outlives its season") {
  TestFolder folder;
  {
    SkilledFarmer game(295 + 5, folder.Path);
    SUBCASE("before its claim") { game.BuildChapter(); }
    SUBCASE("before the choice of its last look") {
      game.PlayUntil("the last task", [&] {
        if (IsBuilt(game.Season().CurrentChapter->Tasks.back())) return true;
        if (game.IsOnIdleFarm()) game.TouchIndicator();
        if (game.FindButton("Keep")) game.TouchButton("Keep");
        return false;
      });
    }
  }  // the game ends there
  FarmPlayer game(folder.Path);
  game.WaitForMap();
  game.Services.Faults.push_back({.Path = FarmPath("progress"), .Is = Fault::Kind::Delay, .Delay = 3000});
  game.Services.Skip(28);
  game.TouchButton("Continue");
  game.TouchButton("Collect");
  game.WaitForMap();
  game.Services.Skip(0.01);
  game.WaitForBadge();
  game.SkipFarmLessons();
  game.EnterFarm();
  game.PlayUntil("the reward", [&] { return game.Shows("ChapterRewardPopup"); });
}

TEST_CASE("a lesson goes along with its badge, and with the size of the window") {
  using namespace Common::Tutorial;
  FarmPlayer game;
  game.AskForMapLessons();
  game.PlayUntil("the badge's lesson", [&] { return game.IsInLesson() && !game.Shows("SplashScreen"); });
  game.Play(1);
  auto& badge = *game.Find("FarmLobbyBadge");
  auto isAtBadge = [&](const Engine::Node& node) {
    return glm::distance(game.PixelOf(node), game.PixelOf(badge, badge.Bounds().Center())) < 2;
  };
  auto full = Engine::Screen::Size();
  for (auto [step, size] :
       {std::pair(0.f, full), {-150.f, full}, {40.f, full}, {0.f, {2048, 1536}}, {0.f, {1280, 720}}}) {
    badge.SetPosition(badge.Position() + Engine::vec3(step, 0, 0));
    if (size != Engine::Screen::Size()) game.Screen.Resize(size);
    game.Play(0.1);
    CHECK(isAtBadge(ShownByLesson<TutorialHighlighterView>(game)->HighlightedAreaRectTransform()));
    CHECK(isAtBadge(ShownByLesson<TutorialCloneButtonView>(game)->Owner()));
  }
  AnswerPrompt(game);
  game.PlayUntil("the farm", [&] { return game.Shows("FarmIntroPopup"); });
}

TEST_CASE("whichever answer is lost, gems are spent once and each prize is paid once") {
  SkilledFarmer game(2715 + 10);
  auto wallet = Goods::Of(game);
  game.TouchIndicator();
  game.LoseAnswersTo("task/skin");
  game.TouchButton("Keep");
  game.MendAtPopup();
  Draw(game, "no_connection");
  game.TouchButton("Try again");

  game.WaitForIdleFarm();
  game.LoseAnswersTo("task/complete");
  game.TouchIndicator();
  game.MendAtPopup();
  game.PressBack();
  game.TouchIndicator();
  game.WaitForButton("Keep");
  CHECK(game.Season().Gems == 2700);

  // The claim is sent again; or it is given up, for the next chapter and for the last.
  for (int chapter : {1, 2, 3}) {
    game.BuildChapter();
    game.LoseAnswersTo("claim-rewards");
    game.TouchButton("Collect");
    game.MendAtPopup();
    if (chapter == 1) {
      game.TouchButton("Try again");
    } else {
      game.PressBack();
      game.Reenter();
      game.Services.Faults.push_back({.Path = FarmPath("claim-rewards"), .Status = 400, .Body = R"({"code":-5})"});
      game.TouchButton("Collect");
      game.Play(1);
      game.Services.Faults.clear();
    }
    if (chapter < 3) game.TouchButton("Build");
  }
  game.LoseAnswersTo("recomplete");
  game.TouchButton("Start over");
  CHECK(Goods::Of(game) == wallet + PrizesUntil(game, 3));
  game.TouchButton("Yes");
  game.MendAtPopup();
  game.TouchButton("Try again");
  game.WaitForIdleFarm();
  CHECK(game.Season().RecompletionLoopCount == 1);

  game.LoseAnswersTo("exchange");
  game.Services.Skip(28);
  game.WaitForMap();
  game.Services.Faults.clear();
  game.Services.Skip(1);
  game.Resolve<IFarmService>()->TriggerUpdateFarmStatusByUserAction();
  game.TouchButton("Continue");
  game.TouchButton("Collect");
  game.WaitForBadge();
  game.Play(3);
  CHECK(game.IsOnMap());
  CHECK(game.Season().SeasonId == 2);
  CHECK(Goods::Of(game) == wallet + PrizesUntil(game, 3) + WorthOfGems(game, 10));
}

TEST_CASE("a game that is closed before a prize is granted pays it in its next run") {
  TestFolder folder;
  Goods wallet;
  {
    SkilledFarmer game(295 + 5, folder.Path);
    wallet = Goods::Of(game);
    game.BuildChapter();
    game.LoseAnswersTo("claim-rewards");
    game.TouchButton("Collect");
  }
  {
    FarmPlayer game(folder.Path, {});
    game.EnterFarm();
    game.TouchButton("Collect");
    game.TouchButton("Build");
    game.WaitForIdleFarm();
    wallet = wallet + PrizesUntil(game, 1);
    CHECK(Goods::Of(game) == wallet);
    game.Services.Skip(28);
    game.WaitForButton("Continue");
  }
  FarmPlayer game(folder.Path, {});
  game.TouchButton("Continue");
  game.TouchButton("Collect");
  game.WaitForMap();
  CHECK(Goods::Of(game) == wallet + WorthOfGems(game, 5));
}

TEST_CASE("a prize waits for the cloud's record, which would have replaced it") {
  SkilledFarmer game(295 + 5);
  auto wallet = Goods::Of(game);
  auto collectAfterDownload = [&] {
    game.WaitForButton("Collect");
    game.Services.Faults.push_back({.Path = "brm-sync-service/public/v1/legacy/startSession",
                                    .Status = 200,
                                    .Body = R"({"data":{"hint":"USE_CLOUD"}})"});
    game.Resolve<ISyncService>()->InitiateStartSession().Forget();
    game.TouchButton("Collect");
    game.Press("Got it");
    game.Play(2);
  };
  SUBCASE("of a chapter") {
    game.BuildChapter();
    collectAfterDownload();
    game.WaitForBadge();
    game.SkipFarmLessons();
    game.EnterFarm();
    game.TouchButton("Collect");
    game.WaitForButton("Build");
    CHECK(Goods::Of(game) == wallet + PrizesUntil(game, 1));
  }
  SUBCASE("of the season's end") {
    game.Services.Skip(28);
    game.TouchButton("Continue");
    collectAfterDownload();
    game.TouchButton("Continue");
    game.TouchButton("Collect");
    CHECK(Goods::Of(game) == wallet + WorthOfGems(game, 300));
  }
}

TEST_CASE("a slow answer brings a loader, and the third refusal closes the farm") {
  SkilledFarmer game(100);
  game.Services.Faults.push_back(
      {.Path = FarmPath("task/complete"), .Is = Fault::Kind::Delay, .Count = 3, .Delay = 2500});
  game.TouchIndicator();
  game.Play(1.6);
  CHECK(!game.Shows("BaseLoaderView"));
  game.Play(0.6);
  CHECK(game.Shows("BaseLoaderView"));
  game.Services.Faults.clear();
  game.WaitForButton("Keep");
  CHECK(!game.Shows("BaseLoaderView"));

  game.Services.Faults.push_back(
      {.Path = FarmPath("task/skin"), .Count = Fault::kAlways, .Status = 400, .Body = R"({"code":-3})"});
  game.TouchButton("Keep");
  for (int refusals = 1; refusals <= 2; ++refusals) {
    game.WaitForButton("Try again");
    if (refusals == 1) Draw(game, "oops");
    game.Touch("OopsPopup/Window/_tryAgainButton");
    game.Play(1);
  }
  game.WaitForMap();
  CHECK(game.CountEvents("farm_errors_overflow") == 1);
  CHECK(game.CountEvents("exit_mf_error_try_again") == 2);
}

TEST_CASE("whatever fails on the farm, there is a way back to the map") {
  SkilledFarmer game(100);
  SUBCASE("offline it opens from the stored season, and an ended season waits for the network") {
    game.Services.IsReachable = false;
    game.Reenter();
    game.TouchIndicator();
    game.WaitForButton("Try again");
    game.PressBack();
    game.WaitForIdleFarm();
    game.Services.Skip(28);
    game.WaitForMap();
    CHECK(game.Status() == FarmStatus::Ended);
    game.Services.IsReachable = true;
    game.PlayUntil("the season's end", [&] { return game.FindButton("Continue"); }, 90);
  }
  SUBCASE("the server knows no season any more") {
    game.PressBack();
    game.WaitForBadge();
    game.Services.Faults.push_back(
        {.Path = FarmPath("progress"), .Count = Fault::kAlways, .Status = 400, .Body = R"({"code":-1})"});
    game.Touch("FarmLobbyBadge/_badgeButton");
    game.Press("OK");
    game.WaitForMap();
    CHECK(!game.Shows("FarmLobbyBadge"));
  }
  SUBCASE("the world or the canvas can't be loaded") {
    for (auto* key : {"Farm_1_SeasonPrefab", "FarmCanvas"}) {
      if (game.IsOnIdleFarm()) game.PressBack();
      game.WaitForBadge();
      LogCapture log;
      BreakAssets(*game.Runner->Game(), {key});
      game.Touch("FarmLobbyBadge/_badgeButton");
      game.TouchButton("OK");
      game.WaitForMap();
    }
  }
  SUBCASE("a popup that is due can't be loaded") {
    LogCapture log;
    BreakAssets(*game.Runner->Game(), {"SkinChoiceTooltip"});
    game.TouchIndicator();
    game.WaitForMap();
  }
}

TEST_CASE("a season that only a newer game has stays away, with its store and its book") {
  LocalServices::Options options{.Level = 28};
  options.Flags["HallOfFarms"] = true;
  FarmPlayer game({}, options);
  LogCapture log;
  auto answer = [&](const std::string& path, const std::string& body) {
    game.Services.Faults.push_back({.Path = path, .Count = Fault::kAlways, .Status = 200, .Body = body});
  };
  answer(FarmPath("progress"), R"({"seasonId": 3, "seasonEndDate": 9000000000000, "state": 0})");
  answer("brm-deco-store-service/public/v1/state", R"({"collectionId": 3, "status": 1})");
  game.WaitForMap();
  game.Play(2);
  CHECK(game.Status() == FarmStatus::FarmAssetsLoadingFailed);
  CHECK(game.Resolve<Features::Deco::IDecoStoreFeature>()->Status() == Features::Deco::DecoStoreFeatureStatus::Failed);
  CHECK_FALSE(game.Resolve<Features::HallOfFarms::HallOfFarmsService>()->IsPreloadSuccessful());
  CHECK_FALSE(game.Resolve<IBadgesAligner>()->GetAlignedBadge(BadgeType::MyFarm));
}

TEST_CASE("too few gems lead to the latest level, and the badge rings when they are enough") {
  SkilledFarmer game(0);
  game.TouchIndicator();
  game.TouchButton("Keep");
  game.TouchIndicator();
  game.Player().LevelIndex = CropLevelIndex(0, 0);
  game.TouchButton("Play");
  game.PlayUntil("the level's popup", [&] { return game.Shows("_playBtn"); });
  CHECK(game.CurrentLevel() == GetLatestLevelIndex(game.Player(), game.Player()));
  game.Play(1);
  game.PressBack();
  game.WaitForBadge();
  game.WinGems(24);
  CHECK(!game.Shows("_badgeNotificationBellView"));
  game.WinGems(1);
  CHECK(game.Shows("_badgeNotificationBellView"));
  Draw(game, "map");
}

TEST_CASE("the player drags and zooms the idle farm within its bounds, and reaches the shop from it") {
  SkilledFarmer game(0);
  auto& camera = *game.Find("Cameras/Farm")->Get<Engine::Camera>();
  auto drag = [&](float pixels) {
    auto middle = Engine::Screen::Size() / 2.f - Engine::vec2(0, 100);
    game.Input.PointerDown(middle);
    for (int step = 1; step <= 10; ++step) {
      game.Input.PointerMove(middle + Engine::vec2(pixels * float(step) / 10, 0));
      game.Play(0.02);
    }
    game.Input.PointerUp(middle + Engine::vec2(pixels, 0));
    game.Play(2);
  };
  for (int i = 0; i < 4; ++i) drag(500);
  CHECK(camera.ScreenToWorld({0, 0, 1}).x == doctest::Approx(-640).epsilon(0.01));
  game.Input.Wheel(Engine::Screen::Size() / 2.f, {0, 20});
  game.Play(2);
  CHECK(camera.OrthographicSize() == doctest::Approx(460));
  auto middle = Engine::Screen::Size() / 2.f;
  auto fingerAt = [&](int finger, float apart) { return middle + Engine::vec2(finger ? apart : -apart, -150); };
  for (int finger : {0, 1}) game.Input.PointerDown(fingerAt(finger, 300), finger);
  for (float apart = 300; apart >= 250; apart -= 10, game.Play(0.02)) {
    for (int finger : {0, 1}) game.Input.PointerMove(fingerAt(finger, apart), finger);
  }
  for (int finger : {0, 1}) game.Input.PointerUp(fingerAt(finger, 250), finger);
  game.Play(2);
  CHECK(camera.OrthographicSize() > 500);

  game.Touch("FarmCanvas/SafeArea/_creditsMeterView");
  game.Play(3);
  REQUIRE(!game.IsOnIdleFarm());
  Draw(game, "shop");
  float before = camera.Owner().WorldPosition().x;
  drag(-500);
  CHECK(camera.Owner().WorldPosition().x == before);
  game.PressBack();
  game.WaitForIdleFarm();

  // A season that ends behind the shop is closed afterwards, also without a reward.
  game.Touch("FarmCanvas/SafeArea/_creditsMeterView");
  game.Play(3);
  game.Services.Skip(28);
  game.Play(3);
  game.PressBack();
  game.WaitForButton("Continue");
  Draw(game, "thanks");
  game.TouchButton("Continue");
  game.WaitForMap();
}

TEST_CASE("on a tablet the indicator of every task of both seasons can be reached") {
  FarmPlayer game;
  game.Screen.Resize({2048, 1536});
  game.FrameSeconds = 1 / 20.;
  for (int season : {1, 2}) {
    game.WaitForBadge();
    game.SkipFarmLessons();
    game.WinGems(2715);
    game.EnterFarm();
    for (int chapter : {1, 2, 3}) {
      CAPTURE(season);
      CAPTURE(chapter);
      game.BuildChapter();
      game.TouchButton("Collect");
      if (chapter < 3) game.TouchButton("Build");
    }
    if (season == 2) break;
    game.WaitForButton("Start over");
    game.PressBack();
    game.Services.Skip(28);
    game.TouchButton("Continue");
    game.WaitForMap();
    game.Services.Skip(0.01);
    game.Play(1);
    game.Resolve<IFarmService>()->TriggerUpdateFarmStatusByUserAction();
  }
  CHECK(game.Season().SeasonId == 2);
}

TEST_CASE("a developer's commands change the stored season as the server answers") {
  FarmPlayer game;
  game.WaitForBadge();
  auto rewards = game.Resolve<IRepository<FarmEndChapterRewardData>>();
  auto cheats = std::make_shared<FarmCheatsService>(FarmCheatsService::Needs{
      game.Resolve<IFarmService>(), game.Resolve<SeasonProgressRepository>(), rewards,
      game.Resolve<IRepository<FarmExchangeData>>(),
      game.Resolve<Features::HallOfFarms::HallOfFarmSnapshotRepository>(),
      std::make_shared<FarmCheatsNetworkModule>(game.Resolve<Http::INetworkHttpClient>(),
                                                game.Resolve<ServerSideInfo>(), game.Resolve<IGameEventStream>())});
  auto run = [&](const std::string& call, std::string answer, std::function<Task<>()> command) {
    game.Services.Faults.push_back(
        {.Path = "brm-my-farm-progression-service/public/cheats/v2/" + call, .Status = 200, .Body = std::move(answer)});
    command().Forget();
    game.Play(0.3);
  };
  cheats->SetChapter(1).Forget();  // no call: the local services would complain of it
  run("set-chapter", R"({"nextChapter":{"chapterId":3}})", [&] { return cheats->SetChapter(3); });
  CHECK(game.Season().CurrentChapter->ChapterId == 3);
  run("set-gems", "{}", [&] { return cheats->SetGems(70); });
  CHECK(game.Season().Gems == 70);
  rewards->Update(std::make_shared<FarmEndChapterRewardData>());
  run("reset-farm", R"({"seasonId":1,"seasonEndDate":4000000000000})", [&] { return cheats->ResetFarm(); });
  CHECK((!rewards->Get() && game.Season().Gems == 0));
  run("end-farm", R"({"seasonId":1,"state":2})", [&] { return cheats->EndFarm(); });
  CHECK(game.Status() == FarmStatus::Exchange);
}

TEST_CASE("the season's popups, its timer, the count of moving items and the camera's aim follow their rules") {
  SkilledFarmer game(0);
  auto assets = game.Resolve<IAssetProvider>();
  for (auto [own, shown] : {std::pair("Farm_1_IntroPopup_1", "Farm_1_IntroPopup_1"), {"Farm_9_IntroPopup_1", "Other"}})
    CHECK(RunToEnd(SeasonalOr(*assets, "Intro", own, "Other", {})) == shown);
  auto time = std::make_shared<FarmTimeFormatConverter>();
  time->UpdateLocales().Forget();
  game.Play(0.1);
  const std::pair<int, std::string> texts[] = {
      {17'999, "04:59:59"}, {18'000, "5hr 00m"}, {93'600, "1d 02hr"}, {604'800, "7 days"}};
  for (auto& [seconds, text] : texts) CHECK(time->FormatTime(seconds) == text);
  CHECK(time->StateAt(17'999) == TimerBackgroundState::CloseToEnd);
  CHECK(time->StateAt(0) == TimerBackgroundState::Ended);

  auto& device = Engine::Device().Facts;
  auto former = device;
  device.SystemName = "Android";
  for (auto [megabytes, items] : {std::pair{3072, 10}, {3073, 50}, {4096, 50}, {4097, 200}}) {
    device.MemoryMegabytes = megabytes;
    CHECK(FarmAreaFrustumCullingController::AnimatedItemsLimit() == items);
  }
  device = former;

  auto model = game.Resolve<FarmCameraViewModel>();
  auto& camera = *game.Find("Cameras/Farm")->Get<Engine::Camera>();
  float size = camera.OrthographicSize();
  model->Aim({.Scale = {.TargetSize = size - 20, .Duration = 0.5f, .IsNeedReturn = true}}).Forget();
  CHECK(!model->IsPinchActive());
  game.Play(2);
  CHECK(camera.OrthographicSize() == doctest::Approx(size - 20));
  model->RestoreAim(0.2f, {}).Forget();
  game.Play(2);
  CHECK(camera.OrthographicSize() == doctest::Approx(size));
  CHECK(model->IsPinchActive());
}

TEST_CASE("on a slow device the farm's items come one after the other, each in a frame of its own") {
  FarmPlayer game;
  game.WaitForBadge();
  game.SkipFarmLessons();
  auto& uptime = Engine::Device().Uptime;
  uptime = [former = uptime, passed = std::chrono::milliseconds()]() mutable {
    return former() + (passed += std::chrono::milliseconds(20));
  };
  game.Touch("FarmLobbyBadge/_badgeButton");
  game.FrameSeconds = 0.1;  // PlayUntil looks after each frame
  std::set<size_t> amounts;
  game.PlayUntil("the idle farm", [&] {
    amounts.insert(game.Screen.Scene.Root().AllBelow<FarmItemView>().size());
    return game.IsOnIdleFarm();
  });
  CHECK(amounts.size() > 5);
}
