#pragma once

class PlayFieldContext;

// What the level has brought so far. Nothing yet: 0. Amounts are credits unless they say otherwise.

namespace Features::Playfield::Extensions {

int PlayedPlayfieldCardReward(PlayFieldContext& playField);
int UnplayedStackCardReward(PlayFieldContext& playField);
int StreakCreditsReward(PlayFieldContext& playField);
int CollectedCreditsReward(PlayFieldContext& playField);
int LevelClearedReward(PlayFieldContext& playField);
int ChallengeCompletedReward(PlayFieldContext& playField);
int DoubleCreditsReward(PlayFieldContext& playField);
float StarPoints(PlayFieldContext& playField);
float StarPointsVisual(PlayFieldContext& playField);
int StreakTreasureReward(PlayFieldContext& playField);
int StarsGained(PlayFieldContext& playField);
int AccumulatedGems(PlayFieldContext& playField);
int AccumulatedGemsBonus(PlayFieldContext& playField);
int AccumulatedGemsPromotion(PlayFieldContext& playField);
int AccumulatedGemsPercentage(PlayFieldContext& playField);
int CollectedDecoCurrency(PlayFieldContext& playField);

}  // namespace Features::Playfield::Extensions
