#pragma once
#include "common/finance/RewardConversion.h"

namespace Common {

/// Rewards in the usual order; those of one kind stay as they were.
RewardList GetSortedRewards(RewardList rewards);
/// Amounts in an order of their own: gems stand with credits, power-ups elsewhere.
SkuAmounts GetSortedRewardsData(const SkuAmounts& rewards);
int GetIndexByRewardSku(RewardSkuId kind);
int GetIndexBySKU(SkuId sku);

/// Whether the icon of the kind is shown as large as it was drawn.
bool NeedToUseNativeSize(RewardSkuId kind);
bool NeedUseNativeSize(SkuId sku);

}  // namespace Common
