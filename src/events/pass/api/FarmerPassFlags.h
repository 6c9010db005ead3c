/*
 * Ties the farmer pass and its premium side each to a feature flag.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag FarmerPass{21, "brm-common.tarnu-farmer-pass-feature-enabled"};
inline const FeatureFlag FarmerPassPremiumEnabled{48, "brm-common.tarnu-premium-pass-enabled"};
}  // namespace Common::FeaturesID
