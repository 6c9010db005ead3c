/*
 * Runs whole simulators: they give values to a stored deal, let several strategies play it and
 * keep the first deal that ends as its level wants. A test creates a simulator, which is
 * initialized at once, executes it, takes the result, and then stops and disposes it; some tests
 * call single steps instead. The fixture shares its Statistics and Ended objects with the
 * simulator, and most checks read their counts. Games are random, so several checks use bounds or
 * things that hold for every game.
 */
#include <doctest/doctest.h>

#include <set>

#include "base/LogCapture.h"
#include "playfield/boosters/BoosterSystems.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/data/CardQueries.h"
#include "playfield/data/LevelEndRecords.h"
#include "playfield/finish/LevelEndSystems.h"
#include "playfield/helping-hand/HelpingHandInstaller.h"
#include "playfield/simulator/PlayfieldSimulatorEditor.h"
#include "playfield/simulator/SimulatorInstaller.h"
#include "playfield/simulator/SimulatorReport.h"

using namespace Features::Playfield;
using namespace Simulator;
using enum Data::Cards::CardFaceType;
using Data::LevelPropertyBase;
using StoredDeal = Ref<LevelPropertyBase>;

namespace {
/// Cards side by side and a stack, drawn from a deck.
StoredDeal Row(int board, int stack) {
  // The cards carry no values of their own. They point to group 0, which draws from a deck, so the
  // simulator has to settle each of them.
  auto deal = std::make_shared<LevelPropertyBase>();
  deal->Groups = {{.GenerateType = Data::Groups::GenerateType::CARD}};
  Data::Cards::CardProperty card;
  card.GroupIndex = 0;
  for (int i = 0; i < board; ++i) deal->Playfield.emplace_back(card).Position.x = float(i * 200);
  deal->Stack.assign(size_t(stack), card);
  return deal;
}

struct Simulation : LevelFixture {
  Simulation() : LevelFixture({}) {
    Installers::InstallBoosterSystems(*Services);
    Installers::InstallLevelEndSystems(*Services);
    Installers::InstallHelpingHand(*Services);
    Installers::InstallPlayfieldSimulator(*Services);
    // The simulator resolves this record from the container; binding the fixture's own lets tests
    // read how many decks were used.
    Services->Bind(Ended);
  }
  template <class T = PlayfieldSimulatorBase>
  Ref<T> Create(StoredDeal deal, PlayfieldEcsSimulatorArgs args = {}) {
    auto simulator = Tree.Children().Create(Factory<T>(Services->weak_from_this()));
    // Initialize must have finished before a test executes the simulator or calls its steps, so it
    // is run to its end here.
    RunToEnd(simulator->Initialize({std::move(deal), Statistics, args}));
    return simulator;
  }
  StoredDeal Choose(StoredDeal deal) {
    auto simulator = Create(std::move(deal));
    RunToEnd(simulator->Execute());
    // The result is taken before the simulator is stopped and disposed. The reference keeps the
    // chosen deal alive after that.
    auto chosen = simulator->Result().Get();
    RunToEnd(simulator->Stop());
    simulator->Dispose();
    return chosen;
  }
  TestTree Tree;
  Ref<SimulatorStatistics> Statistics = std::make_shared<SimulatorStatistics>();
  Ref<Data::LevelEndedData> Ended = std::make_shared<Data::LevelEndedData>();
};
}  // namespace

TEST_CASE("a deal is given values and played to the end that its level wants") {
  Simulation games;
  auto stored = Row(12, 12);
  auto chosen = games.Choose(stored);
  // The values go into another object. The stored deal stays without them and can be dealt afresh
  // next time.
  CHECK(chosen != stored);
  CHECK(!Data::Extensions::IsCardValid(stored->Playfield[0]));
  for (auto& card : chosen->Playfield) CHECK(Data::Extensions::IsCardValid(card));
  CHECK(games.Statistics->NumberOfUniqueLevels == 1);
  CHECK(games.Ended->SimulatorDecksUsed == games.Statistics->NumberOfGenerations);
  CHECK(games.Statistics->NumberOfSimulations >= 5 * games.Statistics->NumberOfUniqueLevels);
  // Rewards of simulated games go to the simulator's own finance processor, so the real purse sees
  // none.
  CHECK(games.Purse->Granted.empty());
}

