/*
 * Defines the feature flag for video adverts as one inline object, shared by all sources that
 * include it.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag VideoAd{35, "brm-common.video-ads-feature-enabled"};
}  // namespace Common::FeaturesID
