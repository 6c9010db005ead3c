/*
 * Defines the flag as one inline object, shared by the files that include it.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag StoreCoupons{57, "brm-common.store-coupon-service-enabled"};
}  // namespace Common::FeaturesID