TEST_CASE("the cards that streaks bring are settled with the deal") {
  Simulation games;
  auto deal = Row(30, 15);
  // One streak entry is enough to make the simulator draw extra cards. They are found in the
  // chosen deal itself, so they are known before a player starts it.
  deal->Streaks.emplace_back().StreakList.resize(1);
  CHECK(!games.Choose(deal)->ExtraCardsByStreakRandom.empty());
}

TEST_CASE("a level that wants nothing takes its first deal after one game") {
  Simulation games;
  auto deal = Row(3, 3);
  // A bound of -1 asks for nothing on that side. With both set so, there is nothing for the other
  // players to confirm and the first game settles it.
  deal->SimulateBoundPlayfield = deal->SimulateBoundStack = -1;
  games.Choose(deal);
  CHECK(games.Statistics->NumberOfGenerations == 1);
  CHECK(games.Statistics->NumberOfSimulations == 1);
}

TEST_CASE("where no deal is good the last one must do") {
  Simulation games;
  LogCapture log;
  // One board card is soon gone, and nearly the whole stack remains after a win, so every deal is
  // refused. The two numbers of 200 below differ in meaning: the first is the size of the stack,
  // the second the number of deals tried.
  auto deal = Row(1, 200);  // wins leave far too many cards
  CHECK(games.Choose(deal)->Stack.size() == 200);
  CHECK(games.Ended->SimulatorDecksUsed == 200);
  // The last deal is returned without being counted as a good one, and the failure is logged once
  // as an error.
  CHECK(games.Statistics->NumberOfUniqueLevels == 0);
  REQUIRE(log.Lines(LogLevel::Error).size() == 1);
  CHECK(log.Lines(LogLevel::Error)[0].find("All generations failed, last is Generation #200") != std::string::npos);
}

TEST_CASE("a deal whose rules never find its values can still be played") {
  Simulation games;
  LogCapture log;
  auto deal = Row(3, 3);
  // Cards that have no suit of their own can't be settled by this kind of group, so no game is
  // ever played. The chosen deal must still have a value on every card of board and stack.
  deal->Groups[0].GenerateType = Data::Groups::GenerateType::SUIT;
  auto chosen = games.Choose(deal);
  CHECK(games.Statistics->NumberOfSimulations == 0);
  for (auto& card : chosen->Playfield) CHECK(Data::Extensions::IsCardValid(card));
  for (auto& card : chosen->Stack) CHECK(Data::Extensions::IsCardValid(card));
}

TEST_CASE("a deal with a code must be won with wild cards first") {
  Simulation games;
  LogCapture log;
  auto deal = Row(3, 3);
  deal->CodeBreakers.resize(1);
  // The blank card makes the game with wild cards impossible to win. Each deal is dropped after
  // that single game, before the other players try it, so 100 deals cost exactly 100 games.
  deal->Playfield.push_back({});  // nothing ever takes it off the board
  games.Choose(deal);
  CHECK(games.Statistics->NumberOfGenerations == 100);
  CHECK(games.Statistics->NumberOfSimulations == 100);
}

TEST_CASE("games end within bounds or not") {
  Simulation games;
  auto simulator = games.Create(Row(1, 1));
  // From here on Row names this struct and hides the function above, which is why the simulator is
  // created first.
  struct Row {
    int Board, Stack;
    bool Bomb;
    int Tolerance;
    bool Within;
  };
  // The level keeps its default bounds, which allow 10 stack cards or 5 board cards to be left. A
  // tolerance of 1 moves each by one, so 11 and 6 pass. Cards left on both sides fail even then,
  // while a game ended by a bomb passes whatever is left.
  for (auto [board, stack, bomb, tolerance, within] :
       {Row{0, 10, false, 0, true}, Row{0, 11, false, 0, false}, Row{0, 11, false, 1, true}, Row{5, 0, false, 0, true},
        Row{6, 0, false, 0, false}, Row{6, 0, false, 1, true}, Row{3, 3, false, 1, false},
        Row{20, 20, true, 0, true}}) {
    SimulatorResultEvent result;
    result.NumberOfPlayfieldCardsOnEnd = board;
    result.NumberOfStackCardsOnEnd = stack;
    result.IsBombFinished = bomb;
    // The method answers true for a result that lies within the bounds.
    CHECK(simulator->IsResultGoneBeyondAnyBounds(result, tolerance) == within);
  }
}

