#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag DiceQuest{4, "brm-common.dice-quest-feature-enabled"};
inline const FeatureFlag DiceQuestMode{5, "brm-common.dice-mode-multipliers-enabled"};
}  // namespace Common::FeaturesID
