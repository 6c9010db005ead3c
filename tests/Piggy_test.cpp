// Seconds: 90
#include <doctest/doctest.h>

#include <list>

#include "base/LogCapture.h"
#include "common/numbers/ScientificNotation.h"
#include "localservices/Backend.h"
#include "playfield/hooks/piggy/WaitForPiggyLevelEndAnimationState.h"
#include "store/piggy/popup/RootPiggyPopupState.h"
#include "tests/AccountPlayer.h"
#include "tests/Goods.h"
#include "tests/SlowPayment.h"
#include "tests/SurePlayer.h"

using namespace Features::Piggy;
using LocalServices::Fault;

namespace {

/// A player of level 8 whose piggy has just begun.
struct Saver : SurePlayer {
  explicit Saver(const std::filesystem::path& folder = {}, int level = 8, bool hasMessages = false)
      : SurePlayer(folder,
                   {.Level = level,
                    .Flags = {{"Piggy", true}, {"PiggyFreemium", true}, {"Mpp", false}, {"InApps", hasMessages}}}) {
    Screen.Resize({1280, 720});
  }

  /// A number of the rules in content/services.
  std::int64_t Rule(const char* name) { return NumberIn(*this, "piggy", "/" + std::string(name)); }
  std::int64_t CreditsOf(const char* levels) {
    return Goods::WorthOf(*this, NumberIn<double>(*this, "piggy", "/" + std::string(levels))).Credits();
  }
  /// What a piggy with these savings pays.
  std::int64_t PaidFor(std::int64_t savings) { return savings * (100 + Rule("bonusPercent")) / 100; }
  PiggyProgressData& Piggy() const { return *Resolve<IPiggyProgress>()->Get(); }
  std::string TextOf(const char* node) const { return Find(node)->Get<Engine::Text>()->Get(); }
  static std::string Written(std::int64_t credits) { return ScientificNotation::SetScientificNotationString(credits); }
  void WaitFor(const char* node, double settle = 0) {
    PlayUntil(node, [&] { return Shows(node); });
    Play(settle);
  }
  void WaitForPiggy() {
    WaitForMap();
    WaitFor("PiggyOnTheMap", 3);  // the push line opens
  }
  void EnterMapAnew() {
    auto payload = std::make_shared<RootMapStatePayload>(RootMapStatePayload::ToPlayerMarkerMap(0));
    FindRunning<CoreMapState>(*RootController::Instance())
        ->DispatchEvent(
            ChangeStateEvent(StateMachineTools::Exit(Factory<RootMapState>(Runner->Game())).WithPayload(payload)));
    PlayUntil("the map's end", [this] { return !IsOnMap(); });
  }
  /// Tells the server of a level with this payout.
  void Feed(int payout) {
    Features::Playfield::Data::LevelEndedData level;
    level.TotalReward = payout;
    Resolve<IPiggyService>()->GetCalculatedBalance(NewGuid(), level, {}).Forget();
    Play(2);
  }
  void WaitForRest() {
    PlayUntil("the popup at rest", [] { return FindRunning<CorePiggyPopupState>(*RootController::Instance()); });
    Play(0.5);
  }
  void OpenPopup() {
    Tap("PiggyOnTheMap");  // it may stand beyond the edge of the screen
    WaitForRest();
  }
  void TapInPopup(const char* node) { Touch(*Find("PiggyMainPopup")->FindBelow(node)); }
  void Pay(const char* answer) {
    TapInPopup("_button");
    WaitFor("Alert");
    Tap("Alert/Window/Buttons/" + std::string(answer));
  }
  void SeeLesson(const char* waitsWith, const std::string& picture) {
    WaitFor(waitsWith, 1.2);
    WritePictures(picture);
    AnswerPrompt(*this);
  }
};

}  // namespace

