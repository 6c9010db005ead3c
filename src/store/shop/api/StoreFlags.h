#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag Mpp{34, "brm-common.mpp-server-flow-enabled"};
inline const FeatureFlag MonetizationArea{42, "brm-common.monetization-area-enabled"};
}  // namespace Common::FeaturesID
