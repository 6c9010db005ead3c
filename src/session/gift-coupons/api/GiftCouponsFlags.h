/*
 * Defines the feature flag that decides whether coupon codes are collected.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag CouponsService{28, "brm-common.coupon-service-enabled"};
}  // namespace Common::FeaturesID
