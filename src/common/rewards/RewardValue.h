#pragma once
#include <algorithm>

#include "common/rewards/Sku.h"
#include "common/rewards/Transactions.h"

namespace Common {

/// The amount of the first reward of the kind; 0 when there is none, or when it isn't counted.
inline std::int32_t GetRewardValue(const RewardList& rewards, RewardSkuId kind) {
  auto found = std::ranges::find(rewards, kind, [](auto& reward) { return reward->Kind; });
  auto* counted = found == rewards.end() ? nullptr : dynamic_cast<const RewardWithAmount*>(found->get());
  return counted ? counted->Amount : 0;
}

}  // namespace Common
