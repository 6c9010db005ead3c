#pragma once
#include "common/rewards/Transactions.h"
#include "session/gift-coupons/CouponsApiService.h"

namespace Common::GiftCoupons {

/// None where the coupon names no kind.
std::optional<SkuId> GetSkuId(const Coupon& coupon);

/// The reward has the kind Undefined and the amount 0 where coupons can't give the kind. An amount beyond 32 bits
/// becomes the largest that fits. The cost is that of the player's latest level.
Ref<RewardWithAmount> GetReward(const Coupon& coupon, std::int32_t lastLevelCost);

}  // namespace Common::GiftCoupons
