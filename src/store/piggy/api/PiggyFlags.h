#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag Piggy{23, "brm-common.piggy-feature-enabled"};
inline const FeatureFlag PiggyFreemium{33, "brm-common.piggy-freemium-feature-enabled"};
}  // namespace Common::FeaturesID
