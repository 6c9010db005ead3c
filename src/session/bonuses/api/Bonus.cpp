#include "session/bonuses/api/Bonus.h"

#include <algorithm>

#include "base/Errors.h"

namespace Common {

void BonusBase::Describe(Fields<BonusBase>& f) {
  f("id", &BonusBase::Id);
  f("bonusTypeId", &BonusBase::BonusTypeId);
  f("activeFromTs", &BonusBase::ActiveFromTs);
  f("activeToTs", &BonusBase::ActiveToTs);
  f("createdTs", &BonusBase::CreatedTs);
  f("additionalData", &BonusBase::AdditionalData);
}

void Bonus::Describe(Fields<Bonus>& f) {
  f.Base<BonusBase>();
  f("skuUnits", &Bonus::SkuUnits);
}

const SkuUnit* GetSkuUnit(const Bonus& bonus, SkuId skuId) {
  auto found = std::ranges::find(bonus.SkuUnits, std::int32_t(skuId), &SkuUnit::SkuId);
  return found == bonus.SkuUnits.end() ? nullptr : &*found;
}

double GetSkuAmount(const Bonus& bonus, SkuId skuId) {
  auto* unit = GetSkuUnit(bonus, skuId);
  if (!unit) return 0;
  auto amount = unit->SkuData.find(BonusDataNames::AmountKey);
  if (amount == unit->SkuData.end()) {
    throw Error("The unit " + ToText(skuId) + " of bonus " + std::to_string(bonus.Id) + " has no amount");
  }
  return ParseJson<double>(amount->second.Text);
}

RewardsDto GetRewardsDto(const Bonus& bonus) {
  if (bonus.SkuUnits.empty()) return {};
  auto first = SkuId(bonus.SkuUnits.front().SkuId);
  if (first == SkuId::LuckyWheelSpin || first == SkuId::Pinata) return {};
  return RewardsDto(bonus.SkuUnits);
}

RewardList GetRewardsList(const Bonus& bonus) {
  RewardList rewards;
  for (auto& unit : bonus.SkuUnits) {
    auto sku = SkuId(unit.SkuId);
    auto kind = ToRewardSkuId(sku);
    if (IsRewardWithAmount(kind)) {
      rewards.push_back(std::make_shared<RewardWithAmount>(kind, RoundToInt32(GetSkuAmount(bonus, sku))));
    } else if (kind == RewardSkuId::SuperLuckyWheel) {
      rewards.push_back(std::make_shared<SuperLuckyWheelReward>());
    }
  }
  return rewards;
}

}  // namespace Common
