/*
 * Defines the two feature flags of the narrative event, each an id with a key.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag Narrative{39, "brm-common.narrative-feature-enabled"};
inline const FeatureFlag NarrativeTooltip{40, "brm-common.narrative-milestone-tooltip-enabled"};
}  // namespace Common::FeaturesID
