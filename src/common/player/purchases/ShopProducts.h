#pragma once
#include "common/player/records/PurchaseRecords.h"

// What the client reckons of store products, and the records of purchases.

namespace Common {

constexpr std::int32_t kFreeCurrencyId = 10000;

/// A product that the client prices itself. Its credits grow with the shop factor of the player's level.
Ref<ShopProduct> CreateProduct(ShopProductsGroupType groupType, ShopProductIndex itemIndex, std::int32_t shopFactor,
                               const PromoData& activePromo);
/// How much more credits than usual, in percent.
std::int32_t GetCoinsDiscountPercentage(ShopProductsGroupType groupType, ShopProductIndex itemIndex,
                                        const PromoData& activePromo);
std::int64_t GetCoinsTotalValue(std::int64_t coinsWithoutDiscount, std::int32_t coinsDiscountPercentage);
/// Up to thousands, from 30,000 on to five thousands.
std::int64_t RoundCoins(double coins);

inline bool IsFree(const ShopProduct& product) { return product.CurrencyId == kFreeCurrencyId; }
/// The store has told price and title.
inline bool IsProductFetched(const ShopProduct& product) {
  return IsFree(product) || (!product.StoreCost.empty() && !product.StoreTitle.empty());
}
/// Takes over what the other grants.
void UpdateProductData(ShopProduct& product, const ShopProduct& from);
/// Takes over what the store says of it.
void UpdateBoughtProductDataFromLoadedProductData(ShopProduct& product, const ShopProduct& loaded);

/// Gives 0 for an index without a percentage.
std::int32_t GetFreePercentage(const PromoData& promo, int index);
bool HasFreePercentage(const PromoData& promo, int index);

Ref<PurchaseData> CreatePurchaseData(Ref<ShopProduct> purchasedItem, std::int64_t timestamp,
                                     std::string zebPaymentsTransactionTicket, ServerPlatformType platformType);

/// Each entry has a new PurchaseId.
Ref<LocalPurchaseDataEntry> CreateEntry(std::string ticketId, Ref<ShopProduct> shopProduct,
                                        std::map<std::string, std::string> additionalData,
                                        PurchaseSourceType purchaseSourceType, std::string purchaseSourceUuid);
void UpdateTransactionStatus(LocalPurchaseDataEntry& entry, PaymentTransactionStatus transactionStatus,
                             ZebTransactionStatus zebTransactionStatus, double currentTime);

}  // namespace Common
