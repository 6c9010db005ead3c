#pragma once
#include "base/Fields.h"
#include "common/data/GameModes.h"

class IRandom;

namespace Features::Playfield::Data {
namespace Streaks {
enum class StreakType : int;
}
namespace Frog {
enum class FrogPrizeType : int;
}
}  // namespace Features::Playfield::Data

// What a level costs and brings, in credits, and what follows from it.

namespace Features::Map::Data::LevelCost {

/// What one level costs and pays in one price mode.
struct LevelCostByMode {
  std::int32_t Level = 0;  ///< counted from 1 on the main map, the index in a Golden Glade
  Common::GamePriceMode Mode{};
  bool IsModeActive = false;
  std::int32_t LevelStartCost = 0;
  std::int32_t LevelWonReward = 0;  ///< what winning may bring in all
  std::int32_t WildCost = 0, UndoCost = 0, Plus5Cost = 0;
  std::int32_t RemoveCardsCost = 0, ClearPlayablesCost = 0, WildDropCost = 0;
  std::int32_t RemoveBombsCost = 0, RemoveValueChangersCost = 0, RemoveCodeBreakersCost = 0;
  float TriggerProbability = 0;
  std::int32_t LevelCostWithFreeRoundDiscounts = 0;
};

// `inARow` counts the cards that were played one after the other, this one included.
float GetBaseRawReward(const LevelCostByMode& costs);
float GetRawRewardOfFirstUnplayedStackCard(const LevelCostByMode& costs);
int GetUnplayedStackCardReward(const LevelCostByMode& costs, int inARow);
int GetPlayedPlayfieldCardReward(const LevelCostByMode& costs, int inARow);
int GetStreakTreasureReward(const LevelCostByMode& costs, Playfield::Data::Streaks::StreakType type);
int GetFrogReward(const LevelCostByMode& costs, Playfield::Data::Frog::FrogPrizeType type);

/// What is left of the reward for winning after what the level has paid already.
int GetLevelWonRewardWithoutRandom(int wonReward, int playedPlayfieldCardReward, int streakReward,
                                   int unplayedStackCardReward);
/// The same, a little less of it by chance.
int GetLevelWonReward(const LevelCostByMode& costs, int playedPlayfieldCardReward, int streakReward,
                      int unplayedStackCardReward, IRandom& random);

// The cost depends on how many were bought in this level before.
int GetPlus5Cost(const LevelCostByMode& costs, int purchasedCount);
int GetUndoCost(const LevelCostByMode& costs, int purchasedCount);

}  // namespace Features::Map::Data::LevelCost