TEST_CASE("a won level feeds the piggy, which is taught, grows fat, pays what it shows and begins anew") {
  Saver game;
  game.AskForMapLessons();
  game.SeeLesson("PiggyInfoTutorialContainer", "piggy_lesson_map");
  game.WaitFor("PiggyMainPopup");
  game.SeeLesson("TutorialText", "piggy_lesson_first");
  auto wallet = game.Player().Credits;
  game.SeeLesson("TutorialCloneButton", "piggy_lesson_free");
  game.WritePictures("piggy_free_credits");
  game.WaitForRest();
  CHECK(game.Player().Credits == wallet + game.CreditsOf("freeLevels"));
  CHECK(game.TextOf("_savingsText") == Saver::Written(game.CreditsOf("firstLevels")));
  game.TapInPopup("_button");
  game.WaitFor("PiggyNotAGoodDealTutorialContainer", 1);
  CHECK(Engine::CanvasGroup::Of(*game.Find("_savingsText")).Alpha == 1);  // the lesson speaks of them
  game.SeeLesson("PiggyNotAGoodDealTutorialContainer", "piggy_lesson_early");
  game.WaitForRest();
  CHECK(!game.Shows("Alert"));
  game.PressBack();
  game.WaitForMap();
  game.WritePictures("piggy_map");

  game.WaitForLevel();
  game.Win();
  game.WaitFor("PiggyEndLevelView", 0.5);
  game.WritePictures("piggy_level_end");
  game.Play(1.9);
  auto saved = game.Piggy().Balance;
  auto won = game.Resolve<Features::Playfield::Data::LevelEndedData>()->TotalReward;
  CHECK(saved == game.CreditsOf("firstLevels") + won * game.Rule("sharePercent") / 100);
  CHECK(game.TextOf("PiggyEndLevelCreditBoard/Board/_creditsText") == Saver::Written(saved));
  game.WritePictures("piggy_level_end_board");
  game.Press("Next");
  game.WaitFor("_playBtn", 1);
  game.PressBack();
  game.WaitForMap();
  game.OpenPopup();
  CHECK(game.TextOf("_savingsText") == Saver::Written(saved));
  game.WritePictures("piggy_slim");
  game.TapInPopup("_closeButton");
  game.WaitForMap();

  game.Feed(1'000'000);
  auto appearance = game.Piggy().AppearanceId;
  game.EnterMapAnew();
  game.WaitFor("PiggyMainPopup");
  CHECK(game.Piggy().HasPlayerSeenFatPiggy);
  game.SeeLesson("TutorialText", "piggy_lesson_full");
  game.WaitForRest();
  auto cap = game.CreditsOf("fullLevels");
  CHECK(game.TextOf("_savingsText") == Saver::Written(cap));
  CHECK(game.TextOf("Amount0") == Saver::Written(game.PaidFor(cap) - cap));
  game.WritePictures("piggy_fat");

  wallet = game.Player().Credits;
  auto wilds = game.Player().FreeWild;
  PayImpatiently(game, [&] { game.Pay("Buy"); });
  game.PlayUntil("the emptying", [&] { return game.Piggy().WasPurchaseAnimationStarted; });
  game.Play(2.4);
  game.WritePictures("piggy_emptying");
  game.WaitFor("PiggyPurchaseRewardsPopup", 1.5);
  game.WritePictures("piggy_rewards");
  game.Press("Collect");
  game.WaitForMap();
  game.Play(6);
  CHECK(game.Player().Credits == wallet + game.PaidFor(cap));
  CHECK(game.TextOf("_creditsCountText") == Saver::Written(wallet + game.PaidFor(cap)));
  CHECK(game.Player().FreeWild == wilds + 2);
  CHECK(!game.Piggy().WasPurchaseAnimationStarted);
  CHECK(game.Piggy().AppearanceId != appearance);
  CHECK(game.Piggy().Balance == game.CreditsOf("firstLevels"));
  CHECK(game.Find("PiggyOnTheMap")->Get<PiggyOnMapView>()->Look() == PiggyOnMapState::Slim);

  CHECK(game.CountEvents(R"("source_uuid":")" + *appearance + R"(","appearance_id")") == 1);
  CHECK(game.CountEvents(R"("trigger":"ClickTutorial")") == 1);
  CHECK(game.CountEvents(R"("trigger":"FatteningMap")") == 1);
  CHECK(game.CountEvents(R"("is_first_impression":true)") == 1);
  CHECK(game.CountEvents("piggy_popup_hide") == 3);
}

