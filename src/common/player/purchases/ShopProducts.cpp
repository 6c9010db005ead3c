/*
 * Turns a pack of the fixed table into a product with a coin amount, and builds the records that
 * follow a purchase. The amount comes in steps: base credits times shop factor, then the extra
 * percentage of the promo or the pack, then rounding up. Two update functions split a product
 * between them: one copies what it grants, the other what identifies it in the store. Purchase
 * records and entries hold the product itself by reference, next to the ticket of the transaction.
 */
#include "common/player/purchases/ShopProducts.h"

#include "base/Guid.h"
#include "common/player/purchases/PaymentConstants.h"

namespace Common {

// The step depends on the amount before rounding, and rounding goes up: 29,001 becomes 30,000,
// while 30,001 becomes 35,000. A whole multiple of the step stays as it is.
std::int64_t RoundCoins(double coins) {
  constexpr double kFewCoins = 30000;
  double step = coins < kFewCoins ? 1000 : 5000;
  return std::int64_t(std::ceil(coins / step) * step);
}
// The percentage is added on top, not taken off: 46,000 coins with 25 percent make 57,500, rounded
// to 60,000. Rounding comes last, so even 0 percent can raise an amount.
std::int64_t GetCoinsTotalValue(std::int64_t coinsWithoutDiscount, std::int32_t coinsDiscountPercentage) {
  return RoundCoins((coinsDiscountPercentage / 100. + 1) * double(coinsWithoutDiscount));
}

bool HasFreePercentage(const PromoData& promo, int index) {
  return index >= 0 && size_t(index) < promo.Percentages.size();
}
std::int32_t GetFreePercentage(const PromoData& promo, int index) {
  return HasFreePercentage(promo, index) ? promo.Percentages[size_t(index)] : 0;
}

std::int32_t GetCoinsDiscountPercentage(ShopProductsGroupType groupType, ShopProductIndex itemIndex,
                                        const PromoData& activePromo) {
  int index = static_cast<int>(itemIndex);
  switch (groupType) {
    case ShopProductsGroupType::PROMO_SHOP:
      // Asks whether there is a percentage and not whether it is above 0, so a promo that lists 0
      // overrides the pack's own. Without an entry, or without an active promo, the case falls
      // through to the pack.
      if (activePromo.ShopType != ShopType::NONE && HasFreePercentage(activePromo, index)) {
        return GetFreePercentage(activePromo, index);
      }
      [[fallthrough]];
    case ShopProductsGroupType::REGULAR_SHOP:
    case ShopProductsGroupType::DYNAMIC_SHOP: return PaymentConstants::GetShopPack(itemIndex).FreePercentage;
    default: return 0;
  }
}

// Pack 2 with a shop factor of 1000 has 6,000 coins; its 5 percent make 6,300, rounded to 7,000.
// The store's price and title are not filled in here; UpdateBoughtProductDataFromLoadedProductData
// copies them from a loaded product.
Ref<ShopProduct> CreateProduct(ShopProductsGroupType groupType, ShopProductIndex itemIndex, std::int32_t shopFactor,
                               const PromoData& activePromo) {
  auto& pack = PaymentConstants::GetShopPack(itemIndex);
  auto product = std::make_shared<ShopProduct>();
  product->GroupType = groupType;
  product->Index = itemIndex;
  product->EstimatedCostInUsd = pack.EstimatedCostInUSD;
  product->ProductName = PaymentConstants::GetShopProductAppStoreId(itemIndex);
  product->VipPoints = pack.VipPoints;
  product->FreeUndo = pack.FreeUndo;
  product->FreeRound = pack.FreeRound;
  product->FreePlus5 = pack.FreePlus5;
  product->FreeWild = pack.FreeWild;
  product->CoinsWithoutDiscount = std::int64_t(pack.CreditsBase * shopFactor);
  product->CoinsDiscountPercentage = GetCoinsDiscountPercentage(groupType, itemIndex, activePromo);
  // Needs the two fields above, so it must stay behind them.
  product->Coins = GetCoinsTotalValue(product->CoinsWithoutDiscount, product->CoinsDiscountPercentage);
  return product;
}

// Index, group, name, price and currency stay those of the target. The three coin fields are
// copied together and not worked out again, so they keep matching each other. A new kind of goods
// in ShopProduct needs a line here, or it is lost in the update.
void UpdateProductData(ShopProduct& product, const ShopProduct& from) {
  product.VipPoints = from.VipPoints;
  product.FreeUndo = from.FreeUndo;
  product.FreeRound = from.FreeRound;
  product.FreePlus5 = from.FreePlus5;
  product.FreeWild = from.FreeWild;
  product.TurboHarvest = from.TurboHarvest;
  product.PowerUpRemoveCards = from.PowerUpRemoveCards;
  product.PowerUpClearPlayables = from.PowerUpClearPlayables;
  product.PowerUpWildDrop = from.PowerUpWildDrop;
  product.PowerUpRemoveCodeBreakers = from.PowerUpRemoveCodeBreakers;
  product.PowerUpRemoveBombs = from.PowerUpRemoveBombs;
  product.PowerUpRemoveValueChangers = from.PowerUpRemoveValueChangers;
  product.Coins = from.Coins;
  product.CoinsWithoutDiscount = from.CoinsWithoutDiscount;
  product.CoinsDiscountPercentage = from.CoinsDiscountPercentage;
  product.Payback = from.Payback;
  product.AdditionalData = from.AdditionalData;
  product.ExtraPicks = from.ExtraPicks;
  product.DiceQuestDice = from.DiceQuestDice;
  product.LevelMultipliers = from.LevelMultipliers;
  product.PromoCodeMultiplier = from.PromoCodeMultiplier;
  product.PromoCodeCoinMultiplier = from.PromoCodeCoinMultiplier;
  product.GoldenTicket = from.GoldenTicket;
}
// The counterpart of UpdateProductData: coins and goods stay untouched. CurrencyId comes along
// too, and with it the answer of IsFree.
void UpdateBoughtProductDataFromLoadedProductData(ShopProduct& product, const ShopProduct& loaded) {
  product.StoreCost = loaded.StoreCost;
  product.StoreTitle = loaded.StoreTitle;
  product.ProductName = loaded.ProductName;
  product.GroupType = loaded.GroupType;
  product.Index = loaded.Index;
  product.CurrencyId = loaded.CurrencyId;
}

// The product must not be null. PackIndex and Credits are taken from it at this moment, Credits
// being the coins with the extra percentage included.
Ref<PurchaseData> CreatePurchaseData(Ref<ShopProduct> purchasedItem, std::int64_t timestamp,
                                     std::string zebPaymentsTransactionTicket, ServerPlatformType platformType) {
  auto purchase = std::make_shared<PurchaseData>();
  purchase->PackIndex = purchasedItem->Index;
  purchase->Credits = purchasedItem->Coins;
  purchase->Timestamp = timestamp;
  purchase->PacksVersion = PurchaseDataVersion::V4_ZEB_PAYMENTS;
  // Moved only after Index and Coins were read, since the pointer is empty afterwards.
  purchase->PurchasedItem = std::move(purchasedItem);
  purchase->ZebPaymentsTransactionTicket = std::move(zebPaymentsTransactionTicket);
  purchase->PlatformType = platformType;
  return purchase;
}

Ref<LocalPurchaseDataEntry> CreateEntry(std::string ticketId, Ref<ShopProduct> shopProduct,
                                        std::map<std::string, std::string> additionalData,
                                        PurchaseSourceType purchaseSourceType, std::string purchaseSourceUuid) {
  auto entry = std::make_shared<LocalPurchaseDataEntry>();
  entry->ZebPaymentsTransactionTicket = std::move(ticketId);
  entry->Product = std::move(shopProduct);
  entry->AdditionalData = std::move(additionalData);
  entry->PurchaseSourceType = purchaseSourceType;
  entry->PurchaseSourceUuid = std::move(purchaseSourceUuid);
  entry->PurchaseId = NewGuid();
  entry->ZebTransactionStatus = ZebTransactionStatus::UNDEFINED;
  return entry;
}
// Sets both states and their time together, so that the time fits the pair.
void UpdateTransactionStatus(LocalPurchaseDataEntry& entry, PaymentTransactionStatus transactionStatus,
                             ZebTransactionStatus zebTransactionStatus, double currentTime) {
  entry.TransactionStatus = transactionStatus;
  entry.ZebTransactionStatus = zebTransactionStatus;
  entry.TransactionStatusTime = currentTime;
}

}  // namespace Common
