/*
 * Defines the records of the piggy feature, with PiggyPlayerData as the root. It holds a config
 * and a promo through Ref, next to the player's own credits, flags and purchases. The config
 * carries its multiplier steps by value and its scopes through Ref. No record computes or checks
 * anything, so time windows and caps are up to the code that uses them.
 */
#pragma once
#include "common/rewards/RewardRecords.h"

namespace Common {

struct PiggyMultiplierData : JsonData {
  double Multiplier = 0;
  std::int64_t Threshold = 0;
  static void Describe(Fields<PiggyMultiplierData>& f);
};
struct PiggyScopeData : JsonData {
  bool Map = false, Glade = false, Vip = false, Mastersleague = false;
  static void Describe(Fields<PiggyScopeData>& f);
};
struct PiggyConfigData : JsonData {
  bool Active = false;
  std::string Name;
  double StartTimestamp = 0, EndTimestamp = 0;
  std::int64_t Seed = 0, Cap = 0;
  std::vector<PiggyMultiplierData> Multipliers;
  Ref<PiggyScopeData> Scopes;
  std::string ComparePackage;
  std::int64_t Version = 0, SegmentId = 0;
  static void Describe(Fields<PiggyConfigData>& f);
};
struct PiggyPromoConfigData : JsonData {
  bool Active = false;
  double StartTimestamp = 0, EndTimestamp = 0;
  Ref<RewardsData> AdditionalRewards;
  // Starts at 0, not at the neutral 1, so make sure that it was filled in before multiplying by
  // it.
  double PiggyMultiplier = 0;
  std::string BannerUrl;
  std::int64_t Version = 0, SegmentId = 0;
  static void Describe(Fields<PiggyPromoConfigData>& f);
};
struct PiggyPurchaseData : JsonData {
  double Multiplier = 0;
  Ref<RewardsData> Rewards;
  bool IsCapReached = false;
  std::string TransactionTicket, PurchaseId, AppearanceId;
  std::int64_t Savings = 0, MultipliedSavings = 0, Cap = 0, Seed = 0, PromoSegmentId = 0, ConfigSegmentId = 0;
  static void Describe(Fields<PiggyPurchaseData>& f);
};
struct PiggyPlayerData : JsonData {
  bool Active = false, Purchased = false;
  std::int64_t Credits = 0;
  std::string AppearanceId;
  Ref<PiggyConfigData> CachedConfig;
  Ref<PiggyPromoConfigData> CachedPromoConfig;
  std::string CachedPrice;
  bool IsShowProgressSavedPopup = false, PlayerLastSeeFatPiggy = false, IsFirstTimeImpression = false,
       PlayerHadActivePiggy = false;
  // Held by value: adding a purchase may move the others, so don't keep pointers or references to
  // elements across an insertion.
  std::vector<PiggyPurchaseData> Purchases;
  std::int64_t CachedCredits = 0;
  double LastFreemiumPickedTime = 0;
  static void Describe(Fields<PiggyPlayerData>& f);
};

}  // namespace Common
