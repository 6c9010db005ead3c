/*
 * Checks the limits at which payouts are marked, and then the whole text of a report built from
 * made-up statistics.
 */
#include "playfield/simulator/SimulatorReport.h"

#include <doctest/doctest.h>

using namespace Features::Playfield::Simulator;
using Utilities::Deviation;

TEST_CASE("payouts far from what they should be are marked") {
  for (auto [wins, deviation] : {std::pair(85, Deviation::NORMAL),
                                 {93, Deviation::HIGH},
                                 {96, Deviation::CRITICAL},
                                 {60, Deviation::HIGH},
                                 {12, Deviation::CRITICAL}}) {
    // Winning should bring 80 here. 85 is 5 away and normal, 93 is 13 away, and 96 lies beyond 80
    // + 15.
    CHECK(Utilities::GetPayoutDeviationForWins(float(wins), 80) == deviation);
  }
  for (auto [losses, deviation] : {std::pair(30, Deviation::NORMAL),
                                   {45, Deviation::HIGH},
                                   {51, Deviation::CRITICAL},
                                   {22, Deviation::HIGH},
                                   {19, Deviation::CRITICAL}}) {
    // Both sides of the band from 25 to 40 are tried: 45 and 22 miss it narrowly, 51 and 19 also
    // pass the outer limits of 50 and 20.
    CHECK(Utilities::GetPayoutDeviationForLosses(float(losses)) == deviation);
  }
  CHECK(Utilities::GetPayoutDeviationForTotal(95) == Deviation::NORMAL);
  CHECK(Utilities::GetPayoutDeviationForTotal(101) == Deviation::CRITICAL);
}

TEST_CASE("a report has a line for each strategy and the totals") {
  SimulatorStatistics statistics{.NumberOfGenerations = 9, .NumberOfSimulations = 40, .NumberOfUniqueLevels = 2};
  statistics.StartLevelCost = 1000;
  statistics.LevelWonReward = 800;
  // Three wins share 2550 and one loss brought 310, so the payouts are 85, 31 and 71.5 percent;
  // the variances 6 and 10 average 8.
  statistics.Strategies.push_back({SimulatorStrategy::Base, 3, 1, 2550, 310, {6, 10}});
  // This strategy has no games, which tries the guards against division by zero.
  statistics.Strategies.push_back({SimulatorStrategy::UpperBound});
  // The text is compared as a whole, so a change of a column width, a mark or a trailing space
  // fails here.
  CHECK(
      Extensions::GetTraceAllIntelligences(statistics) ==
      "streaks_then_depth (l2, d2)        wins: 75.00%  losses: 25.00%  var: 8 (payout: 85.0% / 31.0% / 71.5% ) \n"
      "only_depth (l0, d0)                wins: 0.00%   losses: 0.00%   var: 0 (payout: 0.0% !!! / 0.0% !!! / 0.0% ) \n"
      "\n"
      "games: 4\ntotal sims: 40\n\nunique used lvls: 2\nunique tried lvls: 9\n\n");
}
