#pragma once
#include <array>

class PlayFieldContext;

// Star points by the full score of the level: what its board cards bring when each is played by itself. The stars'
// limits are shares of it, and some lie above 1.

namespace Features::Playfield::Extensions {

float GetStarLimit(PlayFieldContext& playField, int star);  ///< 0 for any but stars 1 to 3
float GetEstimatedStarPercentBase(PlayFieldContext& playField);
float GetTotalStarPercent(PlayFieldContext& playField, float points);
/// The way from the star before; 1 and more: it is won.
float GetStarPercentForStar(PlayFieldContext& playField, int star, float points);
std::array<float, 3> GetProgressPerStar(PlayFieldContext& playField, float points);
int GetCurrentStarsCount(PlayFieldContext& playField, float points);
float GetPointsForStar(PlayFieldContext& playField, int star);
float GetPointsForPercent(PlayFieldContext& playField, float fraction);

}  // namespace Features::Playfield::Extensions
