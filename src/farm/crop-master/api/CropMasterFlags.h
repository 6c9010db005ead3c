/*
 * Declares the flag of this feature, with its number and name.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag CropMaster{3, "brm-common.crop-master-feature-enabled"};
}  // namespace Common::FeaturesID
