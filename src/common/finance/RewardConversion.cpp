/*
 * Converts rewards between four shapes: entries under platform numbers, the flat RewardsData,
 * ordered amounts by kind, and the game's reward objects. The usual path runs from a server's map
 * through GetRewardsData and GetRewardsDictionary to MakeRewards, and two tables tell which field
 * of the flat record belongs to which kind. Lists can also become reward objects directly, which
 * keeps kinds that the flat record has no field for. Multiples of the level's cost turn into
 * credits on the way, and 64-bit amounts are cut to the 32-bit range where a reward object takes
 * them. Nothing is kept between calls.
 */
#include "common/finance/RewardConversion.h"

#include "base/Errors.h"
#include "base/Log.h"
#include "common/numbers/Rounding.h"

namespace Common {
namespace {

// In milliseconds. It serves only the log message, which speaks of whole hours.
constexpr std::int64_t kHour = 3'600'000;

/// Which count of the flat record belongs to a kind, and which value of a server's reward holds it.
struct Count {
  SkuId Sku;
  // Exactly one of the two member pointers is set in each table entry; ValueOf relies on that.
  std::int32_t RewardsData::* Value = nullptr;
  std::int64_t RewardsData::* LongValue = nullptr;
  // Matters for credits, where a multiple of the level's cost may already have been put into the
  // same field.
  bool IsAdded = false;  ///< to what is there
};
// Rewards are shown in this order.
constexpr Count kBeforeFactor[] = {{SkuId::Credits, nullptr, &RewardsData::Credits, true},
                                   {SkuId::FreePlus5, &RewardsData::Plus5},
                                   {SkuId::FreeUndo, &RewardsData::Undos},
                                   {SkuId::FreeWild, &RewardsData::Wilds}};
// A table apart from the first, so that credits from a factor can be placed between the two.
constexpr Count kAfterFactor[] = {{SkuId::FreeRound, &RewardsData::FreeRounds},
                                  {SkuId::FreeRoundsMode2, &RewardsData::FreeRoundsMode2, nullptr, true},
                                  {SkuId::FreeRoundsMode3, &RewardsData::FreeRoundsMode3, nullptr, true},
                                  {SkuId::PowerUpClearPlayables, &RewardsData::ClearPlayables},
                                  {SkuId::PowerUpWildDrop, &RewardsData::WildDrop},
                                  {SkuId::PowerUpRemoveCards, &RewardsData::RemoveCardsAtStart},
                                  {SkuId::PowerUpRemoveBombs, &RewardsData::SuicideRemover},
                                  {SkuId::PowerUpRemoveCodeBreakers, &RewardsData::CodeBreakRemover},
                                  {SkuId::PowerUpRemoveValueChangers, &RewardsData::ValueChangerRemover},
                                  {SkuId::DoubleCredits, &RewardsData::DoubleCredits},
                                  {SkuId::TurboHarvest, nullptr, &RewardsData::TurboHarvest}};

// Null for kinds that have no field in the flat record, such as deco items. The result points into
// the static tables and stays valid.
const Count* FindCount(SkuId sku) {
  for (auto counts : {std::span<const Count>(kBeforeFactor), std::span<const Count>(kAfterFactor)}) {
    for (auto& count : counts) {
      if (count.Sku == sku) return &count;
    }
  }
  return nullptr;
}
std::int64_t ValueOf(const RewardsData& data, const Count& count) {
  return count.Value ? data.*count.Value : data.*count.LongValue;
}
// Zero and negative counts are left out, so they take no place in the order either. Values are
// assigned, not added, which is enough because no kind stands in the tables twice.
void AddPositive(const RewardsData& data, std::span<const Count> counts, SkuAmounts& amounts) {
  for (auto& count : counts) {
    if (auto value = ValueOf(data, count); value > 0) amounts[count.Sku] = value;
  }
}

/// The value of a server's reward that tells how much of this kind it is.
std::int64_t AmountOf(SkuId sku, const SkuRewardData& data) {
  switch (sku) {
    case SkuId::TurboHarvest: return data.Duration;
    case SkuId::DoubleCredits: return data.Rounds;
    default: return data.Amount;
  }
}
// The counterpart of AmountOf: puts the value into the field that the kind uses. For decos the
// value is an id, not an amount.
RewardListData MakeListData(SkuId sku, std::int64_t value) {
  RewardListData data;
  data.SkuId = static_cast<std::int32_t>(sku);
  switch (sku) {
    // The field is wider than 32 bits, but the value is cut here. GetRewardsDataDictionary writes
    // the full duration over it afterwards.
    case SkuId::TurboHarvest: data.SkuData.Duration = Saturate(value); break;
    case SkuId::DoubleCredits: data.SkuData.Rounds = Saturate(value); break;
    case SkuId::DecoItem:
    case SkuId::DecoCoupon: data.SkuData.DecoId = Saturate(value); break;
    default: data.SkuData.Amount = Saturate(value);
  }
  return data;
}

RewardList MakeRewards(const SkuAmounts& amounts) {
  RewardList rewards;
  for (auto& [sku, amount] : amounts) {
    auto kind = ToRewardSkuId(sku);
    // Platform kinds without a counterpart in the game are dropped silently. Larger amounts stop
    // at the 32-bit limit, so 5,000,000,000 becomes 2,147,483,647.
    if (kind != RewardSkuId::Undefined) rewards.push_back(std::make_shared<RewardWithAmount>(kind, Saturate(amount)));
  }
  return rewards;
}

// Only a duration above the upper limit is logged, and it is still granted, cut to about 596
// hours.
std::int32_t HarvestMilliseconds(std::int64_t duration) {
  if (duration > INT32_MAX) {
    GetLogger("Finance")->Error("TurboHarvest duration: " + std::to_string(duration / kHour) +
                                " cannot exceed the value of: " + std::to_string(INT32_MAX / kHour));
  }
  return Saturate(duration);
}
/// None for kinds that are no reward by themselves.
Ref<IReward> MakeReward(SkuId sku, const SkuRewardData& data) {
  auto kind = ToRewardSkuId(sku);
  // Handled ahead of the general branch for amounts, so that a duration which is too long gets
  // logged and not just cut.
  if (kind == RewardSkuId::TurboHarvest) {
    return std::make_shared<RewardWithAmount>(kind, HarvestMilliseconds(data.Duration));
  }
  if (IsRewardWithAmount(kind)) return std::make_shared<RewardWithAmount>(kind, Saturate(AmountOf(sku, data)));
  if (IsRewardWithMultiplier(kind)) return std::make_shared<RewardWithMultiplier>(kind, data.Multiplier);
  if (kind == RewardSkuId::DecoCoupon) return std::make_shared<DecoCouponReward>(data.DecoId);
  if (kind == RewardSkuId::DecoItem) return std::make_shared<DecoItemReward>(data.DecoId);
  return nullptr;
}

/// The first value that is set, whatever the kind.
double GetAmount(const SkuRewardData& data) {
  // The order decides when several are set: an amount of 0 with a multiplier of 0.5 and 3 rounds
  // gives 0.5. With nothing set, or only a negative duration, the result is 0.
  if (data.Amount >= 1) return data.Amount;
  if (data.Multiplier > 0) return data.Multiplier;
  if (data.Rounds >= 1) return data.Rounds;
  return double(std::max<std::int64_t>(data.Duration, 0));
}
// Clamped before the cast, because casting a double outside the range of the integer is undefined.
// The fraction is dropped, so 2.9 gives 2.
std::int32_t Truncate(double amount) { return std::int32_t(std::clamp<double>(amount, INT32_MIN, INT32_MAX)); }
}  // namespace

// Rounds twice: first to a whole number, then by the description. With the default description,
// 0.37 of 5000 is 1850 and becomes 2000. The first step is where a product beyond 32 bits fails.
std::int32_t GetLevelCostCredits(double multiplier, std::int32_t lastLevelCost, const RoundingDescription& rounding) {
  return GetRoundingValue(RoundToInt32(multiplier * lastLevelCost), rounding);
}

// Looks only under the decimal text; an entry stored under the name of the kind isn't found.
const RewardData* GetRewardDto(const NamedRewardMap& rewardsDto, std::int32_t skuId) {
  return rewardsDto.Find(std::to_string(skuId));
}

RewardsData GetRewardsData(const RewardMap& rewards, std::int32_t lastLevelCost, const RoundingDescription& rounding) {
  RewardsData data;
  for (auto& [number, reward] : rewards) {
    auto sku = SkuId(number);
    if (sku == SkuId::CreditsFactor) {
      // The factor is turned into credits at once and data.CreditsFactor stays untouched.
      // Otherwise GetRewardsDictionary would add the same credits a second time.
      data.Credits += GetLevelCostCredits(reward.SkuData.Multiplier, lastLevelCost, rounding);
    } else if (auto* count = FindCount(sku)) {
      // Adding to what is there makes the result independent of the order in the map: 1200 plain
      // credits and 2000 from a factor give 3200 whichever comes first. Kinds without a field
      // never get here and are left out.
      auto value = AmountOf(sku, reward.SkuData) + (count->IsAdded ? ValueOf(data, *count) : 0);
      if (count->Value) {
        data.*count->Value = Saturate(value);
      } else {
        // Credits and the harvest duration keep their 64 bits here; they are cut only when a
        // reward object is made.
        data.*count->LongValue = value;
      }
    }
  }
  return data;
}

SkuAmounts GetRewardsDictionary(const RewardsData& rewards, std::int32_t lastLevelCost,
                                const RoundingDescription& rounding) {
  SkuAmounts amounts;
  AddPositive(rewards, kBeforeFactor, amounts);
  if (rewards.CreditsFactor > 0) {
    // Plain credits, if there are any, keep their first place and just grow. Without them the
    // entry is created here, so the credits come after the free wilds and before the free rounds.
    amounts[SkuId::Credits] += GetLevelCostCredits(rewards.CreditsFactor, lastLevelCost, rounding);
  }
  AddPositive(rewards, kAfterFactor, amounts);
  return amounts;
}

// Takes the way through the flat record, so kinds without a field there, such as deco items, don't
// appear in the result.
SkuAmounts GetRewardsDictionary(const std::vector<RewardListData>& rewards, std::int32_t lastLevelCost) {
  RewardMap map;
  for (auto& reward : rewards) {
    // Checked before the assignment below, which would replace the earlier entry and lose its
    // amount.
    if (map.Contains(reward.SkuId)) {
      throw ArgumentError("SKU " + std::to_string(reward.SkuId) + " stands there twice.", "rewards");
    }
    map[reward.SkuId].SkuData = reward.SkuData;
  }
  // The factor is already part of the credits after the inner call, so the cost passed to the
  // outer one adds nothing more.
  return GetRewardsDictionary(GetRewardsData(map, lastLevelCost, {}), lastLevelCost);
}

RewardList GetRewards(const RewardsData& rewards, std::int32_t lastLevelCost, const RoundingDescription& rounding) {
  return MakeRewards(GetRewardsDictionary(rewards, lastLevelCost, rounding));
}

RewardList GetRewards(const std::vector<RewardListData>& list, std::int32_t lastLevelCost) {
  RewardList rewards;
  // 64 bits wide, since several entries may together exceed what one reward holds. The sum is cut
  // once, at the end.
  std::int64_t credits = 0;
  for (auto& reward : list) {
    auto sku = SkuId(reward.SkuId);
    if (!IsDefined(sku)) {
      GetLogger("Finance")->Warning("Unsupported skuId " + std::to_string(reward.SkuId));
      continue;
    }
    auto& data = reward.SkuData;
    // Taken without regard to the kind, so an entry counts even if its value stands in another
    // field than usual.
    double amount = GetAmount(data);
    switch (sku) {
      case SkuId::Credits:
      // The dice jackpot is paid in credits, so it joins the sum and doesn't become a reward of
      // its own.
      case SkuId::DiceQuestJP: credits += Truncate(amount); break;
      case SkuId::CreditsFactor: credits += GetLevelCostCredits(amount, lastLevelCost, {}); break;
      case SkuId::SuperLuckyWheel: rewards.push_back(std::make_shared<SuperLuckyWheelReward>()); break;
      case SkuId::DecoItem: rewards.push_back(std::make_shared<DecoItemReward>(data.DecoId)); break;
      case SkuId::DecoCoupon: rewards.push_back(std::make_shared<DecoCouponReward>(data.DecoId)); break;
      case SkuId::FarmHarvestMultiplier:
        rewards.push_back(std::make_shared<RewardWithMultiplier>(RewardSkuId::FarmHarvestMultiplier, amount));
        break;
      default: rewards.push_back(std::make_shared<RewardWithAmount>(ToRewardSkuId(sku), Truncate(amount)));
    }
  }
  // Added after the loop, so credits come last wherever they stood in the list. A sum of zero or
  // less gives no entry.
  if (credits > 0) rewards.push_back(std::make_shared<RewardWithAmount>(RewardSkuId::Credits, Saturate(credits)));
  return rewards;
}

RewardList GetRewardsWithAmountList(const RewardMap& map) {
  RewardList rewards;
  for (auto& [number, data] : map) {
    // MakeReward returns null for a multiple of the level's cost, as there is no cost here to
    // apply it to. A lucky wheel is passed over as well, unlike in GetRewards for lists.
    if (auto reward = MakeReward(SkuId(number), data.SkuData)) rewards.push_back(reward);
  }
  return rewards;
}
RewardList GetRewardsWithAmountList(const NamedRewardMap& map) {
  RewardList rewards;
  for (auto& [name, data] : map) {
    auto sku = FromText<SkuId>(name);
    // One bad key fails the whole call, so callers never get a list with a part missing unnoticed.
    if (!sku) throw ArgumentError("\"" + name + "\" is no SKU.", "rewards");
    if (auto reward = MakeReward(*sku, data.SkuData)) rewards.push_back(reward);
  }
  return rewards;
}

std::vector<RewardListData> GetRewardListData(const SkuAmounts& amounts) {
  std::vector<RewardListData> list;
  for (auto& [sku, amount] : amounts) list.push_back(MakeListData(sku, amount));
  return list;
}
// Reads the one number that stands for the reward: an amount, a deco id or the state of a wheel.
// MakeListData then picks the field by kind, which for the wheel is the amount.
std::vector<RewardListData> GetRewardListData(const RewardList& rewards) {
  std::vector<RewardListData> list;
  for (auto& reward : rewards) {
    std::int32_t value = 0;
    if (auto* amount = dynamic_cast<ITransactionWithAmount*>(reward.get())) {
      value = amount->Amount;
    } else if (auto* deco = dynamic_cast<TransactionWithDeco*>(reward.get())) {
      value = deco->DecoId;
    } else if (auto* wheel = dynamic_cast<SuperLuckyWheelReward*>(reward.get())) {
      value = wheel->StateId;
    } else {
      // Failing keeps a reward from leaving the list unnoticed or going out with a value of 0.
      throw InvalidCast("A reward of kind " + ToText(reward->Kind) + " has no amount.");
    }
    list.push_back(MakeListData(ToSkuId(reward->Kind), value));
  }
  return list;
}
std::vector<RewardListData> GetRewardListData(const RewardMap& rewards) {
  std::vector<RewardListData> list;
  // The data is copied whole, so all its fields survive, whereas the overloads that use
  // MakeListData fill in a single one.
  for (auto& [number, reward] : rewards) list.push_back({{}, number, reward.SkuData});
  return list;
}
std::vector<RewardListData> GetRewardListData(const NamedRewardMap& rewards) {
  std::vector<RewardListData> list;
  for (auto& [name, reward] : rewards) {
    if (auto sku = FromText<SkuId>(name)) list.push_back({{}, static_cast<std::int32_t>(*sku), reward.SkuData});
  }
  return list;
}
std::vector<RewardListData> GetRewardListDataList(const RewardsDto& rewards, std::int32_t lastLevelCost,
                                                  const RoundingDescription& rounding) {
  // Both steps get the same rounding, but only the first meets a factor. Kinds without a field in
  // the flat record are lost on this way.
  return GetRewardListData(
      GetRewardsDictionary(GetRewardsData(rewards.Rewards, lastLevelCost, rounding), lastLevelCost, rounding));
}

RewardMap GetRewardsDataDictionary(const RewardsData& rewards) {
  // Credits come last here, not first as in the tables. Each kind listed must stand in one of the
  // two tables, because the result of FindCount is dereferenced without a check.
  static constexpr SkuId kOrder[] = {SkuId::FreeUndo,
                                     SkuId::FreePlus5,
                                     SkuId::FreeWild,
                                     SkuId::FreeRound,
                                     SkuId::PowerUpClearPlayables,
                                     SkuId::PowerUpWildDrop,
                                     SkuId::PowerUpRemoveCards,
                                     SkuId::PowerUpRemoveBombs,
                                     SkuId::PowerUpRemoveCodeBreakers,
                                     SkuId::PowerUpRemoveValueChangers,
                                     SkuId::DoubleCredits,
                                     SkuId::TurboHarvest,
                                     SkuId::Credits};
  RewardMap map;
  for (auto sku : kOrder) {
    if (auto value = ValueOf(rewards, *FindCount(sku)); value > 0) {
      auto data = MakeListData(sku, value);
      // Puts back the full duration that MakeListData has cut, so 3,000,000,000 ms stay as they
      // are.
      if (sku == SkuId::TurboHarvest) data.SkuData.Duration = value;
      map[data.SkuId].SkuData = data.SkuData;
    }
  }
  return map;
}

SkuAmounts GetRewardsDictionary(const ShopProduct& product) {
  SkuAmounts amounts;
  // The first entry is written out as a pair, because the element type of the whole list is
  // deduced from it; the bare braces after it are converted to that type.
  for (auto [sku, value] : {std::pair(SkuId::Credits, product.Coins),
                            {SkuId::Gems, product.Gems},
                            {SkuId::DecoCurrency, product.DecoCurrency},
                            {SkuId::VipPoints, product.VipPoints},
                            {SkuId::FreePlus5, product.FreePlus5},
                            {SkuId::FreeUndo, product.FreeUndo},
                            {SkuId::FreeWild, product.FreeWild},
                            {SkuId::FreeRound, product.FreeRound},
                            {SkuId::FreeRoundsMode2, product.FreeRoundsMode2},
                            {SkuId::FreeRoundsMode3, product.FreeRoundsMode3},
                            {SkuId::PowerUpWildDrop, product.PowerUpWildDrop},
                            {SkuId::PowerUpRemoveCodeBreakers, product.PowerUpRemoveCodeBreakers},
                            {SkuId::PowerUpRemoveBombs, product.PowerUpRemoveBombs},
                            {SkuId::PowerUpRemoveValueChangers, product.PowerUpRemoveValueChangers},
                            {SkuId::PowerUpRemoveCards, product.PowerUpRemoveCards},
                            {SkuId::PowerUpClearPlayables, product.PowerUpClearPlayables},
                            {SkuId::TurboHarvest, product.TurboHarvest},
                            {SkuId::GoldenTicket, product.GoldenTicket}}) {
    if (value > 0) amounts[sku] = value;
  }
  return amounts;
}
RewardList GetRewardsList(const ShopProduct& product) {
  auto rewards = MakeRewards(GetRewardsDictionary(product));
  // The item is known by its id and not by an amount, so it has no place among the amounts and is
  // added here. An id of 0 or less means there is none.
  if (product.DecoItemId > 0) rewards.push_back(std::make_shared<DecoItemReward>(Saturate(product.DecoItemId)));
  // The wheel follows from the group of the product; no count on the product tells of it.
  if (product.GroupType == ShopProductsGroupType::LUCKY_WHEEL) {
    rewards.push_back(std::make_shared<SuperLuckyWheelReward>());
  }
  return rewards;
}

void ConvertPowerUpsToCredits(RewardsData& rewards, std::int32_t lastLevelCost) {
  double total = 0;
  // Adds the worth of one kind of power-up, given in level costs apiece, and empties its count.
  auto take = [&](std::int32_t& count, double levels) {
    if (count >= 1) total += count * levels * lastLevelCost;
    // A positive count becomes 0, so a second call finds nothing left to convert. A negative count
    // stays as it was.
    count = std::min(count, 0);
  };
  take(rewards.RemoveCardsAtStart, 1.66);
  // Only the first product is made whole by itself; the others are added with their fractions.
  // Moving this line could change the sum by a credit and so the multiple of 500 it ends on.
  total = std::nearbyint(total);
  take(rewards.ClearPlayables, 2.0);
  take(rewards.WildDrop, 2.66);
  take(rewards.SuicideRemover, 1.66);
  take(rewards.ValueChangerRemover, 1.66);
  take(rewards.CodeBreakRemover, 2.0);
  // The sum is rounded as a whole, not for each power-up, so the step of 500 applies just once.
  rewards.Credits += RoundTo(RoundToInt32(total), 500);
}

}  // namespace Common
