#include "playfield/finish/LevelEnd.h"

#include "ecs/PlayField.h"
#include "ecs/components/MetaFeatures.h"
#include "playfield/data/SpecialCards.h"

namespace Features::Playfield::Extensions {

bool IsWon(PlayFieldContext& playField) {
  return playField.isPlayfieldCleared() && (!HasChallenge(playField) || IsChallengeCompleted(playField));
}
bool HasChallenge(PlayFieldContext& playField) {
  return playField.hasGoldenGladeChallengeProgressIndex() && playField.hasGoldenGladeChallengeRules();
}
bool IsChallengeCompleted(PlayFieldContext& playField) {
  return HasChallenge(playField) && size_t(playField.goldenGladeChallengeProgressIndex().Value) ==
                                        playField.goldenGladeChallengeRules().Value->CardValues.size();
}

}  // namespace Features::Playfield::Extensions
