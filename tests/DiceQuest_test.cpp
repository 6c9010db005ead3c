// Seconds: 240
// Also on a slow network
#include <doctest/doctest.h>
#include <fmt/format.h>

#include "base/LogCapture.h"
#include "base/Random.h"
#include "common/numbers/ScientificNotation.h"
#include "events/dice/board/DiceQuestBoardViewModel.h"
#include "events/dice/service/DiceQuestService.h"
#include "tests/AccountPlayer.h"
#include "tests/DicePlayer.h"
#include "tests/Goods.h"
#include "tests/Prompts.h"
#include "tests/SlowPayment.h"

// The dice quest in the whole game.
using LocalServices::Fault;

namespace {

constexpr auto kThrow = "brm-dice-quest-service/public/throw", kCollect = "brm-dice-quest-service/public/collect";

void ComeBackAfter(DicePlayer& game, double days) {
  Engine::Lifecycle::Current().SetPaused(true);
  game.Services.Skip(days);
  game.Play(0.1);
  Engine::Lifecycle::Current().SetPaused(false);
  game.Play(3);
}

/// Throws until a prize lies on the board, which nobody has fetched yet.
void WinPrize(DicePlayer& game) {
  game.WaitForBadge();
  auto service = game.Resolve<Features::DiceQuest::DiceQuestService>();
  while (game.Quest().RewardsToCollect.empty()) {
    service->ThrowDice({}).Forget();
    game.Play(1);
  }
}

/// What the first tasks of a run pay.
std::int64_t CreditsOfTasks(GameTest& game, int run, int tasks) {
  std::int64_t credits = 0;
  for (int task = 0; task < tasks; ++task)
    credits += Goods::In(game, "dice", fmt::format("/games/{}/tasks/{}/rewards", run, task)).Credits();
  return credits;
}

/// Plays until the quest is over and the map is back. Returns the popups that came.
std::set<std::string> PlayToTheEnd(DicePlayer& game) {
  std::set<std::string> seen;
  for (int steps = 0, task = -1; game.Shows("DiceQuestCanvas"); ++steps) {
    REQUIRE(steps < 3000);
    for (auto* popup : {"DiceQuestInfoPopup", "DiceQuestStarterKitPopup", "DiceQuestTaskCompletionPopup",
                        "BonusTaskPopup", "DiceQuestGrandPrizePopup"}) {
      if (!game.Shows(popup) || !seen.insert(popup).second) continue;
      game.Play(1);
      game.DrawPictures(popup);
    }
    CHECK(!game.Shows("GenericPopup"));
    if (game.IsIdle() && game.CanRoll()) {
      CHECK(game.MarkedTile() == game.Progress().TileId);
      if (int now = game.Progress().TaskId; std::exchange(task, now) != now) {
        game.DrawPictures((game.Quest().EventConfig->IsJackPotGame() ? "jackpot_task" : "task") + std::to_string(now));
      }
      if (game.Progress().DiceBalance < 2) game.Give(RewardSkuId::DiceQuestDice, 10);
    }
    game.Advance();
  }
  game.WaitForMap();
  return seen;
}

struct BoardPlayer : DicePlayer {
  explicit BoardPlayer(const std::filesystem::path& folder = {}) : DicePlayer(folder) {
    WaitForBadge();
    SkipDiceLessons();
    OpenBoard();
    WaitForIdleBoard();
  }
  auto Place() const { return std::tuple(Progress().TaskId, Progress().LapId, Progress().TileId); }
};

}  // namespace

TEST_CASE("a regular run is played from its first lesson to the bonus task") {
  DicePlayer game;
  game.WaitForBadge();
  CHECK(game.Shows("_diceTextContainer"));  // "0": the first dice wait on the board
  game.OpenBoard();
  game.Services.Faults.push_back(  // as on a phone
      {.Path = "brm-dice-quest-service", .Is = Fault::Kind::Delay, .Count = Fault::kAlways, .Delay = 600});
  auto credits = game.Player().Credits;
  auto seen = PlayToTheEnd(game);
  CHECK(seen == std::set<std::string>{"BonusTaskPopup", "DiceQuestInfoPopup", "DiceQuestStarterKitPopup",
                                      "DiceQuestTaskCompletionPopup"});
  CHECK(game.Progress().TaskId == 5);
  CHECK(game.Progress().EventStatus == EventStatusType::GAME_FINISHED);
  CHECK(game.Quest().RewardsToCollect.empty());
  CHECK(game.Player().Credits >= credits + CreditsOfTasks(game, 0, 5));
}

