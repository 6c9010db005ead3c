#pragma once
#include "common/analytics/Event.h"
#include "common/rewards/Sku.h"

namespace Common {
/// What a bonus gave, in its event. Kinds that events don't tell apart leave it as it is.
EventStream::Event AddBonusReward(EventStream::Event event, SkuId sku, std::int64_t rewardAmount);
}  // namespace Common
