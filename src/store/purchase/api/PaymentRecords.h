#pragma once
#include "common/player/records/PurchaseRecords.h"
#include "common/player/records/ShopProduct.h"

// What the purchase flow takes from screens and answers them.
namespace Features::Payments {

using Common::PurchaseSourceType;
using Common::ShopProduct;
using Common::ShopProductsGroupType;
using ShopProducts = std::vector<Ref<ShopProduct>>;

enum class PurchasingResult { Undefined, Rewarded, FailedWillBeRecovered, FailedOrCancelled };

enum class PurchasingErrorResult {
  Undefined,
  StoreIsNotPurchasable,
  PurchaseWasCancelled,
  PurchaseWasFailedButUserWasNotCharged,
  PurchaseWasFailedContactSupport,
  PurchaseWasFailedAndRecoveryWillProceed,
  ProductHasChanged,  ///< nothing was paid
};

/// How a purchase has ended.
struct PurchasingResultDescription {
  PurchasingResult Result{};
  Payments::PurchasingErrorResult PurchasingErrorResult{};
  Ref<Common::ShopProduct> ShopProduct;  ///< of one that has changed, as it is now: none when it is no longer for sale
  bool ShouldBeConsumed = false;         ///< of a paid product: nothing is granted until the screen consumes it
  std::string ZebPaymentsTransactionTicket = {};

  /// Whether the store may have taken the money of a purchase that has brought nothing yet. A product that can't be
  /// bought now may be one with an earlier payment under way.
  bool MayBeCharged() const {
    using enum Payments::PurchasingErrorResult;
    return PurchasingErrorResult == PurchaseWasFailedAndRecoveryWillProceed ||
           PurchasingErrorResult == PurchaseWasFailedContactSupport || PurchasingErrorResult == StoreIsNotPurchasable;
  }

  static PurchasingResultDescription Failed(Payments::PurchasingErrorResult error, Ref<Common::ShopProduct> product) {
    bool willRecover = error == PurchasingErrorResult::PurchaseWasFailedAndRecoveryWillProceed;
    return {willRecover ? PurchasingResult::FailedWillBeRecovered : PurchasingResult::FailedOrCancelled, error,
            std::move(product)};
  }
};

/// Where a purchase began.
struct PurchaseSourceData {
  Common::PurchaseSourceType PurchaseSourceType = Common::PurchaseSourceType::UNDEFINED;
  std::string SourceUuid = {};
};

/// What a payment page says beside its products.
struct AdditionalDataDto : Common::JsonData {
  std::int32_t OpenStoreOptionId = 0;  ///< the product that the shop shows first
  std::int64_t SegmentId = 0;
  std::string PromotionId, PromotionName, AssetBannerId;
  std::int64_t SavingsAmount = 0, ExtraCreditAmount = 0;
  bool IsGoodDeal = false;
  static void Describe(Fields<AdditionalDataDto>& f);
};

enum class ShopProductsReceivedResult {
  Undefined = -1,
  Ok,
  ShopError,         ///< the store gave no prices
  ZebPaymentsError,  ///< the payment service gave no products
  NoInternetError,
};

struct ShopProductsReceivedResultDescription {
  ShopProductsReceivedResult Result = ShopProductsReceivedResult::Undefined;
  Payments::ShopProducts ShopProducts = {};
  AdditionalDataDto AdditionalData = {};
  std::int32_t PageId = 0;
  ShopProductsGroupType Type = ShopProductsGroupType::UNDEFINED;
};

/// What the store says of a product.
struct StoreProductInfo {
  bool IsSuccessful = false;  ///< the store knows it
  double Price = 0;
  std::string Currency = {};
};

/// A purchase that the server has accepted or closed.
struct FinalizedPurchaseInfo {
  std::string Receipt;  ///< as the store gave it
  StoreProductInfo ProductInfo;
  Ref<Common::LocalPurchaseDataEntry> LocalPurchaseDataEntry;
  std::string ProductId;
  bool IsFirstPurchase = false;
};

}  // namespace Features::Payments
