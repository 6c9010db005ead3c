#pragma once

namespace Common {

/// The kinds of badges.
enum class BadgeType {
  MyFarm,
  MyFarmV2,
  MissionsV4,
  Winstreak,
  Tournament,
  DiceQuest,
  Narrative,
  MemoryGame,
  DecoStore,
  Benefits,
  PromoCode,
  PersonalOffers,
  InApps,
  HallOfFarms,
  Payback,
  GoldenGlade,
  Album,
  TaskManager,
  MissionsInMasterLeagues,
};

}  // namespace Common