TEST_CASE("the popup stays usable through failures, and free credits come once") {
  Saver game;
  game.WaitForPiggy();
  game.OpenPopup();
  game.TapInPopup("_infoButton");
  game.WaitFor("PiggyInfoPopup", 1.2);
  game.WritePictures("piggy_info");
  game.PressBack();
  CHECK(!game.Shows("PiggyInfoPopup"));

  auto wallet = game.Player().Credits;
  game.Services.Faults.push_back({.Path = "brm-piggy-bank-service/public/v1/freemium", .Is = Fault::Kind::AnswerLost});
  for (int taps = 0; taps < 2; ++taps) {
    game.TapInPopup("_piggyButton");
    game.TapInPopup("_piggyButton");
    game.WaitForRest();
  }
  CHECK(game.Player().Credits == wallet + game.CreditsOf("freeLevels"));

  game.Pay("Cancel");
  game.WaitFor("GenericPopup", 1);
  game.PressBack();
  game.WaitForRest();
  CHECK(!game.Shows("GenericPopup"));
  CHECK(game.Player().Credits == wallet + game.CreditsOf("freeLevels"));
  game.TapInPopup("_closeButton");
  game.WaitForMap();

  {
    LogCapture log;
    game.Services.Faults.push_back({.Path = "brm-payment-presentation-service", .Count = Fault::kAlways});
    game.OpenPopup();
    CHECK(game.TextOf("_buttonText") == "Not now");
    game.TapInPopup("_button");
    game.Press("OK");
    game.WaitForRest();
    game.PressBack();
    game.WaitForMap();
  }

  game.Services.IsReachable = false;
  game.Play(6);
  game.Tap("PiggyOnTheMap");
  game.WaitFor("GenericPopup", 1);
  game.WritePictures("piggy_offline");
  CHECK(!game.Shows("PiggyMainPopup"));
  game.Press("OK");
  game.WaitForMap();
}

TEST_CASE("free credits whose answers are all lost stay on offer, also after a restart, and are paid once") {
  TestFolder folder;
  std::int64_t wallet = 0;
  auto shake = [](Saver& game) {
    game.OpenPopup();
    game.TapInPopup("_piggyButton");
    game.WaitForRest();
    game.PressBack();
    game.WaitForMap();
  };
  {
    Saver game(folder.Path);
    game.WaitForPiggy();
    wallet = game.Player().Credits;
    LogCapture log;
    game.Services.Faults.push_back(
        {.Path = "brm-piggy-bank-service/public/v1/freemium", .Is = Fault::Kind::AnswerLost, .Count = Fault::kAlways});
    shake(game);
    CHECK(game.Player().Credits == wallet);
  }
  Saver game(folder.Path, 0);
  game.WaitForPiggy();
  game.Play(10);
  shake(game);
  CHECK(game.Player().Credits == wallet + game.CreditsOf("freeLevels"));
  shake(game);
  CHECK(game.Player().Credits == wallet + game.CreditsOf("freeLevels"));

  LogCapture refusals;
  for (auto [status, body] : {std::pair(400, "{}"), {500, R"({"code":7})"}}) {
    CAPTURE(status);
    game.Piggy().IsFreemiumUnanswered = true;
    game.Services.Faults.push_back(
        {.Path = "brm-piggy-bank-service/public/v1/freemium", .Status = status, .Body = body});
    shake(game);
    CHECK(!game.Piggy().IsFreemiumUnanswered);
  }

  // Once the grant is reported, even a device that believes them ready gets nothing.
  CHECK(game.CountEvents("PiggyFreemium") == 1);
  game.Piggy().IsFreemiumUnanswered = true;
  shake(game);
  CHECK(game.Player().Credits == wallet + game.CreditsOf("freeLevels"));
  CHECK(!game.Piggy().IsFreemiumReady);

  game.Services.Skip(1.1);
  game.Play(5);
  shake(game);
  CHECK(game.Player().Credits == wallet + 2 * game.CreditsOf("freeLevels"));
}

