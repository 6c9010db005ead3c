// Whole games of a plain level by a simple player, with all of its rules and without a view.
#include <benchmark/benchmark.h>

#include "playfield/boosters/BoosterFixture.h"
#include "playfield/data/CardQueries.h"
#include "playfield/finish/LevelEndSystems.h"

using namespace Features::Playfield;
using enum EcsFeatures::PlayfieldFeature;
using M = PlayFieldMatcher;

namespace {
/// 21 cards in six rows, 24 in the stack.
Data::LevelPropertyBase Pyramid() {
  Data::LevelPropertyBase deal;
  // Row n has n + 1 cards, 1 + 2 + ... + 6 = 21 in all, and starts half a step further left than
  // the row before. Row 2 lies at x = -200, 0 and 200 with y = 160.
  for (int row = 0; row < 6; ++row) {
    for (int i = 0; i <= row; ++i) {
      deal.Playfield.emplace_back().Position = {float(i * 200 - row * 100), float(400 - row * 120)};
    }
  }
  deal.Stack.resize(24);
  deal.Streaks.emplace_back().StreakList.resize(3);
  return deal;
}

/// The simulator plays without the boosters.
void PlainGame(benchmark::State& state, bool hasBoosters) {
  SetMinimumLogLevel(LogLevel::Warning);
  BoosterFixture level(Pyramid());
  Installers::InstallLevelEndSystems(*level.Services);
  if (hasBoosters) {
    level.Start({CoreFeature, StreakFeature, WildCardFeature, FinishFeature, UndoFeature, CornerWildCardFeature});
  } else {
    level.Start({CoreFeature, StreakFeature, WildCardFeature, FinishFeature});
  }
  // A fixed seed, so that each run of the benchmark starts the same series of deals.
  Random random(1);
  auto& world = level.World();
  auto available = world.GetGroup(M::AvailableToPlay);
  auto undrawn = world.GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard));
  long ticks = 0;
  for (auto _ : state) {
    // The cards change in the level's own deal, so this must come before Restart. Dealing and
    // restarting are part of the measured time.
    for (auto* cards : {&level.Deal->Playfield, &level.Deal->Stack}) {
      for (auto& card : *cards) Data::Extensions::SetCardType(card, random.Next(0, 52));
    }
    level.Restart();
    // Ends when the level asks to finish, or when no card can be tapped and none is left to draw.
    // The second condition also keeps Draw from being called with an empty stack.
    for (; !world.isRequestFinish() && !(available.IsEmpty() && undrawn.IsEmpty()); ++ticks) {
      // Draws only when nothing on the board can be played; each tap or draw is one tick.
      available.IsEmpty() ? level.Draw() : level.Tap(*available.First());
    }
  }
  state.counters["games/s"] = benchmark::Counter(double(state.iterations()), benchmark::Counter::kIsRate);
  state.counters["ticks"] = benchmark::Counter(double(ticks) / double(state.iterations()));
}
BENCHMARK_CAPTURE(PlainGame, as_simulated, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(PlainGame, with_boosters, true)->Unit(benchmark::kMicrosecond);
}  // namespace
