/*
 * Gives the Golden Glade's feature flag its number and key.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag GoldenGladeFeature{61, "brm-common.golden-glade-feature-enabled"};
}  // namespace Common::FeaturesID
