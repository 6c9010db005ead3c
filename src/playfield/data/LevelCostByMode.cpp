/*
 * Derives rewards and the rising prices of repeated purchases from the cost record of a level.
 * Card rewards grow from one base value taken from the start cost, while treasures and frog prizes
 * are fixed shares of that cost. The reward for winning then subtracts much of what was already
 * paid out. The functions keep no state, and chance enters only through the random source that the
 * caller passes.
 */
#include "playfield/data/LevelCostByMode.h"

#include "common/numbers/Rounding.h"
#include "common/random/WeightedPick.h"
#include "playfield/data/SpecialCards.h"
#include "playfield/data/Streaks.h"

namespace Features::Map::Data::LevelCost {

using Common::RoundOffTheLastTenAfter;
using Playfield::Data::Frog::FrogPrizeType;
using Playfield::Data::Streaks::StreakType;

// A start cost of 4000 gives 10; 100 would give 0.25 and is raised to 0.5.
float GetBaseRawReward(const LevelCostByMode& costs) { return std::max(float(costs.LevelStartCost) / 400, 0.5f); }
float GetRawRewardOfFirstUnplayedStackCard(const LevelCostByMode& costs) {
  return std::max(std::floor(4 * GetBaseRawReward(costs)), 1.f);
}
int GetUnplayedStackCardReward(const LevelCostByMode& costs, int inARow) {
  // Grows linearly: at a start cost of 1000 the base is 2.5 and the first card is worth 10, so the
  // fifth in a row brings 50.
  return RoundOffTheLastTenAfter(GetRawRewardOfFirstUnplayedStackCard(costs) * float(inARow), 30);
}

int GetPlayedPlayfieldCardReward(const LevelCostByMode& costs, int inARow) {
  if (inARow <= 0) return 1;
  float base = GetBaseRawReward(costs), sum = 0;
  // Each further card adds a smaller share of the base, but at least 1, and the sum is floored at
  // every step. With base 10 and three cards in a row it runs 5, 8, 10.
  for (int i = 2; i <= inARow + 1; ++i) sum = std::floor(sum + std::max(base / float(i), 1.f));
  return RoundOffTheLastTenAfter(sum, 100);
}

int GetStreakTreasureReward(const LevelCostByMode& costs, StreakType type) {
  switch (type) {
    // Integer division drops the rest: 999 gives 49 here and 199 for the large treasure. Types
    // other than coins bring 0.
    case StreakType::COINS_SMALL: return costs.LevelStartCost / 20;
    case StreakType::COINS_MEDIUM: return costs.LevelStartCost / 10;
    case StreakType::COINS_LARGE: return costs.LevelStartCost / 5;
    default: return 0;
  }
}
int GetFrogReward(const LevelCostByMode& costs, FrogPrizeType type) {
  switch (type) {
    case FrogPrizeType::SMALL: return costs.LevelStartCost / 20;
    case FrogPrizeType::MEDIUM: return costs.LevelStartCost / 10;
    case FrogPrizeType::LARGE: return costs.LevelStartCost / 5;
    default: return 0;
  }
}

int GetLevelWonRewardWithoutRandom(int wonReward, int playedPlayfieldCardReward, int streakReward,
                                   int unplayedStackCardReward) {
  constexpr int kMinReward = 50;
  constexpr float kOfStreaks = 0.66f, kOfUnplayedStackCards = 0.33f;
  // Played cards count in full, streaks by about two thirds and unplayed stack cards by a third,
  // each share cut to a whole number. Even when more was paid than the reward holds, the minimum
  // remains: 100 less 80 leaves 20, which becomes 50.
  int paid = playedPlayfieldCardReward + int(float(streakReward) * kOfStreaks) +
             int(float(unplayedStackCardReward) * kOfUnplayedStackCards);
  return std::max(wonReward - paid, kMinReward);
}
int GetLevelWonReward(const LevelCostByMode& costs, int playedPlayfieldCardReward, int streakReward,
                      int unplayedStackCardReward, IRandom& random) {
  constexpr float kLeast = 0.85f, kMost = 0.95f;
  auto reward = float(GetLevelWonRewardWithoutRandom(costs.LevelWonReward, playedPlayfieldCardReward, streakReward,
                                                     unplayedStackCardReward));
  // The minimum applies before the draw, so the result can fall below it: 50 is drawn from 42.5 to
  // 47.5 and may round to 40.
  return RoundOffTheLastTenAfter(float(Common::NextDouble(random, reward * kLeast, reward * kMost)));
}

int GetPlus5Cost(const LevelCostByMode& costs, int purchasedCount) {
  if (purchasedCount == 0) return costs.Plus5Cost;
  // With a base cost of 300 the purchases cost 300, 450, then 600 from the third on.
  return purchasedCount == 1 ? int(1.5f * float(costs.Plus5Cost)) : 2 * costs.Plus5Cost;
}
// Later undos cost more than the largest treasure that they could bring back.
int GetUndoCost(const LevelCostByMode& costs, int purchasedCount) {
  if (purchasedCount == 0) return costs.UndoCost;
  if (purchasedCount == 1) return int(1.5f * float(costs.UndoCost));
  // At a start cost of 2000 the large treasure is 400, so with an UndoCost of 100 this gives 800,
  // not 200.
  return 2 * std::max(costs.UndoCost, GetStreakTreasureReward(costs, StreakType::COINS_LARGE));
}

}  // namespace Features::Map::Data::LevelCost
