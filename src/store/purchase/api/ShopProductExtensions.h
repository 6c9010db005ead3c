#pragma once
#include "common/rewards/Transactions.h"
#include "store/purchase/api/PaymentRecords.h"

namespace Zeb::Payments {
struct Option;
struct PaymentPage;
struct TransactionInfo;
}  // namespace Zeb::Payments

namespace Features::Payments {

// All fail with JsonError where the data of a page or a reward can't be read.
AdditionalDataDto GetAdditionalData(const Zeb::Payments::PaymentPage& page);
Ref<ShopProduct> ConvertToProduct(const Zeb::Payments::Option& option, ShopProductsGroupType groupType);
/// The product lacks group, index, name and the store's texts, which a transaction doesn't tell.
Ref<ShopProduct> ConvertToProduct(const Zeb::Payments::TransactionInfo& transactionInfo);

Common::ShopProductIndex GetIndexByGroupTypeAndOption(ShopProductsGroupType groupType, std::int32_t optionId);

/// Credits together with items or gems.
bool IsBundlePack(const ShopProduct& product);
inline bool ContainsCoins(const ShopProduct& product) { return product.Coins > 0; }
/// Credits, boosters and power-ups, in the order in which screens show them.
Common::RewardList GetRewardsForView(const ShopProduct& product);
/// False where the product's screen consumes it.
bool ShouldProductFromGroupBeConsumedAutomatically(const ShopProduct& product);
/// The store's text, else the estimate in dollars.
std::string GetPriceText(const ShopProduct& product);
/// Whether both give the same goods for the same price.
bool IsSameBargain(const ShopProduct& one, const ShopProduct& other);

/// With two decimals and the player's decimal separator: "4.50".
std::string FormatPrice(double amount);

}  // namespace Features::Payments
