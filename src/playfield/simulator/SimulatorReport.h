#pragma once
#include <string>

#include "playfield/simulator/SimulatorStatistics.h"

// What the tests of strategies say about a level: how often it is won, and what players get back of its cost.

namespace Features::Playfield::Simulator {

namespace Utilities {
enum class Deviation { CRITICAL, HIGH, NORMAL };

// Payouts in percent of the level's cost. `winsRatio` is what winning should bring.
Deviation GetPayoutDeviationForWins(float winsPayoutPercentage, float winsRatio);
Deviation GetPayoutDeviationForLosses(float lossesPayoutPercentage);
Deviation GetPayoutDeviationForTotal(float totalPayoutPercentage);
}  // namespace Utilities

namespace Extensions {
/// Average prizes as shares of the level's cost: 1 gives back what it cost.
struct Payouts {
  float Wins = 0, Losses = 0, Total = 0;
};
Payouts GetPayoutsForStrategie(const SimulatorStatistics& statistics, const StrategyStatistics& strategy);
float GetVarianceForStrategy(const StrategyStatistics& strategy);
int GetTotalGames(const SimulatorStatistics& statistics);

std::string GetPrintOneIntelligence(const SimulatorStatistics& statistics, const StrategyStatistics& strategy);
std::string GetTotalSimulationsText(const SimulatorStatistics& statistics);
/// A line for each strategy, then the totals.
std::string GetTraceAllIntelligences(const SimulatorStatistics& statistics);
}  // namespace Extensions

}  // namespace Features::Playfield::Simulator