TEST_CASE("free credits are paid once, at whichever step of their grant the game is killed") {
  TestFolder folder;
  std::list<TestFolder> kills;
  std::int64_t wallet = 0;
  auto shake = [](Saver& game) {
    game.OpenPopup();
    game.TapInPopup("_piggyButton");
    game.WaitForRest();
  };
  {
    Saver game(folder.Path);
    game.WaitForPiggy();
    wallet = game.Player().Credits;
    game.OpenPopup();
    auto saves = game.Resolve<IRequestSaveNotifier>();
    saves->RequestSave(true);
    auto kill = [&] { CopyAsKilled(folder, kills.emplace_back()); };
    auto marks = game.Resolve<IPiggyProgress>()->OnUpdated.Subscribe([&](auto&) { kill(); });
    auto grants = saves->SaveRequested.Subscribe([&](bool isAtOnce) {
      if (isAtOnce) kill();
    });
    game.TapInPopup("_piggyButton");
    game.PlayUntil("the grant", [&] { return game.Player().Credits == wallet + game.CreditsOf("freeLevels"); });
    game.Play(0.1);
  }
  REQUIRE(kills.size() >= 3);
  int step = 0;
  for (auto& killed : kills) {
    CAPTURE(++step);
    Saver game(killed.Path, 0);
    game.WaitForPiggy();
    game.Play(3);
    shake(game);
    CHECK(game.Player().Credits == wallet + game.CreditsOf("freeLevels"));
  }
}

TEST_CASE("a message follows a bought piggy, and its button opens the next piggy") {
  Saver game({}, 4, true);  // the services have no message of their own yet
  game.WaitForPiggy();
  game.Feed(30'000);
  auto message = LocalServices::Json::parse(R"({"id": 70, "data": {"type": "Uni Pop Up", "configuration": {},
      "assets": {"popupAssetKey": "MessageNote", "okButton": {"text": "Look", "enabled": true, "actionType": 11},
      "okButton2": {}, "okButton3": {}}}})");
  message["expiration"] = game.Services.Now() + LocalServices::kHour;
  game.Services.Faults.push_back(
      {.Path = "inapps/public/client/events/afterPurchase", .Status = 200, .Body = "[" + message.dump() + "]"});
  game.Tap("PiggyOnTheMap");
  game.WaitForRest();
  game.Pay("Buy");
  game.Press("Collect");
  game.Press("Look");
  game.WaitForRest();
  CHECK(game.TextOf("_savingsText") == Saver::Written(game.CreditsOf("firstLevels")));
  game.PressBack();
  game.WaitForMap();
  CHECK(game.CountEvents(R"("trigger":"InApp")") == 1);
}

TEST_CASE("a piggy whose time is over sleeps and leads to the shop") {
  Saver game;
  game.WaitForPiggy();
  game.Services.Skip(3.2);
  game.Play(5);
  CHECK(game.Find("PiggyOnTheMap")->Get<PiggyOnMapView>()->Look() == PiggyOnMapState::Sleeping);
  game.Play(1);
  game.WritePictures("piggy_map_asleep");
  game.OpenPopup();
  game.Play(1);
  game.WritePictures("piggy_asleep");
  game.TapInPopup("_shopRedirectButton");
  game.WaitFor("StorePopup", 2.5);
  game.PressBack();
  game.WaitForMap();
  CHECK(!game.Shows("PiggyMainPopup"));

  game.Services.Skip(1);
  game.OpenPopup();  // brings the next piggy
  game.PressBack();
  game.WaitForMap();
  CHECK(game.Find("PiggyOnTheMap")->Get<PiggyOnMapView>()->Look() == PiggyOnMapState::Slim);
}

