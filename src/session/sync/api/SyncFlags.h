#pragma once
#include "common/flags/FeatureFlag.h"

namespace Common::FeaturesID {
inline const FeatureFlag RemovePurchaseV2Data{47, "brm-common.remove-purchase-v2-data-tarnu"};
inline const FeatureFlag PlayerDataV3Disabled{55, "brm-sync-service.legacy-player-data-v3-disabled"};
}  // namespace Common::FeaturesID
