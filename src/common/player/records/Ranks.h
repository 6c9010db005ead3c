/*
 * Numbers the ranks from lowest to highest and holds the ascending point limits for them as
 * JSON-described lists.
 */
#pragma once
#include "common/data/JsonData.h"

namespace Common {

// The first 24 values come in groups of four, so a value is group times 4 plus metal: GoldKing is
// 3 * 4 + 2 = 14. From Supreme, 24, the pattern ends, and LivingLegend is 28.
enum class Rank {
  BronzeApprentice,
  SilverApprentice,
  GoldApprentice,
  DiamondApprentice,
  BronzeMaster,
  SilverMaster,
  GoldMaster,
  DiamondMaster,
  BronzeChampion,
  SilverChampion,
  GoldChampion,
  DiamondChampion,
  BronzeKing,
  SilverKing,
  GoldKing,
  DiamondKing,
  BronzeEmperor,
  SilverEmperor,
  GoldEmperor,
  DiamondEmperor,
  BronzeWizard,
  SilverWizard,
  GoldWizard,
  DiamondWizard,
  Supreme,
  GoldSupreme,
  DiamondSupreme,
  PlatinumSupreme,
  LivingLegend,
};
// None takes 0, so the ranks proper start at 1.
enum class VipRank { None, Timber, Bronze, Silver, Gold, Diamond };

/// Each rank is held from more than so many points on. The numbers ascend.
struct RanksInfoData {
  std::vector<std::int32_t> RankPoints;
  static void Describe(Fields<RanksInfoData>& f) { f("RankPoints", &RanksInfoData::RankPoints); }
};
struct VipRanksInfoData {
  std::vector<std::int32_t> VipRankPoints;
  static void Describe(Fields<VipRanksInfoData>& f) { f("VipRankPoints", &VipRanksInfoData::VipRankPoints); }
};

}  // namespace Common
