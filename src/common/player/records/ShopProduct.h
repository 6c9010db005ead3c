/*
 * Describes what the shop sells: products with their amounts, prices and origin, and payback
 * offers that return a share of wins or losses. Payback records extend one another by inheritance,
 * and a product points to its offer through a Ref. All members have initial values, so a freshly
 * made record is fully defined before any JSON is read into it. The enum numbers matter beyond
 * this code, since they can end up in stored text.
 */
#pragma once
#include "common/data/GameModes.h"
#include "common/data/JsonData.h"

namespace Common {

// After PROMO_SHOP the numbers continue from 64, so LUCKY_WHEEL is 65 and GOLDEN_TICKET is 70. No
// name has the value 0.
enum class ShopProductsGroupType {
  UNDEFINED = -1,
  ONLINE_OFFER = 24,
  REGULAR_SHOP = 62,
  PROMO_SHOP = 64,
  LUCKY_WHEEL,
  PIGGY,
  DYNAMIC_SHOP,
  MONETIZATION_AREA,
  DICE_QUEST,
  GOLDEN_TICKET,
};
// UNUSED is 0 and the bundles end at 12; 13 to 15 have no name, and the count resumes at 16, which
// makes PIGGY 19. Stored purchases carry these numbers, so existing values must not move.
enum class ShopProductIndex {
  UNDEFINED = -1,
  UNUSED,
  COINS_1_COINS_PACK_XS,
  COINS_2_COINS_PACK_S,
  COINS_3_COINS_PACK_M,
  COINS_4_COINS_PACK_L,
  COINS_5_COINS_PACK_XL,
  COINS_6_COINS_PACK_XXL,
  BUNDLE_1_STARTER_PACK,
  BUNDLE_2_FUN_PACK,
  BUNDLE_3_BIG_PACK,
  BUNDLE_4_WINNER_PACK,
  BUNDLE_5_SUPER_PACK,
  BUNDLE_6_GRAND_PACK,
  OFFER_MASTERS_LEAGUE = 16,
  LUCKY_WHEEL,
  ONLINE_OFFER,
  PIGGY,
  DYNAMIC_STORE_PACK,
  DICE_QUEST,
};
enum class ShopProductOrigin { UNDEFINED = -1, CLIENT, ZEB_PAYMENTS };

struct PriceRange : JsonData {
  double MinPrice = 0, MaxPrice = 0;
  static void Describe(Fields<PriceRange>& f);
};
struct PaybackPercentConfig : JsonData {
  std::string Scope;
  float Win = 0, Lose = 0;
  static void Describe(Fields<PaybackPercentConfig>& f);
};
struct PaybackAnalytics : JsonData {
  std::int64_t SegmentId = 0;
  std::string PromotionId, PromotionName;
  static void Describe(Fields<PaybackAnalytics>& f);
};
struct PaybackDenominationConfig : PriceRange {
  std::int64_t Duration = 0;
  std::vector<PaybackPercentConfig> Paybacks;
  Ref<PaybackAnalytics> Analytics;
  // Empty braces give 0, which is UNUSED and not UNDEFINED, whose value is -1. A test for a
  // missing index has to take both into account.
  ShopProductIndex ProductIndex{};
  static void Describe(Fields<PaybackDenominationConfig>& f);
};
struct PurchasedPaybackConfig : PaybackDenominationConfig {
  // SegmentId here stands beside the one inside the inherited Analytics, and the same goes for the
  // promotion id and name below.
  std::int64_t CoinsCap = 0, SegmentId = 0, PurchaseCount = 0, PackageCoinsCap = 0;
  std::string PromotionId, PromotionName, ZebPaymentTransactionTicket, ClientPurchaseId;
  double EstimatedPackageCostInUsd = 0;
  static void Describe(Fields<PurchasedPaybackConfig>& f);
};
struct PaybackPlayerData : JsonData {
  // Two separate slots, so a bought payback can wait while another is running.
  Ref<PurchasedPaybackConfig> ActiveConfig, NotActivatedConfig;
  double EndTimestamp = 0;
  std::int64_t SeenCoins = 0, CoinsCollected = 0;
  GameLevelType LevelType{};
  std::int64_t CoinsWaitingForCalculation = 0;
  static void Describe(Fields<PaybackPlayerData>& f);
};
/// The factor on the credits of a level.
struct LevelMultiplierData : JsonData {
  std::int64_t Level = 0;
  double Multiplier = 0;
  static void Describe(Fields<LevelMultiplierData>& f);
};
struct PaymentPageOptionAdditionalDataData : JsonData {
  bool MostPopular = false, BestValue = false;
  std::string BadgeUrl, BadgeAssetId, BadgeAssetUrl;
  static void Describe(Fields<PaymentPageOptionAdditionalDataData>& f);
};
/// What a purchase grants and what the store says about it.
struct ShopProduct : JsonData {
  // Set explicitly because empty braces would give 0, a number that no group has.
  ShopProductsGroupType GroupType = ShopProductsGroupType::UNDEFINED;
  ShopProductIndex Index{};
  // Starts as CLIENT, which is 0, so an origin that was never read looks the same as a real CLIENT
  // one.
  ShopProductOrigin Origin{};
  std::int64_t PaymentPageId = 0, PaymentPageOptionId = 0, PaymentPageAttributeId = 0;
  double EstimatedCostInUsd = 0;
  std::int32_t CurrencyId = 0;
  std::string ProductName;
  // These amounts are 64 bits wide, but a player's wallet can be narrower: 2147483648 wild drops
  // fit here, while PlayerData::Set rejects that number with an OverflowError.
  std::int64_t VipPoints = 0, BenefitPoints = 0, FreeUndo = 0, FreeRound = 0, FreeRoundsMode2 = 0, FreeRoundsMode3 = 0,
               FreePlus5 = 0, FreeWild = 0, TurboHarvest = 0, PowerUpRemoveCards = 0, PowerUpClearPlayables = 0,
               PowerUpWildDrop = 0, PowerUpRemoveCodeBreakers = 0, PowerUpRemoveBombs = 0,
               PowerUpRemoveValueChangers = 0, Coins = 0, Gems = 0, DecoCurrency = 0, CoinsWithoutDiscount = 0;
  std::int32_t CoinsDiscountPercentage = 0;
  std::string StoreCost, StoreTitle;
  Ref<PaybackDenominationConfig> Payback;
  Ref<PaymentPageOptionAdditionalDataData> AdditionalData;
  std::int64_t ExtraPicks = 0, DiceQuestDice = 0, DecoItemId = 0;
  std::vector<LevelMultiplierData> LevelMultipliers;
  // Both start at 0, not at 1. Multiplying by an unset factor would therefore wipe out the amount.
  double PromoCodeMultiplier = 0, PromoCodeCoinMultiplier = 0;
  std::int64_t GoldenTicket = 0;
  static void Describe(Fields<ShopProduct>& f);
};

}  // namespace Common
