/*
 * Checks wheel configurations and keeps a good one of each kind in use. The constructor adopts the
 * current values and then follows their changes, and a configuration that Validate rejects leaves
 * the former wheel in place.
 */
#include "store/wheel/LuckyWheelConfigs.h"

#include <limits>

#include "common/rewards/Sku.h"

namespace Features::LuckyWheel {

bool Validate(const Common::LuckyWheelConfigDataBase& config) {
  if (config.Wedges.size() != LuckyWheelConsts::EdgesCount) return false;
  // Wider than the limit it is compared with, so eight 32-bit weights cannot overflow the sum.
  std::int64_t weights = 0;
  for (int index = 0; auto& wedge : config.Wedges) {
    if (wedge.WedgeIndex != index++ || wedge.Weight < 0 || wedge.Rewards.empty()) return false;
    weights += wedge.Weight;
  }
  return weights > 0 && weights <= std::numeric_limits<std::int32_t>::max();
}

Common::LuckyWheelConfigData GetDefaultWheel() {
  using Common::SkuId;
  Common::LuckyWheelConfigData config;
  // The first wedge weighs 20 and the other seven 140 each, 1000 in all: a chance of 2 percent
  // against 14 percent for each other wedge.
  auto add = [&](SkuId sku, int weight = 140) -> auto& {
    auto& wedge = config.Wedges.emplace_back();
    wedge.WedgeIndex = int(config.Wedges.size()) - 1;
    wedge.Weight = weight;
    return wedge.Rewards[int(sku)].SkuData;
  };
  add(SkuId::CreditsFactor, 20).Multiplier = 25;
  add(SkuId::DoubleCredits).Rounds = 2;
  add(SkuId::CreditsFactor).Multiplier = 5;
  add(SkuId::FreeRound).Amount = 2;
  add(SkuId::TurboHarvest).Duration = 86'400'000;
  add(SkuId::DoubleCredits).Rounds = 3;
  add(SkuId::CreditsFactor).Multiplier = 2;
  add(SkuId::FreeRound).Amount = 4;
  return config;
}

template <class T>
static Subscription FollowWhileValid(Common::IOptionsMonitor<T>& monitor, T& inUse) {
  // Holds a reference to the member, so the wheels are declared before the subscriptions: they
  // exist when the constructor fills them, and they outlive the subscriptions.
  auto adopt = [&inUse](const T& config) {
    if (Validate(config)) inUse = config;
  };
  adopt(*monitor.CurrentValue());
  return monitor.OnChange(adopt);
}

LuckyWheelConfigs::LuckyWheelConfigs(Ref<Common::IOptionsMonitor<Common::LuckyWheelConfigData>> free,
                                     Ref<Common::IOptionsMonitor<Common::SuperLuckyWheelConfigData>> super)
    : _freeChanges(FollowWhileValid(*free, _free)), _superChanges(FollowWhileValid(*super, _super)) {}

const Common::SuperLuckyWheelConfigData& LuckyWheelConfigs::SuperOf(const Common::LuckyWheelData& wheels) const {
  // The restore data is touched only after this check. Before the spin the current configuration
  // applies.
  if (!wheels.Has(Common::SuperLuckyWheelRestoreState::SPINNED)) return _super;
  auto& spunWith = wheels.SuperLuckyWheelRestoreData->SuperLuckyWheelLastValidConfigV2;
  return spunWith && Validate(*spunWith) ? *spunWith : _super;
}

}  // namespace Features::LuckyWheel
