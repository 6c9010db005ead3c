#pragma once
#include <vector>

#include "playfield/simulator/SimulatorStrategy.h"

namespace Features::Playfield::Simulator {

/// How a strategy fared in its test games. Prizes are sums in credits.
struct StrategyStatistics {
  SimulatorStrategy Strategy;
  int Wins = 0, Losses = 0;
  int SumPrizeTotalWins = 0, SumPrizeTotalLosses = 0;
  /// Holds for each deal the variance of its games' outcomes: the stack cards that a win left, less the board cards
  /// that a loss left.
  std::vector<float> VolatilityStats;
};

/// What the simulator did for a level. All counts only grow.
struct SimulatorStatistics {
  int NumberOfGenerations = 0;   ///< deals
  int NumberOfSimulations = 0;   ///< games played to their end
  int NumberOfUniqueLevels = 0;  ///< deals found good

  // For designers.
  int StartLevelCost = 0, LevelWonReward = 0;  ///< of the price mode in play
  std::vector<StrategyStatistics> Strategies;
};

}  // namespace Features::Playfield::Simulator
