/*
 * Reads how much deco currency a level may give and picks the entry for a mode. Describe ties the
 * server's field names to the members, GetSpinnerConfig chooses an entry, and its GetRewards lists
 * the amounts.
 */
#include "farm/deco/api/DecoCurrencyConfig.h"

#include "common/rewards/Sku.h"

namespace Features::Deco {

void DecoCurrencyWeightedRewardsConfig::Describe(Fields<DecoCurrencyWeightedRewardsConfig>& f) {
  f("weight", &DecoCurrencyWeightedRewardsConfig::Weight);
  f("rewards", &DecoCurrencyWeightedRewardsConfig::RewardsData);
}
void DecoCurrencySpinnerConfig::Describe(Fields<DecoCurrencySpinnerConfig>& f) {
  f("mode", &DecoCurrencySpinnerConfig::ModeNumber);
  f("weightedRewards", &DecoCurrencySpinnerConfig::WeightedRewards);
}
void DecoCurrencyAccumulationConfig::Describe(Fields<DecoCurrencyAccumulationConfig>& f) {
  f("spinners", &DecoCurrencyAccumulationConfig::SpinnerConfigs);
}

int DecoCurrencyWeightedRewardsConfig::Amount() const {
  // The rewards are keyed by the SKU's number written as text, hence the conversion.
  auto found = RewardsData.find(std::to_string(int(Common::SkuId::DecoCurrency)));
  return found == RewardsData.end() ? 0 : found->second.SkuData.Amount;
}

std::vector<int> DecoCurrencySpinnerConfig::GetRewards() const {
  std::vector<int> amounts;
  for (auto& reward : WeightedRewards) amounts.push_back(reward.Amount());
  return amounts;
}

const DecoCurrencySpinnerConfig* DecoCurrencyAccumulationConfig::GetSpinnerConfig(Common::GamePriceMode mode) const {
  const DecoCurrencySpinnerConfig* best = nullptr;
  for (auto& config : SpinnerConfigs) {
    // ModeNumber counts from 1 and the enum from 0. Entries needn't be sorted, and of two with the
    // same number the later wins.
    if (config.ModeNumber - 1 <= int(mode) && (!best || config.ModeNumber >= best->ModeNumber)) best = &config;
  }
  return best;
}

}  // namespace Features::Deco
