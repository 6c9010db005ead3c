#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag HallOfFarms{41, "brm-common.hall-of-farms-enabled"};
}  // namespace Common::FeaturesID
