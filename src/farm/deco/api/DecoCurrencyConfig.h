#pragma once
#include "common/configurations/SegmentedOptionProvider.h"
#include "common/data/GameModes.h"
#include "common/rewards/RewardRecords.h"

// How much of the deco store's currency a won level gives, as the server writes it.

namespace Features::Deco {

/// One amount that a level may give.
struct DecoCurrencyWeightedRewardsConfig {
  std::int32_t Weight = 0;
  std::map<std::string, Common::RewardData> RewardsData;  ///< by the number of their SKU
  /// Gives 0 where the rewards hold no deco currency.
  int Amount() const;
  static void Describe(Fields<DecoCurrencyWeightedRewardsConfig>& f);
};
struct DecoCurrencySpinnerConfig {
  std::int32_t ModeNumber = 0;  ///< counted from 1
  std::vector<DecoCurrencyWeightedRewardsConfig> WeightedRewards;
  /// All amounts, in their order.
  std::vector<int> GetRewards() const;
  static void Describe(Fields<DecoCurrencySpinnerConfig>& f);
};
struct DecoCurrencyAccumulationConfig : Common::SegmentedConfig {
  static constexpr auto ConfigId = "deco_currency_spinner";
  std::vector<DecoCurrencySpinnerConfig> SpinnerConfigs;
  bool IsValid() const { return !SpinnerConfigs.empty(); }
  /// The entry of the highest mode up to this one; none where the configuration begins later.
  const DecoCurrencySpinnerConfig* GetSpinnerConfig(Common::GamePriceMode mode) const;
  static void Describe(Fields<DecoCurrencyAccumulationConfig>& f);
};

}  // namespace Features::Deco
