// Complete simulated games on one core: a player waits for up to 600 of them before a level is shown.
#include <benchmark/benchmark.h>

#include "playfield/boosters/BoosterSystems.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/data/LevelEndRecords.h"
#include "playfield/finish/LevelEndSystems.h"
#include "playfield/helping-hand/HelpingHandInstaller.h"
#include "playfield/simulator/PlayfieldSimulatorBase.h"
#include "playfield/simulator/SimulatorInstaller.h"

using namespace Features::Playfield;
using namespace Simulator;

namespace {
/// 30 board cards in five rows, each card covered by two of the next row, and 15 stack cards.
Ref<Data::LevelPropertyBase> PlainDeal() {
  auto deal = std::make_shared<Data::LevelPropertyBase>();
  // The single group, to which each card refers by index 0.
  deal->Groups = {{.GenerateType = Data::Groups::GenerateType::CARD}};
  Data::Cards::CardProperty card;
  card.GroupIndex = 0;
  for (int i = 0; i < 30; ++i) {
    int row = i / 6;
    // Six cards to a row, with odd rows shifted by half a step. Card 8 is number 2 of row 1 and
    // lies at x = 2 * 200 + 100 = 500, y = 500 - 130 = 370.
    deal->Playfield.emplace_back(card).Position = {(i % 6) * 200 + row % 2 * 100, 500 - row * 130};
  }
  deal->Stack.assign(15, card);
  return deal;
}

struct Simulation : LevelFixture {
  Simulation() : LevelFixture({}) {
    SetMinimumLogLevel(LogLevel::Warning);
    Installers::InstallBoosterSystems(*Services);
    Installers::InstallLevelEndSystems(*Services);
    Installers::InstallHelpingHand(*Services);
    Installers::InstallPlayfieldSimulator(*Services);
    Services->Bind<Data::LevelEndedData>().Single();
  }
  // Each call makes a simulator with a deal and statistics of its own, and returns only when
  // Initialize has finished, so it can be used at once.
  Ref<PlayfieldSimulatorBase> Create() {
    auto simulator = Tree.Children().Create(Factory<PlayfieldSimulatorBase>(Services->weak_from_this()));
    RunToEnd(simulator->Initialize({PlainDeal(), std::make_shared<SimulatorStatistics>(), {}}));
    return simulator;
  }
  TestTree Tree;
};

void Games(benchmark::State& state, const SimulatorStrategy& strategy) {
  Simulation simulation;
  auto simulator = simulation.Create();
  long games = 0, ticks = 0, won = 0;
  for (auto _ : state) {
    // True for game 0 as well, so there are cards before the first game. Each deal serves ten
    // games, and a tenth of its cost is in the time of each.
    if (games % 10 == 0) simulator->GenerateCards();  // no deal is played more often
    auto result = simulator->StartSimulation(strategy, {});
    ++games;
    ticks += result.NumberOfTicks;
    won += result.IsSucceed;
  }
  using benchmark::Counter;
  state.counters["games"] = Counter(double(games), Counter::kIsRate);
  state.counters["ticks_a_game"] = double(ticks) / double(games);
  // The inverted rate is the time per tick: 2,000 ticks in one second show as 0.5 ms.
  state.counters["tick"] = Counter(double(ticks), Counter::kIsRate | Counter::kInvert);
  state.counters["won"] = double(won) / double(games);
}
BENCHMARK_CAPTURE(Games, base, SimulatorStrategy::Base);
BENCHMARK_CAPTURE(Games, upper_bound, SimulatorStrategy::UpperBound);
BENCHMARK_CAPTURE(Games, lower_bound, SimulatorStrategy::LowerBound);

// Only the dealing, which Games mixes into its own time.
void Deals(benchmark::State& state) {
  Simulation simulation;
  auto simulator = simulation.Create();
  for (auto _ : state) simulator->GenerateCards();
}
BENCHMARK(Deals);

/// The main thread's own work, a game, while a simulator is idle (0) or busy on its worker (1).
void Frames(benchmark::State& state) {
  Simulation simulation;
  // Two simulators, so that the worker and the main thread don't play in the same one.
  auto simulator = simulation.Create(), other = simulation.Create();
  simulator->GenerateCards();
  other->GenerateCards();
  CancellationSource end;
  // The work holds references to locals of this function, so it must end before the function
  // returns. With 0 it finishes at once; with 1 it plays game after game and looks at the token
  // only in between.
  auto busy = other->World().RunOnEcs(
      [&](const CancellationToken& token) {
        while (state.range(0) && !token.IsCancelled()) other->StartSimulation(SimulatorStrategy::Base, {});
      },
      end.Token());
  // One round is a whole game and a frame.
  for (auto _ : state) {
    simulator->StartSimulation(SimulatorStrategy::Base, {});
    FrameLoop::Main().Step(1 / 60.);
  }
  // The game in progress is still played to its end, and the loop below keeps stepping frames
  // until the work reports that it is done.
  end.Cancel();
  while (!busy.IsDone()) FrameLoop::Main().Step(1 / 60.);
}
BENCHMARK(Frames)->Arg(0)->Arg(1);

void Worlds(benchmark::State& state) {
  Simulation simulation;
  // Measures the whole life of a simulator: making it, waiting for Initialize and disposing of it.
  // The services are shared by all rounds.
  for (auto _ : state) simulation.Create()->Dispose();
}
BENCHMARK(Worlds)->Unit(benchmark::kMicrosecond);
}  // namespace
