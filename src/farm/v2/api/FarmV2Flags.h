/*
 * Defines the flag for the second farm as an inline constant, so all files that include it share
 * one object.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag MyFarmV2{13, "brm-common.my-farm-v2-feature-enabled"};
}  // namespace Common::FeaturesID
