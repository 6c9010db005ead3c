#pragma once
#include <vector>

#include "base/Fields.h"
#include "common/configurations/SegmentedOptionProvider.h"
#include "common/data/JsonData.h"
#include "common/player/configs/SegmentedConfig.h"

namespace Features::DailyGoodies {

struct DailyGoodiesDailyBonusData : Common::JsonData {
  std::int32_t SkuId = 0, Weight = 0;
  static void Describe(Fields<DailyGoodiesDailyBonusData>& f);
};

struct DailyGoodiesDailyData : Common::JsonData {
  std::int32_t Day = 0;
  double Value = 0;           ///< of each gift, in level costs
  std::int32_t Quantity = 0;  ///< so many different gifts are drawn
  std::vector<DailyGoodiesDailyBonusData> Bonuses;
  static void Describe(Fields<DailyGoodiesDailyData>& f);
};

struct DailyGoodiesConfigData : Common::SegmentedConfig {
  static constexpr auto ConfigId = "zezoz_ize_v2";
  static constexpr int DaysTotal = 28;
  std::int32_t Tolerance = 0;  ///< so many skipped days only lose the present week
  std::vector<DailyGoodiesDailyData> DailyDataDescription;

  /// None when the configuration lacks the day, which is counted from 1.
  const DailyGoodiesDailyData* FindDay(int day) const;
  static void Describe(Fields<DailyGoodiesConfigData>& f);
};

struct DailyGoodiesLevelCostData : Common::JsonData {
  std::int32_t SkuId = 0;
  double LevelCost = 0;  ///< the value of one piece
  static void Describe(Fields<DailyGoodiesLevelCostData>& f);
};

struct DailyGoodiesLevelCostConfigData : Common::SegmentedConfig {
  static constexpr auto ConfigId = "zezoz_ize_rewards_v2";
  std::vector<DailyGoodiesLevelCostData> Entries;
  static void Describe(Fields<DailyGoodiesLevelCostConfigData>&) {}
};

struct DailyGoodiesMultiplierData : Common::JsonData {
  double Multiplier = 0;
  std::int32_t Weight = 0;
  static void Describe(Fields<DailyGoodiesMultiplierData>& f);
};

struct DailyGoodiesMultiplierConfigData : Common::SegmentedConfig {
  static constexpr auto ConfigId = "zezoz_ize_multipliers_v2";
  std::vector<DailyGoodiesMultiplierData> Entries;
  static void Describe(Fields<DailyGoodiesMultiplierConfigData>&) {}
};

/// Reads a configuration whose JSON is nothing but the list of its Entries.
template <class T>
struct BareArrayProvider : Common::SegmentedOptionProvider<T> {
  using Common::SegmentedOptionProvider<T>::SegmentedOptionProvider;
  T Read(const JsonText& value) override {
    T config;
    if (value.Text != "null") config.Entries = ParseJson<decltype(config.Entries)>(value.Text);
    return config;
  }
};

bool Validate(const DailyGoodiesConfigData& config);
bool Validate(const DailyGoodiesLevelCostConfigData& config);
bool Validate(const DailyGoodiesMultiplierConfigData& config);

}  // namespace Features::DailyGoodies
