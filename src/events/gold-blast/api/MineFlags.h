/*
 * Defines the flag that pairs a number with a string key.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag GoldBlastInCropMaster{50, "brm-common.goldblast-cropmaster-feature-enabled"};
}  // namespace Common::FeaturesID