TEST_CASE("a deal is good when both the best and the worst player end within one card of its bound") {
  struct Case {
    int CardsLeft;
    bool IsGood;
    int Simulations;  // one of the plain player, then up to four of each of the two others
  };
  // The bound is 3. Ending with 3 or 4 cards is at most one off, and both other players go through
  // all their games: 1 + 4 + 4 = 9. Ending with 5 is two off, so each gives up after its first: 1
  // + 1 + 1 = 3.
  for (auto [cardsLeft, isGood, simulations] : {Case{3, true, 9}, Case{4, true, 9}, Case{5, false, 3}}) {
    CAPTURE(cardsLeft);
    Simulation games;
    auto deal = std::make_shared<LevelPropertyBase>();
    deal->Playfield = {MakeCard(SIX)};
    // The cards have fixed values, so every game ends alike. One five goes to the tray, the six is
    // played on it, and cardsLeft fives remain.
    deal->Stack.assign(size_t(cardsLeft + 1), MakeCard(FIVE));
    deal->SimulateBoundStack = 3;
    auto simulator = games.Create(deal);
    // Values have to be generated first, because IsGoodDeal plays the deal that this step
    // prepares.
    REQUIRE(simulator->GenerateCards());
    CHECK(simulator->IsGoodDeal({}) == isGood);
    CHECK(games.Statistics->NumberOfSimulations == simulations);
  }
}

TEST_CASE("games of one deal begin alike and leave nothing behind") {
  Simulation games;
  auto simulator = games.Create(Row(20, 15));
  CHECK(simulator->GenerateCards());
  std::set<int> left;
  for (int i = 0; i < 20; ++i) {
    // All twenty games start from the one deal generated above. If a game changed it, later games
    // would begin with fewer cards or with a wrong state.
    auto result = simulator->StartSimulation(SimulatorStrategy::Base, {});
    CHECK(result.IsSucceed == (result.NumberOfPlayfieldCardsOnEnd == 0));
    // A game goes on while there is something to draw, so cards left on the board mean an empty
    // stack.
    CHECK((result.NumberOfPlayfieldCardsOnEnd == 0 || result.NumberOfStackCardsOnEnd == 0));
    left.insert(result.NumberOfPlayfieldCardsOnEnd);
  }
  // The set is ordered, so this is the worst game, and even that one took a card off the board.
  CHECK(*left.rbegin() < 20);
}

TEST_CASE("a simulator that is stopped ends in the middle of its games") {
  Simulation games;
  // No deal of this kind is good, so left alone it would try all 200. Fewer generations below
  // prove that it stopped early.
  auto simulator = games.Create(Row(1, 200));
  auto running = simulator->Execute();
  simulator->Dispose();
  // Disposal only asks the run to end. The task is still driven to its end before the result is
  // read, and it must report a cancellation and not an ordinary failure.
  RunToEnd(std::move(running));
  CHECK(IsCancellation(simulator->Result().Failure));
  CHECK(games.Statistics->NumberOfGenerations < 200);
}

TEST_CASE("strategies are tested on the deals that players get") {
  for (bool countsCredits : {false, true}) {
    Simulation games;
    games.Statistics->Strategies = {{SimulatorStrategy::Base}, {SimulatorStrategy::LowerBound}};
    // The flag fills IsNeedSimulateWithReward, the first argument. Without it the reward systems
    // don't run and no prizes are counted.
    auto editor = games.Create<PlayfieldSimulatorEditor>(Row(10, 10), {countsCredits});
    editor->TargetGenerations = 2;
    // Two deals with three games each make 6 games for a strategy. Wins and losses are only
    // counted when credits are, whereas the variance is kept for both deals either way.
    editor->TestRuns = 3;
    RunToEnd(editor->Execute());
    CHECK(editor->Result().Get()->Playfield.size() == 10);
    CHECK(games.Statistics->NumberOfUniqueLevels == 2);
    for (auto& strategy : games.Statistics->Strategies) {
      CHECK(strategy.VolatilityStats.size() == 2);
      CHECK(strategy.Wins + strategy.Losses == (countsCredits ? 6 : 0));
      CHECK((Extensions::GetPayoutsForStrategie(*games.Statistics, strategy).Total > 0) == countsCredits);
    }
    // Even games that count credits must not grant them to the player.
    CHECK(games.Purse->Granted.empty());
    RunToEnd(editor->Stop());
  }
}
