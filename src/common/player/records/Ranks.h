#pragma once
#include "common/data/JsonData.h"

namespace Common {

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
enum class VipRank { None, Timber, Bronze, Silver, Gold, Diamond };

/// From more than how many points on each rank is held, ascending.
struct RanksInfoData {
  std::vector<std::int32_t> RankPoints;
  static void Describe(Fields<RanksInfoData>& f) { f("RankPoints", &RanksInfoData::RankPoints); }
};
struct VipRanksInfoData {
  std::vector<std::int32_t> VipRankPoints;
  static void Describe(Fields<VipRanksInfoData>& f) { f("VipRankPoints", &VipRanksInfoData::VipRankPoints); }
};

}  // namespace Common
