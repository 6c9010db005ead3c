#pragma once
#include <string>

#include "common/player/records/PlayerData.h"
#include "common/rewards/Transactions.h"

// Prices and rewards as the player reads them. Icons stand in the texts as sprite tags.

namespace Common {

struct LabelSettings {
  enum class LabelIconType { Small, Big };
  LabelIconType Icon = LabelIconType::Small;
  bool IsShortPriceString = false;
};
std::string GetLabel(const IPrice& price, const ICropDataPart& cropData, LabelSettings settings = {});

/// "x3", "1,234" or "2hr", by what the kind counts.
std::string GetRewardCountString(RewardSkuId kind, std::int64_t value);
std::string GetRewardCountString(SkuId sku, std::int64_t value);
std::string GetStringToShowBySkuId(const RewardWithAmount& reward);
std::string GetStringToShowBySkuId(const SkuRewardData& data, SkuId sku);

/// One entry for each kind that is counted, the first of all super wheels, every decoration. Unresolved containers and
/// multipliers can't be shown together: they are logged and left out.
RewardList Combine(const RewardList& rewards);

bool IsBooster(const IReward& reward);
bool IsDecoType(const IReward& reward);

}  // namespace Common
