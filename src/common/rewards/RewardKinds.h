#pragma once
#include "common/rewards/RewardRecords.h"
#include "common/rewards/Sku.h"

namespace Common {

/// What the rewards of crates and bones are granted as; Undefined for a type that neither of them has.
RewardSkuId ToRewardSkuId(RewardType type);

}  // namespace Common
