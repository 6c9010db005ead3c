/*
 * Pins the reward and price formulas to worked numbers, mostly with a record in which only the
 * start cost is set. It covers the minimums, the rounding, the growth along a row of cards and the
 * price steps of repeated purchases.
 */
#include "playfield/data/LevelCostByMode.h"

#include <doctest/doctest.h>

#include "base/Random.h"
#include "playfield/data/Streaks.h"

using namespace Features::Map::Data::LevelCost;
using Features::Playfield::Data::Streaks::StreakType;

namespace {
// Other costs stay 0, so a test must set those that it needs, as the undo checks do.
LevelCostByMode Costing(int levelStartCost) {
  LevelCostByMode costs;
  costs.LevelStartCost = levelStartCost;
  return costs;
}
}  // namespace

TEST_CASE("what a level brings follows from what it costs") {
  struct Row {
    int Cost, Played, Reward;
  };
  // The row with 40000 adds up to 144 and is rounded to 140, while 18 stays as it is. The cheap
  // levels show that each card adds at least 1.
  for (auto [cost, played, reward] :
       {Row{4000, 1, 5}, Row{4000, 2, 8}, Row{4000, 3, 10}, Row{4000, 4, 12}, Row{4000, 10, 18}, Row{40000, 5, 140},
        Row{1000, 3, 3}, Row{100, 1, 1}, Row{100, 0, 1}}) {
    CAPTURE(cost);
    CAPTURE(played);
    CHECK(GetPlayedPlayfieldCardReward(Costing(cost), played) == reward);
  }
  CHECK(GetUnplayedStackCardReward(Costing(1000), 5) == 50);
  CHECK(GetUnplayedStackCardReward(Costing(1000), 2) == 20);
  CHECK(GetStreakTreasureReward(Costing(999), StreakType::COINS_SMALL) == 49);
  CHECK(GetStreakTreasureReward(Costing(999), StreakType::COINS_LARGE) == 199);
  CHECK(GetStreakTreasureReward(Costing(999), StreakType::WILD) == 0);

  auto costs = Costing(2000);
  costs.UndoCost = 100;
  costs.Plus5Cost = 300;
  // Kept small so that 80 already paid leaves only 20 and the minimum of 50 takes over.
  costs.LevelWonReward = 100;
  std::vector<int> undos, plus5s;
  for (int i = 0; i < 4; ++i) {
    undos.push_back(GetUndoCost(costs, i));
    plus5s.push_back(GetPlus5Cost(costs, i));
  }
  CHECK(undos == std::vector{100, 150, 800, 800});
  CHECK(plus5s == std::vector{300, 450, 600, 600});
  Random random(5);
  for (int i = 0; i < 20; ++i) {
    int won = GetLevelWonReward(costs, 80, 0, 0, random);
    // Draws lie between 42.5 and 47.5, so rounding to tens can only give these two.
    CHECK((won == 40 || won == 50));
  }
}
