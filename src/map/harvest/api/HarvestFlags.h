/*
 * Defines the daily harvest's feature flag as one inline constant.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag DailyHarvest{16, "brm-common.daily-harvest-multiplier-enabled"};
}  // namespace Common::FeaturesID
