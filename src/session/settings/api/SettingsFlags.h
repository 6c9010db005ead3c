#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag ResponsibleGamingDisabled{62, "brm-common.responsible-link-disabled"};
}  // namespace Common::FeaturesID