TEST_CASE("a run with a jackpot comes next, and three keys open it") {
  DicePlayer game;
  game.WaitForBadge();
  ComeBackAfter(game, 5);
  game.OpenBoard();
  REQUIRE(game.Quest().EventConfig->IsJackPotGame());
  auto credits = game.Player().Credits;
  auto seen = PlayToTheEnd(game);
  CHECK(seen.contains("DiceQuestGrandPrizePopup"));
  CHECK(!seen.contains("BonusTaskPopup"));
  CHECK(game.Progress().JpKeysBalance == 3);
  CHECK(game.Player().Credits >= credits + CreditsOfTasks(game, 1, 4) + game.Progress().JpBalance);
}

TEST_CASE("after a throw whose answer is lost the marker stands where the services say") {
  BoardPlayer game;
  game.Throw();
  auto before = game.Place();
  int dice = game.Progress().DiceBalance;
  SUBCASE("the throw has counted") {
    game.Services.Faults.push_back({.Path = kThrow, .Is = Fault::Kind::AnswerLost});
    SUBCASE("and the next attempt is answered") {}
    SUBCASE("and the next attempt fails") { game.Services.Faults.push_back({.Path = kThrow, .Status = 500}); }
    game.WaitForIdleBoard();
    game.Touch("_rollDiceButton");
    bool isFailureTold = false;
    game.PlayUntil("the throw's end", [&] {
      isFailureTold |= game.Shows("GenericPopup");
      return !game.AnswerPopup() && game.IsIdle() && game.CanRoll();
    });
    CHECK(game.Place() != before);
    CHECK(!isFailureTold);
  }
  SUBCASE("it never arrived") {
    game.Services.Faults.push_back({.Path = kThrow, .Status = 500});
    game.WaitForIdleBoard();
    game.Touch("_rollDiceButton");
    game.PlayUntil("the failure's popup", [&] { return game.Shows("GenericPopup"); });
    CHECK(game.Place() == before);
    CHECK(game.Progress().DiceBalance == dice);
    game.Press("OK");
    game.Play(1);
  }
  CHECK(game.MarkedTile() == game.Progress().TileId);
  before = game.Place();
  game.Throw();
  CHECK(game.Place() != before);
  CHECK(game.MarkedTile() == game.Progress().TileId);
}

TEST_CASE("an impatient player throws one die, and finds the board again as it was") {
  BoardPlayer game;
  int dice = game.Progress().DiceBalance;
  auto& button = *game.Find("_rollDiceButton");
  game.Touch(button);
  game.Touch(button);
  game.Play(0.5);
  game.Touch(button);
  game.WaitForIdleBoard();
  CHECK(game.Services.Noted().CountCalls(kThrow) == 1);
  CHECK(game.Progress().DiceBalance >= dice - 1);
  game.TouchTwice("_exitButton");
  game.WaitForMap();
  game.OpenBoard();
  game.WaitForIdleBoard();
  CHECK(game.MarkedTile() == game.Progress().TileId);
  CHECK(game.Quest().RewardsToCollect.empty());
}

TEST_CASE("every throw shows its die") {
  BoardPlayer game;
  auto& die = *game.Find("_rollingDiceView/Throw");
  for (int throws = 0; throws < 2; ++throws) {
    game.Touch("_rollDiceButton");
    game.PlayUntil("the throw", [&] { return die.Get<Engine::Animator>()->Current().Name.starts_with("Throw"); });
    game.Play(0.2);
    CHECK(die.Scale().x > 0.5);
    game.PlayUntil("the idle board", [&] { return !game.AnswerPopup() && game.IsIdle() && game.CanRoll(); });
  }
}

