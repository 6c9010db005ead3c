#pragma once
#include "common/data/Bonus.h"
#include "common/rewards/RewardRecords.h"
#include "common/rewards/Transactions.h"

namespace Common {

struct BonusBase {
  std::int64_t Id = 0, BonusTypeId = 0;
  std::int64_t ActiveFromTs = 0, ActiveToTs = 0, CreatedTs = 0;  ///< as the server sent them
  std::map<std::string, JsonText, std::less<>> AdditionalData;   ///< such as the "runId" of a contest
  static void Describe(Fields<BonusBase>& f);
};

/// Rewards that wait on the server until the player's game has paid and collected them.
struct Bonus : BonusBase {
  std::vector<SkuUnit> SkuUnits;
  static void Describe(Fields<Bonus>& f);
};

/// Keys of a unit's SkuData.
namespace BonusDataNames {
inline constexpr const char *AmountKey = "amount", *DecoKey = "decoId";
}

/// The first unit of that kind; may be none.
const SkuUnit* GetSkuUnit(const Bonus& bonus, SkuId skuId);
/// Gives 0 where the bonus has no such unit. Fails with Error when the unit's amount is missing or no number.
double GetSkuAmount(const Bonus& bonus, SkuId skuId);
/// Empty for a bonus that begins with a wheel's spin or a pinata.
RewardsDto GetRewardsDto(const Bonus& bonus);
/// A reward for each unit with an amount and for each super lucky wheel; other units give nothing.
RewardList GetRewardsList(const Bonus& bonus);

}  // namespace Common
