#include "playfield/core/LevelRewards.h"

#include "ecs/PlayField.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Finish.h"
#include "ecs/components/MetaFeatures.h"

namespace Features::Playfield::Extensions {

#define QUERY(Type, Name, Kind, kind, Field) \
  Type Name(PlayFieldContext& playField) { return playField.has##Kind() ? playField.kind().Field : 0; }
QUERY(int, PlayedPlayfieldCardReward, PlayedCardReward, playedCardReward, Value)
QUERY(int, UnplayedStackCardReward, UnplayedStackCardReward, unplayedStackCardReward, Value)
QUERY(int, StreakCreditsReward, StreakCreditsReward, streakCreditsReward, Value)
QUERY(int, CollectedCreditsReward, CollectedCreditsReward, collectedCreditsReward, Value)
QUERY(int, LevelClearedReward, LevelClearedReward, levelClearedReward, Value)
QUERY(int, ChallengeCompletedReward, GoldenGladeChallengeCompletedReward, goldenGladeChallengeCompletedReward, Value)
QUERY(int, DoubleCreditsReward, DoubleCreditsReward, doubleCreditsReward, Value)
QUERY(float, StarPoints, StarPoints, starPoints, Value)
QUERY(float, StarPointsVisual, StarPointsVisual, starPointsVisual, Value)
QUERY(int, StreakTreasureReward, StreakTreasureReward, streakTreasureReward, Value)
QUERY(int, StarsGained, StarsGained, starsGained, Value)
QUERY(int, AccumulatedGems, AccumulatedGems, accumulatedGems, Gems)
QUERY(int, AccumulatedGemsBonus, AccumulatedGemsBonus, accumulatedGemsBonus, Gems)
QUERY(int, AccumulatedGemsPromotion, AccumulatedGemsPromotion, accumulatedGemsPromotion, GemsCount)
QUERY(int, AccumulatedGemsPercentage, AccumulatedGemsPromotion, accumulatedGemsPromotion, Percentage)
QUERY(int, CollectedDecoCurrency, CollectedDecoCurrency, collectedDecoCurrency, DecoCurrency)
#undef QUERY

}  // namespace Features::Playfield::Extensions
