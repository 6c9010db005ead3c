#pragma once
#include "common/player/records/ShopProduct.h"
#include "common/rewards/Transactions.h"

// Makes game rewards of what servers, configurations and products promise, and back. Some credits are a multiple of
// what the player's latest level costs; callers take that cost from ILevelCostProvider.

namespace Common {

class ILevelCostProvider {
 public:
  virtual ~ILevelCostProvider() = default;
  /// What the latest main-map level costs in the first price mode.
  virtual std::int32_t GetLastLevelCostInCredits() = 0;
};

/// Amounts by the platform's numbers, in the order in which they are shown.
using SkuAmounts = OrderedMap<SkuId, std::int64_t>;

/// The multiple as whole credits, made round. Fails with OverflowError beyond 32 bits.
std::int32_t GetLevelCostCredits(double multiplier, std::int32_t lastLevelCost, const RoundingDescription& rounding);

/// The entry under the number of the kind, "130"; none when there is none.
const RewardData* GetRewardDto(const NamedRewardMap& rewardsDto, std::int32_t skuId);

RewardsData GetRewardsData(const RewardMap& rewards, std::int32_t lastLevelCost, const RoundingDescription& rounding);
SkuAmounts GetRewardsDictionary(const RewardsData& rewards, std::int32_t lastLevelCost,
                                const RoundingDescription& rounding = {});
/// Fails with ArgumentError when a kind stands there twice.
SkuAmounts GetRewardsDictionary(const std::vector<RewardListData>& rewards, std::int32_t lastLevelCost);
RewardList GetRewards(const RewardsData& rewards, std::int32_t lastLevelCost, const RoundingDescription& rounding);
/// All kinds, credits as one sum at the end. Numbers that are no kind are logged and left out.
RewardList GetRewards(const std::vector<RewardListData>& rewards, std::int32_t lastLevelCost);
/// All kinds but multiples of the level's cost.
RewardList GetRewardsWithAmountList(const RewardMap& rewards);
/// Keys may be names. Fails with ArgumentError for one that is neither a name nor a number.
RewardList GetRewardsWithAmountList(const NamedRewardMap& rewards);

std::vector<RewardListData> GetRewardListData(const SkuAmounts& amounts);
/// Fails for a kind without a platform number.
std::vector<RewardListData> GetRewardListData(const RewardList& rewards);
std::vector<RewardListData> GetRewardListData(const RewardMap& rewards);
/// Keys that are no kind are left out.
std::vector<RewardListData> GetRewardListData(const NamedRewardMap& rewards);
std::vector<RewardListData> GetRewardListDataList(const RewardsDto& rewards, std::int32_t lastLevelCost,
                                                  const RoundingDescription& rounding);
RewardMap GetRewardsDataDictionary(const RewardsData& rewards);

SkuAmounts GetRewardsDictionary(const ShopProduct& product);
RewardList GetRewardsList(const ShopProduct& product);

/// For players without power-ups: credits take their place.
void ConvertPowerUpsToCredits(RewardsData& rewards, std::int32_t lastLevelCost);

}  // namespace Common
