/*
 * Defines the feature flag that switches the paid wheel on.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag SuperLuckyWheel{7, "brm-payments.super-lucky-wheel"};
}  // namespace Common::FeaturesID
