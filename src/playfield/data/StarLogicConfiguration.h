#pragma once
#include "common/player/configs/SegmentedConfig.h"

namespace Features::Playfield::Data::Stars {

/// How points are counted and stars are won. What a server's configuration leaves out is 0.
struct StarLogicConfiguration : Common::SegmentedConfig {
  static constexpr auto ConfigId = "score_configuration";

  std::int32_t ScoreForStreakType4 = 0, ScoreForStreakType5 = 0, ScoreForStreakType6 = 0;  ///< by cards in a row
  std::int32_t ScoreForCardLeft = 0;  ///< in the stack when the board is cleared
  std::int32_t ScoreForWinning = 0;
  std::int32_t ScoreForPlayedCardBase = 0, ScoreForPlayedCardInc = 0;  ///< more for each earlier card of the run
  std::int32_t ScoreRemoveObstacleBase = 0, ScoreRemoveObstacleInc = 0;
  float WildCardMultiplierCap = 0, WildCardMultiplierInc = 0;
  float SlicerMultiplier = 0, WindmillMultiplier = 0;
  /// A level won with boosters is raised to the next star from this share of the way on.
  float BoostToTwoStarsThreshold = 0, BoostToThreeStarsThreshold = 0;

  /// What holds without a word from the server.
  static StarLogicConfiguration Default();
  static void Describe(Fields<StarLogicConfiguration>& f);
};

}  // namespace Features::Playfield::Data::Stars
