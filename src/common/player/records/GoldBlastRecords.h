/*
 * Holds the mole game in two parts: a configuration that lists when and where moles appear and
 * what can be won, and a small state with the elapsed time and the moles already beaten.
 * GoldBlastData joins both with a flag for a running game.
 */
#pragma once
#include "common/data/JsonData.h"

namespace Common {

// Shared by moles and stones, so a mole's Type can be compared directly with a stone's.
enum class MoleStoneType { BRONZE, SILVER, GOLD };

struct GoldBlastMoleData : JsonData {
  std::int32_t Hole = 0, Time = 0, Duration = 0;
  MoleStoneType Type{};
  // Adds as integers and converts afterwards: Time 1500 and Duration 800 give 2300.0f. The sum
  // must fit 32 bits, and float holds whole numbers exactly only up to 16,777,216.
  float EndTime() const { return float(Time + Duration); }
  static void Describe(Fields<GoldBlastMoleData>& f);
};
struct GoldBlastStoneData : JsonData {
  MoleStoneType Type{};
  std::int32_t Strength = 0, Energy = 0;
  static void Describe(Fields<GoldBlastStoneData>& f);
};
struct GoldBlastMilestoneData : JsonData {
  std::int32_t Energy = 0;
  std::int64_t Prize = 0;
  static void Describe(Fields<GoldBlastMilestoneData>& f);
};
struct GoldBlastRewardData : JsonData {
  std::int32_t SkuId = 0;
  static void Describe(Fields<GoldBlastRewardData>& f);
};
struct GoldBlastGameConfig : JsonData {
  std::string Id;
  std::int32_t Holes = 0, Duration = 0;
  std::int64_t SeedPrize = 0;
  std::vector<GoldBlastMilestoneData> Milestones;
  std::vector<GoldBlastStoneData> Stones;
  std::vector<GoldBlastMoleData> Moles;
  std::vector<GoldBlastRewardData> Rewards;
  static void Describe(Fields<GoldBlastGameConfig>& f);
};
struct GoldBlastCurrentGameData : JsonData {
  std::int32_t CurrentGameTimeInMilliseconds = 0;
  std::vector<std::int32_t> BeatenMolesId;
  static void Describe(Fields<GoldBlastCurrentGameData>& f);
};
struct GoldBlastData : JsonData {
  bool IsGameActive = false;
  Ref<GoldBlastCurrentGameData> CurrentGameData;
  Ref<GoldBlastGameConfig> GoldBlastGameConfig;
  static void Describe(Fields<GoldBlastData>& f);
};

}  // namespace Common
