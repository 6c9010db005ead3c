/*
 * Converts between star points, shares of the level's full score and progress towards each star.
 * The full score is recomputed from the card groups at each call, so results can change when cards
 * do, even with the same points.
 */
#include "playfield/core/Stars.h"

#include "ecs/PlayField.h"
#include "ecs/components/Finish.h"
#include "playfield/data/StarLogicConfiguration.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Extensions {

float GetStarLimit(PlayFieldContext& playField, int star) {
  auto& limits = playField.starLimits();
  switch (star) {
    case 1: return limits.Star1;
    case 2: return limits.Star2;
    case 3: return limits.Star3;
    // Star 0 relies on this: it is where the way to star 1 begins.
    default: return 0;
  }
}

float GetEstimatedStarPercentBase(PlayFieldContext& playField) {
  int cards = playField.GetGroup(M::AllOf(M::CardBack).NoneOf(M::StackCard, M::WildCard)).Count();
  return float(cards * playField.starLogicConfiguration().Value->ScoreForPlayedCardBase);
}

float GetTotalStarPercent(PlayFieldContext& playField, float points) {
  float full = GetEstimatedStarPercentBase(playField);
  // Without cards to count, or with a base score of 0, there is no division and no progress.
  return full == 0 ? 0 : points / full;
}

float GetStarPercentForStar(PlayFieldContext& playField, int star, float points) {
  if (star < 1 || star > 3) return 0;
  float from = GetStarLimit(playField, star - 1);
  // With limits 0.5, 1 and 1.2, a full score of 2000 and 1500 points, the share is 0.75. Star 1
  // gets 1.5, star 2 gets 0.5, and star 3 comes out negative and becomes 0, so one star is won.
  float way = (GetTotalStarPercent(playField, points) - from) / (GetStarLimit(playField, star) - from);
  return way > 0 ? way : 0;  // also for the way of nothing to nothing
}

std::array<float, 3> GetProgressPerStar(PlayFieldContext& playField, float points) {
  std::array<float, 3> progress;
  for (int star = 1; star <= 3; ++star) progress[size_t(star - 1)] = GetStarPercentForStar(playField, star, points);
  return progress;
}
int GetCurrentStarsCount(PlayFieldContext& playField, float points) {
  return int(std::ranges::count_if(GetProgressPerStar(playField, points), [](float way) { return way >= 1; }));
}
float GetPointsForStar(PlayFieldContext& playField, int star) {
  return GetPointsForPercent(playField, GetStarLimit(playField, star));
}
float GetPointsForPercent(PlayFieldContext& playField, float fraction) {
  return GetEstimatedStarPercentBase(playField) * fraction;
}

}  // namespace Features::Playfield::Extensions
