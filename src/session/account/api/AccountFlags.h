/*
 * Defines the force-link feature flag as one constant for all including files.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag ForceLinkEnabled{63, "brm-common.force-link-player-data-enabled"};
}  // namespace Common::FeaturesID
