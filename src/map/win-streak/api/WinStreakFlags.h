/*
 * Defines two feature flags, each pairing a numeric id with a string key.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag WinStreak{36, "brm-common.win-streak-feature-enabled"};
inline const FeatureFlag WinStreakPermanent{37, "brm-common.win-streak-permanent-enabled"};
}  // namespace Common::FeaturesID