TEST_CASE("a game that ends while a bought piggy is emptied has paid once, and says so at the next start") {
  TestFolder folder;
  std::int64_t wallet = 0;
  {
    Saver game(folder.Path);
    game.WaitForPiggy();
    game.Feed(20'000);
    wallet = game.Player().Credits;
    game.OpenPopup();
    game.Pay("Buy");
    game.PlayUntil("the emptying", [&] { return game.Piggy().WasPurchaseAnimationStarted; });
    game.Play(2);
  }
  Saver game(folder.Path, 0);
  game.Press("OK");
  game.WaitForMap();
  game.Play(5);
  CHECK(game.Player().Credits ==
        wallet + game.PaidFor(game.CreditsOf("firstLevels") + 20'000 * game.Rule("sharePercent") / 100));
  CHECK(!game.Piggy().WasPurchaseAnimationStarted);
  CHECK(game.IsOnMap());
}

TEST_CASE("a level ends without the piggy's views, and one that is left doesn't hold up the next") {
  Saver game;
  game.WaitForPiggy();
  game.WaitForLevel();
  auto status = game.Resolve<Features::Playfield::IPiggyPlayfieldStatusProvider>();
  CHECK(status->WasPiggyInitialized());
  game.PressBack();
  game.Press("Leave");
  game.WaitForMap();
  CHECK(!status->WasPiggyInitialized());

  LogCapture log;
  BreakAssets(*game.Runner->Game(), {"PiggyEndLevelView"});
  game.WaitForLevel();
  game.Win();
  game.WaitFor("FinishLevelWithWinPopup", 1);
  CHECK(game.Piggy().Balance > 0);
}

TEST_CASE("without pushes the board counts to the server's answer, and a lost level saves too") {
  Saver game;
  game.Services.Faults.push_back({.Path = "push", .Is = Fault::Kind::NoAnswer, .Count = Fault::kAlways});
  game.WaitForPiggy();
  game.WaitForLevel();
  game.Win();
  game.WaitFor("PiggyEndLevelView", 2);
  CHECK(game.Piggy().Balance == game.CreditsOf("firstLevels"));
  auto shown = game.TextOf("PiggyEndLevelCreditBoard/Board/_creditsText");
  game.Press("Next");
  auto saved = game.Piggy().Balance;
  CHECK(shown == Saver::Written(saved));

  game.PlayUntil("the level's end", [&] { return !game.LevelRunner(); });
  game.WaitForLevel();
  for (int moves = 0; moves < 6; ++moves) game.MakeMove();
  game.PlayLevel(LevelPlayer::Way::OnlyDraw);
  game.WaitFor("PiggyEndLevelView", 0.3);
  game.WritePictures("piggy_level_lost");
  game.WaitFor("FinishLevelWithLoosePopup", 1);
  CHECK(game.Piggy().Balance > saved);
}

TEST_CASE("a pushed balance is stored, and one that can't be read is confirmed all the same") {
  Saver game;
  game.WaitForPiggy();
  LogCapture log;
  auto user = game.Resolve<IRepository<UnsyncedData>>()->Get()->UserID;
  auto& pushes = game.Services.Inside().Pushes;
  pushes.Send(user, PiggyServiceMessagingListener::kType, {{"balance", 1150}, {"appearanceId", "next"}}, true);
  pushes.Send(user, PiggyServiceMessagingListener::kType, {{"balance", "much"}}, true);
  game.Play(5);
  CHECK(game.Piggy().Balance == 1150);
  CHECK(log.Lines(LogLevel::Error).size() == 1);
  CHECK(pushes.Waiting(user).empty());
}