TEST_CASE("a throw that renews the session still brings its prize") {
  BoardPlayer game;
  game.Services.Faults.push_back(
      {.Path = kSyncStart, .Is = Fault::Kind::Delay, .Count = Fault::kAlways, .Delay = 4'000});
  for (int throws = 0; throws < 6; ++throws) {
    game.Services.Skip(0.1);
    game.Throw();
    CHECK(game.Quest().RewardsToCollect.empty());
  }
}

TEST_CASE("the game can be closed while a die is thrown") {
  BoardPlayer game;
  game.Services.Faults.push_back({.Path = kThrow, .Is = Fault::Kind::Delay, .Delay = 5000});
  game.Touch("_rollDiceButton");
  CHECK(game.Services.Noted().CountCalls(kThrow) == 1);
}

TEST_CASE("wild taps, lost answers, a lost network and quitting at any moment do the board no harm") {
  TestFolder folder;
  Random random(WildSeed());
  for (int visits = 0; visits < 6; ++visits) {
    CAPTURE(visits);
    DicePlayer game(folder.Path);
    game.OpenBoard();
    game.FrameSeconds = 1 / 15.;
    game.Give(RewardSkuId::DiceQuestDice, 8);
    for (int taps = random.Next(20, 120); taps > 0; --taps) {
      auto buttons = ReachableButtons(game);
      if (random.Next(0, 12) == 0) {
        game.Input.KeyDown(Engine::Key::Back);
      } else if (!buttons.empty()) {
        game.Input.Tap(buttons[size_t(random.Next(0, int(buttons.size())))].Pixel);
      }
      if (random.Next(0, 15) == 0) {
        game.Services.Faults.push_back({.Path = "brm-dice-quest-service", .Is = Fault::Kind::AnswerLost});
      }
      if (random.Next(0, 20) == 0) game.Services.IsReachable = !game.Services.IsReachable;
      game.Play(random.Next(1, 12) / 10.);
      if (Engine::Lifecycle::Current().IsQuitting()) break;
      if (game.IsOnMap() && game.Shows("DiceQuestBadge")) game.Touch("DiceQuestBadge/_badgeButton");
    }
  }
  DicePlayer game(folder.Path);
  game.OpenBoard();
  game.PlayUntil("the idle board", [&] { return !game.AnswerPopup() && game.IsIdle() && game.CanRoll(); });
  CHECK(game.MarkedTile() == game.Progress().TileId);
}

TEST_CASE("where the hand of the badge's lesson points, a tap opens the board") {
  DicePlayer game;
  game.AskForMapLessons();
  Common::Tutorial::TutorialHandView* hand = nullptr;
  game.PlayUntil("the hand", [&] { return (hand = ShownByLesson<Common::Tutorial::TutorialHandView>(game)); });
  game.Play(1);
  game.Input.Tap(hand->Owner().FindBelow("Ripple")->WorldPosition());
  game.PlayUntil("the board", [&] { return game.Shows("DiceQuestCanvas"); });
}

TEST_CASE("credits and gems fly to meters that are only shown meanwhile") {
  BoardPlayer game;
  auto board = game.Resolve<Features::DiceQuest::DiceQuestBoardViewModel>();
  auto& credits = game.Resolve<CreditsMeterViewModel>()->View()->Owner().GetOrAdd<Engine::CanvasGroup>();
  CHECK(credits.Alpha() == 0);
  board->CollectTileReward(2, std::make_shared<RewardWithAmount>(RewardSkuId::Credits, 100), {}).Forget();
  game.Play(0.5);
  CHECK(credits.Alpha() == 1);
  game.DrawPictures("credits");
  game.PlayUntil("the credits' end", [&] { return credits.Alpha() == 0; });

  auto isShown = [&] { return game.Shows("GemsMeter"); };
  CHECK(!isShown());
  game.Give(RewardSkuId::Gems, 5);
  board->CollectTileReward(3, std::make_shared<RewardWithAmount>(RewardSkuId::Gems, 5), {}).Forget();
  game.Play(0.5);
  CHECK(isShown());
  game.DrawPictures("gems");
  game.PlayUntil("the meter's end", [&] { return !isShown(); });
}

TEST_CASE("once the time is up the player may throw the last dice, or leave them") {
  BoardPlayer game;
  constexpr double kDay = 86'400'000, kMinute = 60'000;
  auto left = double(game.Resolve<Features::DiceQuest::DiceQuestDataProviderService>()->EventTimeLeftInMs());
  game.Services.Skip((left + kMinute) / kDay);
  game.Play(1);
  auto leave = [&](const char* answer) {
    game.Touch("_exitButton");
    game.PlayUntil("the last chance", [&] { return game.Shows("LastChancePopup"); });
    game.Play(1);
    game.DrawPictures("last_chance");
    game.Touch(answer);
    game.Play(1);
  };
  leave("LastChancePopup/Window/_stayBtn");
  auto before = game.Place();
  game.Throw();
  CHECK(game.Place() != before);
  leave("LastChancePopup/Window/_leaveBtn");
  game.WaitForMap();
  ComeBackAfter(game, 1);
  game.OpenBoard();
  game.PlayUntil("the next run's start dice", [&] { return game.Shows("DiceQuestStarterKitPopup"); });
}

TEST_CASE("screens that can't be loaded cost neither a prize nor the way back") {
  DicePlayer game;
  game.WaitForBadge();
  game.SkipDiceLessons();
  game.Dice().StarterKitCollected = false;
  LogCapture log;
  BreakAssets(*game.Runner->Game(),
              {"DiceQuestInfoPopup", "DiceQuestStarterKitPopup", "DiceQuestTaskCompletionPopup", "LastChancePopup"});
  game.OpenBoard();
  game.WaitForIdleBoard();
  game.Touch("_infoButton");
  game.Give(RewardSkuId::DiceQuestDice, 20);
  auto credits = game.Player().Credits;
  while (game.Progress().TaskId == 0) game.Throw();
  game.WaitForIdleBoard();
  CHECK(game.Quest().RewardsToCollect.empty());
  CHECK(game.Player().Credits >= credits + CreditsOfTasks(game, 0, 1));
  game.Services.Skip(4);
  game.Play(1);
  game.Touch("_exitButton");
  game.WaitForMap();
  game.AnswerPopup();
  ComeBackAfter(game, 1);
  for (auto* key : {"DiceQuestTemporaryReward", "DiceQuestBoardTile", "DiceQuestCanvas"}) {
    game.WaitForBadge();
    BreakAssets(*game.Runner->Game(), {key});
    game.Touch("DiceQuestBadge/_badgeButton");
    game.Press("OK");
    game.WaitForMap();
  }
}

TEST_CASE("a prize whose answer is lost is paid by the answer to the next attempt") {
  BoardPlayer game;
  auto prizeAhead = [&] {
    auto& progress = game.Progress();
    return Goods::In(game, "dice", fmt::format("/boards/young/{}", progress.TileId + progress.NextThrowResult));
  };
  do game.Throw();
  while (prizeAhead() == Goods());
  game.Services.Faults.push_back({.Path = kCollect, .Is = Fault::Kind::AnswerLost});
  auto expected = Goods::Of(game) + prizeAhead();
  game.Throw();
  CHECK(Goods::Of(game) == expected);
}

TEST_CASE("a prize whose answer is lost is paid once, whatever becomes of its run") {
  TestFolder device, killed;
  Goods wallet, prize;
  int days = 0;
  std::vector<Fault> faults = {{.Path = kCollect, .Is = Fault::Kind::AnswerLost, .Count = 99}};
  SUBCASE("which goes on") {}
  SUBCASE("which has ended") { days = 5; }
  SUBCASE("which goes on, after another attempt has failed") {
    faults = {{.Path = kCollect, .Is = Fault::Kind::AnswerLost}, {.Path = kCollect, .Status = 500}};
  }
  {
    BoardPlayer game(device.Path);
    auto prizeAhead = [&] {
      auto& progress = game.Progress();
      return Goods::In(game, "dice", fmt::format("/boards/young/{}", progress.TileId + progress.NextThrowResult));
    };
    do game.Throw();
    while (prizeAhead() == Goods());
    game.Services.Faults = faults;
    wallet = Goods::Of(game);
    prize = prizeAhead();
    game.Touch("_rollDiceButton");
    game.PlayUntil("the failure's popup", [&] { return game.Shows("GenericPopup"); }, 90);
    CHECK(Goods::Of(game) == wallet);
    CopyAsKilled(device, killed);
  }
  for (int starts = 0; starts < 2; ++starts) {
    DicePlayer game(killed.Path, {.Level = 20, .Days = days});
    game.WaitForMap();
    game.PlayUntil("the prize", [&] { return Goods::Of(game) != wallet; });
    game.Play(5);
    CHECK(game.Quest().UnansweredRewards.empty());
    CHECK(Goods::Of(game) == wallet + prize);
  }
}

TEST_CASE("a prize that lies on the board when its run ends is paid on the map, before the next run") {
  DicePlayer game;
  WinPrize(game);
  auto wallet = Goods::Of(game);
  SUBCASE("in front") { game.Services.Skip(5); }
  SUBCASE("in the background") { ComeBackAfter(game, 5); }
  SUBCASE("while a throw fails") {
    game.Services.Faults.push_back({.Path = kThrow, .Is = Fault::Kind::NoAnswer, .Count = 4});
    game.Resolve<Features::DiceQuest::DiceQuestService>()->ThrowDice({}).Forget();
    game.Services.Skip(5);
  }
  std::optional<LogCapture> refusal;
  bool isRefused = false;
  SUBCASE("though the services refuse") {
    SUBCASE("at first") {}
    SUBCASE("for ever: the next run begins all the same") { isRefused = true; }
    refusal.emplace();
    Fault fault{.Path = kCollect, .Status = 500, .Body = R"({"code":7})"};
    if (isRefused) fault.Count = Fault::kAlways;
    game.Services.Faults.push_back(fault);
    game.Services.Skip(5);
  }
  if (!isRefused) game.PlayUntil("the prize", [&] { return Goods::Of(game) != wallet; }, 150);
  auto hasBegun = [&] { return !game.Resolve<Features::DiceQuest::DiceQuestDataProviderService>()->IsTimeUp(); };
  game.PlayUntil("the next run", hasBegun, 300);
}

TEST_CASE("a throw that is under way as the next run begins ends on the new board") {
  BoardPlayer game;
  game.Dice().JackpotRewardTutorialFinished = false;
  game.Touch("_rollDiceButton");
  game.Play(0.5);
  ComeBackAfter(game, 5);
  REQUIRE(game.Quest().EventConfig->IsJackPotGame());
  game.PlayUntil("the board", [&] { return !game.AnswerPopup() && game.IsIdle() && game.CanRoll(); });
  CHECK(game.MarkedTile() == game.Progress().TileId);

  game.Services.Faults.push_back({.Path = kThrow, .Is = Fault::Kind::Delay, .Delay = 1500});
  game.Throw();
  CHECK(game.Reads(ScientificNotation::SetScientificNotationString(game.Progress().JpBalance)));
}

TEST_CASE("a prize that another device has collected by the end of its run isn't paid again") {
  DicePlayer game;
  WinPrize(game);
  auto network = game.Resolve<Features::DiceQuest::DiceQuestNetworkModule>();
  network->CollectReward({}, {game.Quest().RewardsToCollect[0].RewardId}, {}).Forget();  // as the other device does
  game.Play(1);
  auto wallet = Goods::Of(game);
  game.Services.Skip(5);
  game.PlayUntil("the next run",
                 [&] { return !game.Resolve<Features::DiceQuest::DiceQuestDataProviderService>()->IsTimeUp(); });
  CHECK(Goods::Of(game) == wallet);
}

TEST_CASE("each run begins with its start dice, also when the answer that lets the player in is lost") {
  DicePlayer game;
  game.WaitForBadge();
  game.SkipDiceLessons();
  constexpr auto kActivate = "brm-dice-quest-service/public/activate";
  game.Services.Faults.push_back({.Path = kActivate, .Is = Fault::Kind::AnswerLost, .Count = 99});
  int calls = game.Services.Noted().CountCalls(kActivate);
  ComeBackAfter(game, 5);
  CHECK(game.Services.Noted().CountCalls(kActivate) > calls);
  game.Services.Faults.clear();
  game.Services.Skip(3. / 24 / 60);
  game.OpenBoard();
  game.PlayUntil("the start dice", [&] { return game.Shows("DiceQuestStarterKitPopup"); });
}

TEST_CASE("without dice the board sells some, and they survive a kill") {
  TestFolder device, killed;
  std::int64_t dice = 0;
  {
    BoardPlayer game(device.Path);
    dice = NumberIn(game, "pages/dice", "/options/0/goods/259");
    while (game.Progress().DiceBalance > 0) game.Throw();
    game.Touch("_rollDiceButton");
    game.PlayUntil("the offer", [&] { return game.Reads("x" + std::to_string(dice)); });
    game.Play(1);
    game.DrawPictures("offer");
    game.Touch("OutOfRollsPopup/Window/_actionButton");
    game.PlayUntil("the store's question", [&] { return game.Shows("Alert"); });
    PayImpatiently(game, [&] { game.Tap("Alert/Window/Buttons/Buy"); });
    game.PlayUntil("the dice", [&] { return game.Shows("DiceQuestPurchaseSuccessfulPopup"); });
    game.Play(1);
    game.DrawPictures("bought");
    CHECK(game.Progress().DiceBalance == dice);
    CHECK(game.Find("Bubble/Count/_countText")->Get<Engine::Text>()->Get() == "0");  // until it closes
    CopyAsKilled(device, killed);
    game.TouchTwice("DiceQuestPurchaseSuccessfulPopup/Stage/_takeButton");
    game.Throw();
    CHECK(game.Progress().DiceBalance >= dice - 1);
  }
  DicePlayer game(killed.Path);
  game.PlayUntil("the map, or the purchase", [&] { return game.IsOnMap() || game.FindButton("Collect"); });
  if (!game.IsOnMap()) game.Press("Collect");
  game.WaitForBadge();
  game.Play(3);
  CHECK(game.Progress().DiceBalance == dice);
  ComeBackAfter(game, 5);
  ComeBackAfter(game, 0);
  CHECK(game.Progress().DiceBalance == dice + NumberIn(game, "dice", "/startDice"));  // in the next run
}

TEST_CASE("a payment for dice whose receipt gets no answer is on its way, and the map tells of its end") {
  BoardPlayer game;
  while (game.Progress().DiceBalance > 0) game.Throw();
  auto buy = [&] {
    game.Touch("_rollDiceButton");
    game.PlayUntil("the price", [&] { return game.Reads("$0.99 demo"); });
    game.Play(1);
    game.Touch("OutOfRollsPopup/Window/_actionButton");
    game.PlayUntil("the store's question or answer", [&] { return game.Shows("Alert"); });
  };
  buy();
  game.Services.Faults.push_back({.Path = "android-api", .Is = Fault::Kind::NoAnswer, .Count = Fault::kAlways});
  game.Tap("Alert/Window/Buttons/Buy");
  game.PlayUntil(
      "the message", [&] { return game.Shows("GenericPopup") || game.Shows("AfterPurchaseFailedPopup"); }, 90);
  CHECK(game.Reads("Almost there"));
  game.Press("OK");
  game.Play(2);
  buy();
  CHECK(game.Reads("Not available"));
  game.Press("OK");
  game.Services.Faults.clear();
  FrameLoop::Main().Step(300);
  game.PlayUntil("the dice", [&] { return game.Progress().DiceBalance > 0; });
  game.WaitForIdleBoard();
  game.Touch("_exitButton");
  game.PlayUntil("the word on the map", [&] { return game.Reads("Your purchase has arrived. Enjoy it!"); });
  game.Play(1);
  game.DrawPictures("arrived_late");
  game.Press("OK");
}

TEST_CASE("cards of a level carry energy, which becomes dice") {
  DicePlayer game;
  game.WaitForBadge();
  game.SkipDiceLessons();
  int dice = game.Progress().DiceBalance;
  for (int levels = 0; game.Progress().DiceBalance == dice; ++levels) {
    REQUIRE(levels < 4);
    game.WaitForLevel();
    CHECK(game.Shows("EnergyMeterInGame"));
    if (levels == 0) {
      game.PlayUntil("the meter's lesson", [&] {
        game.MakeMove();
        return IsPrompting(game);
      });
      game.Play(2);
      game.DrawPictures("level_lesson");
    }
    game.Win();
    game.Press("Next");
  }
  CHECK(game.Progress().DiceBalance == dice + 2);
}
