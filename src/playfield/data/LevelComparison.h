#pragma once
#include "playfield/data/LevelProperty.h"

// Whether two copies of a level, or of its parts, describe the same. Places and lengths may differ by as little as they
// do after being written and read.

namespace Features::Playfield::Data::Extensions {

bool IsSame(const Cards::CardProperty& source, const Cards::CardProperty& target);
bool IsSame(const Surprise::SurpriseCards& source, const Surprise::SurpriseCards& target);
bool IsSame(const CodeBreaker::CodeBreakerProperty& source, const CodeBreaker::CodeBreakerProperty& target);
/// Never without values.
bool IsSame(const Challange::ChallengeProperty& source, const Challange::ChallengeProperty& target);
/// Never without bones.
bool IsSame(const Streaks::StreakElementProperty& source, const Streaks::StreakElementProperty& target);
bool IsSame(const Streaks::StreakProperty& source, const Streaks::StreakProperty& target);
/// A list that one of them lacks is not compared, nor what play adds.
bool IsSame(const LevelPropertyBase& source, const LevelPropertyBase& target);
bool IsSame(const LevelProperty& source, const LevelProperty& target);

}  // namespace Features::Playfield::Data::Extensions
