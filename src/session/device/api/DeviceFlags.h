/*
 * Declares the feature flag for the application metrics tracker.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag ApplicationMetricsEnabled{56, "brm-common.application-metrics-tracker-enabled"};
}  // namespace Common::FeaturesID
