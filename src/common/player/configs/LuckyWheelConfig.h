#pragma once
#include "common/player/configs/SegmentedConfig.h"
#include "common/rewards/RewardRecords.h"

namespace Common {

struct LuckyWheelWedgeData : JsonData {
  std::int32_t WedgeIndex = 0;
  std::int32_t Weight = 0;
  std::string WedgeMode = "BASE";  ///< how it is painted; the other is "BLACK"
  RewardMap Rewards;
  static void Describe(Fields<LuckyWheelWedgeData>& f);
};
struct LuckyWheelConfigDataBase : SegmentedConfig {
  std::vector<LuckyWheelWedgeData> Wedges;
  static void Describe(Fields<LuckyWheelConfigDataBase>& f);
};
struct LuckyWheelConfigData : LuckyWheelConfigDataBase {
  static constexpr auto ConfigId = "lucky_wheel_v2";
  static void Describe(Fields<LuckyWheelConfigData>& f);
};
struct SuperLuckyWheelConfigData : LuckyWheelConfigDataBase {
  static constexpr auto ConfigId = "super_lucky_wheel_v2";
  std::string PromoImageUrl;
  static void Describe(Fields<SuperLuckyWheelConfigData>& f);
};

}  // namespace Common
