#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag MyFarm{11, "brm-common.my-farm-feature-enabled"};
inline const FeatureFlag MyFarmRecompletionConfirmation{12, "brm-common.my-farm-recompletion-confirmation-enabled"};
inline const FeatureFlag GemsPromotionModesEnabled{43, "brm-common.gems-promotions-modes-enabled"};
}  // namespace Common::FeaturesID
