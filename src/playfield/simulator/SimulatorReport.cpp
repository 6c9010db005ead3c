/*
 * Turns the counts of strategy tests into text for designers. Sums of prizes become average shares
 * of the level's cost, the shares become percentages, and each percentage is rated and given a
 * mark before it goes into the strategy's line. The functions keep no state and only read the
 * statistics. Strategies without games and levels without a cost give zeros instead of a division
 * by zero.
 */
#include "playfield/simulator/SimulatorReport.h"

#include <fmt/format.h>

#include <numeric>

#include "base/EnumNames.h"

namespace Features::Playfield::Simulator {

namespace Utilities {

// All limits are in percentage points. Those for wins are applied to what winning should bring,
// those for losses and the total are fixed.
constexpr float WinsPayoutNormalDeviation = 10, WinsPayoutCriticalDeviation = 15;
constexpr float LossesPayoutMaxNormalDeviation = 40, LossesPayoutMinNormalDeviation = 25;
constexpr float LossesPayoutMaxCriticalDeviation = 50, LossesPayoutMinCriticalDeviation = 20;
constexpr float TotalPayoutCriticalDeviation = 100;

Deviation GetPayoutDeviationForWins(float wins, float ratio) {
  // The limit itself still counts as normal. With a ratio of 80, a payout of 90 is NORMAL, 93 is
  // HIGH, and 96 is CRITICAL because it passes 95.
  if (std::abs(wins - ratio) <= WinsPayoutNormalDeviation) return Deviation::NORMAL;
  bool isFar = wins > ratio + WinsPayoutCriticalDeviation || wins < WinsPayoutCriticalDeviation;
  return isFar ? Deviation::CRITICAL : Deviation::HIGH;
}
Deviation GetPayoutDeviationForLosses(float losses) {
  // From 25 to 40 is NORMAL. The bands from 20 up to 25 and from 40 to 50 are HIGH, with 20 and 50
  // included, and anything outside is CRITICAL.
  if (losses >= LossesPayoutMinNormalDeviation && losses <= LossesPayoutMaxNormalDeviation) return Deviation::NORMAL;
  bool isFar = losses > LossesPayoutMaxCriticalDeviation || losses < LossesPayoutMinCriticalDeviation;
  return isFar ? Deviation::CRITICAL : Deviation::HIGH;
}
// Above 100 players get back more than they pay. There is no HIGH step, and exactly 100 is still
// NORMAL.
Deviation GetPayoutDeviationForTotal(float total) {
  return total > TotalPayoutCriticalDeviation ? Deviation::CRITICAL : Deviation::NORMAL;
}

}  // namespace Utilities

namespace Extensions {

using Utilities::Deviation;

// The total is weighted by games and isn't the mean of the other two. With 3 wins for 2550, 1 loss
// for 310 and a cost of 1000 the shares are 0.85, 0.31 and 2860 / 4 / 1000 = 0.715.
Payouts GetPayoutsForStrategie(const SimulatorStatistics& statistics, const StrategyStatistics& strategy) {
  auto payout = [&](int prizes, int games) {
    return games && statistics.StartLevelCost ? float(prizes) / float(games) / float(statistics.StartLevelCost) : 0;
  };
  return {payout(strategy.SumPrizeTotalWins, strategy.Wins), payout(strategy.SumPrizeTotalLosses, strategy.Losses),
          payout(strategy.SumPrizeTotalWins + strategy.SumPrizeTotalLosses, strategy.Wins + strategy.Losses)};
}

// The mean of the deals' variances, each deal weighing the same: 6 and 10 give 8. Without deals it
// is 0.
float GetVarianceForStrategy(const StrategyStatistics& strategy) {
  auto& perDeal = strategy.VolatilityStats;
  return perDeal.empty() ? 0 : std::reduce(perDeal.begin(), perDeal.end()) / float(perDeal.size());
}

// Counts only games credited to a strategy, so it can be far below NumberOfSimulations.
int GetTotalGames(const SimulatorStatistics& statistics) {
  int games = 0;
  for (auto& strategy : statistics.Strategies) games += strategy.Wins + strategy.Losses;
  return games;
}

static std::string NameOf(SimulatorIntelligenceTypes type) {
  std::string name = ToText(type);
  for (char& c : name) c = char(std::tolower(c));
  return name;
}

std::string GetPrintOneIntelligence(const SimulatorStatistics& statistics, const StrategyStatistics& strategy) {
  auto marked = [](float payout, Deviation deviation) {
    // Indexed by the value of Deviation, so the marks must keep the order CRITICAL, HIGH, NORMAL.
    constexpr const char* marks[] = {" !!!", " !", ""};
    return fmt::format("{:.1f}%{}", payout, marks[int(deviation)]);
  };
  auto& how = strategy.Strategy;
  auto payouts = GetPayoutsForStrategie(statistics, strategy);
  float wins = payouts.Wins * 100, losses = payouts.Losses * 100, total = payouts.Total * 100;
  // What winning should bring, in percent: a reward of 800 for a cost of 1000 gives 80.
  float ratio =
      statistics.StartLevelCost ? float(statistics.LevelWonReward) / float(statistics.StartLevelCost) * 100 : 0;
  // At least 1, so a strategy that hasn't played shows 0.00% for both.
  float games = std::max(1.f, float(strategy.Wins + strategy.Losses));
  // Each column is formatted first and then padded as a whole. The widths are minimums: a longer
  // name shifts the rest of its line and isn't cut.
  return fmt::format("{:<35}{:<14}{:<16}var: {:.0f} (payout: {} / {} / {} ) ",
                     fmt::format("{} (l{}, d{})", NameOf(how.Type), how.Length, how.Depth),
                     fmt::format("wins: {:.2f}%", float(strategy.Wins) * 100 / games),
                     fmt::format("losses: {:.2f}%", float(strategy.Losses) * 100 / games),
                     GetVarianceForStrategy(strategy), marked(wins, Utilities::GetPayoutDeviationForWins(wins, ratio)),
                     marked(losses, Utilities::GetPayoutDeviationForLosses(losses)),
                     marked(total, Utilities::GetPayoutDeviationForTotal(total)));
}

std::string GetTotalSimulationsText(const SimulatorStatistics& statistics) {
  return fmt::format("games: {}\ntotal sims: {}\n\nunique used lvls: {}\nunique tried lvls: {}\n\n",
                     GetTotalGames(statistics), statistics.NumberOfSimulations, statistics.NumberOfUniqueLevels,
                     statistics.NumberOfGenerations);
}

// With no strategies only the empty line and the totals remain.
std::string GetTraceAllIntelligences(const SimulatorStatistics& statistics) {
  std::string trace;
  for (auto& strategy : statistics.Strategies) trace += GetPrintOneIntelligence(statistics, strategy) + "\n";
  return trace + "\n" + GetTotalSimulationsText(statistics);
}

}  // namespace Extensions
}  // namespace Features::Playfield::Simulator
