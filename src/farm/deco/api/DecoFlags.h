/*
 * Declares the flags for the store and its currency, which are switched separately.
 */
#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag DecoStore{17, "brm-common.deco-store-enabled"};
inline const FeatureFlag DecoCurrency{18, "brm-common.deco-currency-enabled"};
}  // namespace Common::FeaturesID
