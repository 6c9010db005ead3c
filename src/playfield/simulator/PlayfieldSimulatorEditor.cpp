/*
 * Repeats the search for a deal TargetGenerations times and after each search lets every strategy
 * in the statistics play the resulting deal TestRuns times. The findings go into the shared
 * statistics: the variance of the outcomes and, where rewards are simulated, wins, losses and
 * prize sums. The level costs are stored there first, because ComputeTotalPrize reads the reward
 * from them.
 */
#include "playfield/simulator/PlayfieldSimulatorEditor.h"

#include <numeric>

#include "common/numbers/Rounding.h"
#include "playfield/data/LevelCostByMode.h"

namespace Features::Playfield::Simulator {

Task<Ref<Data::LevelPropertyBase>> PlayfieldSimulatorEditor::RunningForResult(CancellationToken token) {
  Statistics().StartLevelCost = Costs().LevelStartCost;
  Statistics().LevelWonReward = Costs().LevelWonReward;
  co_await World().Execute();
  co_await World().RunOnEcs(
      [this](const CancellationToken& running) {
        for (int deal = 0; deal < TargetGenerations; ++deal) {
          // The return value is ignored, so a deal that was merely the last one is measured as
          // well.
          RunAllSimulations(running);
          CheckTestStrategies(running);
        }
      },
      token);
  co_return Deal();
}

static float VarianceOf(const std::vector<float>& values) {
  // Dividing by the full count makes a single run give 0. An empty list would give NaN; the check
  // of TestRuns keeps that out.
  auto count = float(values.size());
  float mean = std::reduce(values.begin(), values.end()) / count, sum = 0;
  for (float value : values) sum += (value - mean) * (value - mean);
  return sum / count;
}

void PlayfieldSimulatorEditor::CheckTestStrategies(const CancellationToken& token) {
  if (TestRuns <= 0) return;
  for (auto& strategy : Statistics().Strategies) {
    std::vector<float> outcomes;
    for (int run = 0; run < TestRuns; ++run) {
      auto result = StartSimulation(strategy.Strategy, token);
      if (Args().PlayfieldEcsSimulatorArgs.IsNeedSimulateWithReward) ComputeTotalPrize(result, strategy);
      // Wins and losses share one signed scale: a win with 5 stack cards left is 5, a loss with 3
      // board cards left is -3. These two have the mean 1 and the variance 16.
      outcomes.push_back(
          float(result.IsSucceed ? result.NumberOfStackCardsOnEnd : -result.NumberOfPlayfieldCardsOnEnd));
    }
    strategy.VolatilityStats.push_back(VarianceOf(outcomes));
  }
}

void PlayfieldSimulatorEditor::ComputeTotalPrize(const SimulatorResultEvent& result, StrategyStatistics& strategy) {
  int prize = result.PrizePlayfieldCardsPlayed + result.PrizeStreaks;
  if (!result.IsSucceed) {
    ++strategy.Losses;
    strategy.SumPrizeTotalLosses += prize;
    return;
  }
  int won = Map::Data::LevelCost::GetLevelWonRewardWithoutRandom(
      Statistics().LevelWonReward, result.PrizePlayfieldCardsPlayed, result.PrizeStreaks, 0);
  ++strategy.Wins;
  strategy.SumPrizeTotalWins += Common::RoundOffTheLastTenAfter(float(won)) + prize + result.PrizeStackCardsLeft;
}

}  // namespace Features::Playfield::Simulator
