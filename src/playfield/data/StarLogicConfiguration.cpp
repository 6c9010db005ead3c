/*
 * Holds the built-in scoring rules and the keys under which a configuration gives its own. Default
 * sets every rule by hand on a record that starts from zeros. Reading through Describe does not
 * pass through Default, so the values here do not fill gaps in a configuration.
 */
#include "playfield/data/StarLogicConfiguration.h"

namespace Features::Playfield::Data::Stars {

StarLogicConfiguration StarLogicConfiguration::Default() {
  StarLogicConfiguration rules;
  // GetStreakStarPointByStreakType picks among these three: 400 for a length of 5, 500 for 6 and
  // 300 for any other.
  rules.ScoreForStreakType4 = 300;
  rules.ScoreForStreakType5 = 400;
  rules.ScoreForStreakType6 = 500;
  rules.ScoreForCardLeft = 200;
  rules.ScoreForWinning = 300;
  rules.ScoreForPlayedCardBase = 20;
  rules.ScoreForPlayedCardInc = 10;
  rules.ScoreRemoveObstacleBase = 300;
  rules.ScoreRemoveObstacleInc = 50;
  rules.WildCardMultiplierCap = 3;
  rules.WildCardMultiplierInc = 1;
  rules.SlicerMultiplier = 2;
  rules.WindmillMultiplier = 2;
  rules.BoostToTwoStarsThreshold = 0.15f;
  rules.BoostToThreeStarsThreshold = 0.5f;
  return rules;
}

void StarLogicConfiguration::Describe(Fields<StarLogicConfiguration>& f) {
  using T = StarLogicConfiguration;
  f("score_streak_4", &T::ScoreForStreakType4);
  f("score_streak_5", &T::ScoreForStreakType5);
  f("score_streak_6", &T::ScoreForStreakType6);
  f("score_card_left", &T::ScoreForCardLeft);
  f("score_win", &T::ScoreForWinning);
  f("score_played_card_base", &T::ScoreForPlayedCardBase);
  f("score_played_card_inc", &T::ScoreForPlayedCardInc);
  f("score_remove_obstacle_base", &T::ScoreRemoveObstacleBase);
  f("score_remove_obstacle_inc", &T::ScoreRemoveObstacleInc);
  f("wild_card_multiplier_cap", &T::WildCardMultiplierCap);
  f("wild_card_multiplier_inc", &T::WildCardMultiplierInc);
  f("slicer_multiplier", &T::SlicerMultiplier);
  f("windmill_multiplier", &T::WindmillMultiplier);
  // This key is not built like the one for three stars. The keys must match the configuration's
  // text, so members can be renamed freely but keys cannot.
  f("score_limit_to_two_stars_with_extras", &T::BoostToTwoStarsThreshold);
  f("boost_to_three_stars_threshold", &T::BoostToThreeStarsThreshold);
}

}  // namespace Features::Playfield::Data::Stars
