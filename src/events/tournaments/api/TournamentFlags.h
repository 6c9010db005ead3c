/*
 * Defines the feature flag for tournaments, shared by all that include it.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag Tournaments{29, "brm-common.tournaments-feature-enabled"};
}  // namespace Common::FeaturesID
