/*
 * Maps shop products and their payback offers to JSON keys. Payback records build on each other
 * through Base calls, from a price range to a denomination to a purchased payback, while a product
 * holds its payback and extra data as nested objects. No table computes or checks anything:
 * amounts, percentages and factors pass through as they are. Several keys differ from their member
 * names by more than case, so the quoted text is what ties a field to stored data.
 */
#include "common/player/records/ShopProduct.h"

namespace Common {

void PriceRange::Describe(Fields<PriceRange>& f) {
  f("minPrice", &PriceRange::MinPrice);
  f("maxPrice", &PriceRange::MaxPrice);
}
void PaybackPercentConfig::Describe(Fields<PaybackPercentConfig>& f) {
  // Strings, lists and nested records are marked Write::NotNull throughout these tables, whereas
  // numbers, flags and enums take the default write mode.
  f("scope", &PaybackPercentConfig::Scope, Write::NotNull);
  f("win", &PaybackPercentConfig::Win);
  f("lose", &PaybackPercentConfig::Lose);
}
void PaybackAnalytics::Describe(Fields<PaybackAnalytics>& f) {
  f("segmentId", &PaybackAnalytics::SegmentId);
  f("promotionId", &PaybackAnalytics::PromotionId, Write::NotNull);
  f("promotionName", &PaybackAnalytics::PromotionName, Write::NotNull);
}
void PaybackDenominationConfig::Describe(Fields<PaybackDenominationConfig>& f) {
  // Adds minPrice and maxPrice to the fields of a denomination. Dropping the call would lose both
  // bounds without a compile error.
  f.Base<PriceRange>();
  f("duration", &PaybackDenominationConfig::Duration);
  f("paybacks", &PaybackDenominationConfig::Paybacks, Write::NotNull);
  f("analytics", &PaybackDenominationConfig::Analytics, Write::NotNull);
  f("productIndex", &PaybackDenominationConfig::ProductIndex);
}
void PurchasedPaybackConfig::Describe(Fields<PurchasedPaybackConfig>& f) {
  // The base table calls its own base in turn, so minPrice, duration and coinsCap all belong to a
  // purchased payback. A new key has to differ from those of both ancestors.
  f.Base<PaybackDenominationConfig>();
  f("coinsCap", &PurchasedPaybackConfig::CoinsCap);
  // The inherited analytics object has a segmentId, promotionId and promotionName as well. Those
  // are separate members one level deeper, and nothing here keeps the two sets equal.
  f("segmentId", &PurchasedPaybackConfig::SegmentId);
  f("purchaseCount", &PurchasedPaybackConfig::PurchaseCount);
  f("packageCoinsCap", &PurchasedPaybackConfig::PackageCoinsCap);
  f("promotionId", &PurchasedPaybackConfig::PromotionId, Write::NotNull);
  f("promotionName", &PurchasedPaybackConfig::PromotionName, Write::NotNull);
  // Payment is singular in this key, while the purchase records use zebPaymentsTransactionTicket.
  // The two can't be swapped, because a key has to match exactly.
  f("zebPaymentTransactionTicket", &PurchasedPaybackConfig::ZebPaymentTransactionTicket, Write::NotNull);
  f("clientPurchaseId", &PurchasedPaybackConfig::ClientPurchaseId, Write::NotNull);
  // USD is in capitals in the key but not in the member, and the same holds for estimatedCostInUSD
  // of a product.
  f("estimatedPackageCostInUSD", &PurchasedPaybackConfig::EstimatedPackageCostInUsd);
}
void PaybackPlayerData::Describe(Fields<PaybackPlayerData>& f) {
  // Both configs have the same type and differ just by key, so exchanging the two would compile
  // and silently swap the active payback with the waiting one.
  f("activeConfig", &PaybackPlayerData::ActiveConfig, Write::NotNull);
  f("notActivatedConfig", &PaybackPlayerData::NotActivatedConfig, Write::NotNull);
  f("endTimestamp", &PaybackPlayerData::EndTimestamp);
  f("seenCoins", &PaybackPlayerData::SeenCoins);
  f("coinsCollected", &PaybackPlayerData::CoinsCollected);
  f("levelType", &PaybackPlayerData::LevelType);
  f("coinsWaitingForCalculation", &PaybackPlayerData::CoinsWaitingForCalculation);
}
void LevelMultiplierData::Describe(Fields<LevelMultiplierData>& f) {
  // An entry carries its own level number, so a list of these needs neither to start at a given
  // level nor to be without gaps.
  f("level", &LevelMultiplierData::Level);
  f("multiplier", &LevelMultiplierData::Multiplier);
}
void PaymentPageOptionAdditionalDataData::Describe(Fields<PaymentPageOptionAdditionalDataData>& f) {
  f("mostPopular", &PaymentPageOptionAdditionalDataData::MostPopular);
  f("bestValue", &PaymentPageOptionAdditionalDataData::BestValue);
  f("badgeUrl", &PaymentPageOptionAdditionalDataData::BadgeUrl, Write::NotNull);
  // The words are turned round here: the key is assetBadgeId, the member BadgeAssetId. The next
  // key, badgeAssetUrl, follows the member's order.
  f("assetBadgeId", &PaymentPageOptionAdditionalDataData::BadgeAssetId, Write::NotNull);
  f("badgeAssetUrl", &PaymentPageOptionAdditionalDataData::BadgeAssetUrl, Write::NotNull);
}
void ShopProduct::Describe(Fields<ShopProduct>& f) {
  f("groupType", &ShopProduct::GroupType);
  // No by-name conversion is asked for, so the index is written as a number, PIGGY as 19 for
  // example.
  f("index", &ShopProduct::Index);
  f("origin", &ShopProduct::Origin);
  f("paymentPageId", &ShopProduct::PaymentPageId);
  f("paymentPageOptionId", &ShopProduct::PaymentPageOptionId);
  f("paymentPageAttributeId", &ShopProduct::PaymentPageAttributeId);
  f("estimatedCostInUSD", &ShopProduct::EstimatedCostInUsd);
  f("currencyId", &ShopProduct::CurrencyId);
  f("productName", &ShopProduct::ProductName, Write::NotNull);
  f("vipPoints", &ShopProduct::VipPoints);
  f("benefitPoints", &ShopProduct::BenefitPoints);
  f("freeUndo", &ShopProduct::FreeUndo);
  f("freeRound", &ShopProduct::FreeRound);
  f("freeRoundsMode2", &ShopProduct::FreeRoundsMode2);
  f("freeRoundsMode3", &ShopProduct::FreeRoundsMode3);
  f("freePlus5", &ShopProduct::FreePlus5);
  f("freeWild", &ShopProduct::FreeWild);
  f("turboHarvest", &ShopProduct::TurboHarvest);
  f("powerUpRemoveCards", &ShopProduct::PowerUpRemoveCards);
  f("powerUpClearPlayables", &ShopProduct::PowerUpClearPlayables);
  f("powerUpWildDrop", &ShopProduct::PowerUpWildDrop);
  f("powerUpRemoveCodeBreakers", &ShopProduct::PowerUpRemoveCodeBreakers);
  f("powerUpRemoveBombs", &ShopProduct::PowerUpRemoveBombs);
  f("powerUpRemoveValueChangers", &ShopProduct::PowerUpRemoveValueChangers);
  f("coins", &ShopProduct::Coins);
  f("gems", &ShopProduct::Gems);
  f("decoCurrency", &ShopProduct::DecoCurrency);
  f("coinsWithoutDiscount", &ShopProduct::CoinsWithoutDiscount);
  f("coinsDiscountPercentage", &ShopProduct::CoinsDiscountPercentage);
  f("storeCost", &ShopProduct::StoreCost, Write::NotNull);
  f("storeTitle", &ShopProduct::StoreTitle, Write::NotNull);
  // The member is called Payback, but the stored key is paybackInfo. It holds a denomination, not
  // the purchased form with its caps and ticket.
  f("paybackInfo", &ShopProduct::Payback, Write::NotNull);
  f("additionalData", &ShopProduct::AdditionalData, Write::NotNull);
  f("extraPicks", &ShopProduct::ExtraPicks);
  f("diceQuestDice", &ShopProduct::DiceQuestDice);
  f("decoItemId", &ShopProduct::DecoItemId);
  f("levelMultipliers", &ShopProduct::LevelMultipliers, Write::NotNull);
  // A key absent from the text leaves the member as it was, so on a fresh product both promo
  // factors remain 0 rather than 1.
  f("promoCodeMultiplier", &ShopProduct::PromoCodeMultiplier);
  f("promoCodeCoinMultiplier", &ShopProduct::PromoCodeCoinMultiplier);
  f("goldenTicket", &ShopProduct::GoldenTicket);
}

}  // namespace Common
