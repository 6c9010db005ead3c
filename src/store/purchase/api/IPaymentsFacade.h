#pragma once
#include "base/Cancellation.h"
#include "base/Event.h"
#include "base/Task.h"
#include "store/purchase/api/PaymentRecords.h"

namespace Features::Payments {

struct PurchaseRequest {
  Ref<ShopProduct> Product;
  PurchaseSourceData Source = {};
  bool UseDefaultAnimation = true;  ///< of the meters, for goods that are granted inside the purchase
  std::map<std::string, std::string> AdditionalData = {};  ///< kept with the purchase on this device
  std::optional<std::string> TransactionTicket = {};       ///< of a transaction that is open already, as an offer's
};

/// The one entry to purchases for money.
///
/// Products of offers, of the shop and of its promotion area are granted when their screen consumes them
/// (IPurchaseConsumeHandler); if no screen waits, the map shows them as restored. All other products, with their dice
/// or golden ticket, are granted inside the purchase: their screens only show them.
class IPaymentsFacade {
 public:
  virtual ~IPaymentsFacade() = default;
  /// Also for one that was recovered in the background, and for one that the server closed without a reward.
  Event<const FinalizedPurchaseInfo&> ProductPurchaseFinalized;

  /// Purchases that former runs have left unfinished go on from here.
  virtual Task<> InitializeStore(CancellationToken token) = 0;
  // These three answer a cancellation as a failure, and don't throw it.
  virtual Task<ShopProductsReceivedResultDescription> GetShopProducts(ShopProductsGroupType groupType,
                                                                      CancellationToken token) = 0;
  virtual Task<ShopProductsReceivedResultDescription> GetShopProducts(std::int32_t paymentPageId,
                                                                      CancellationToken token) = 0;
  virtual Task<PurchasingResultDescription> PurchaseShopProduct(PurchaseRequest request, CancellationToken token) = 0;
  /// Grants a rewarded product, saves, and confirms it to the store. False: nothing was granted.
  virtual bool ConsumeShopProduct(const Ref<ShopProduct>& product, bool useDefaultAnimation) = 0;
};

/// A product that costs nothing, with the transaction that its screen has opened.
struct FreeTransactionData {
  Ref<Common::ShopProduct> ShopProduct;
  Payments::PurchaseSourceData PurchaseSourceData;
  std::string TransactionTicket;
};

/// The same for such products. Whatever the answer says, a rewarded one is granted only when it is consumed.
class IFreePaymentsFacade {
 public:
  virtual ~IFreePaymentsFacade() = default;
  virtual Task<PurchasingResultDescription> ContinuePurchaseShopProductTransaction(FreeTransactionData data,
                                                                                   CancellationToken token) = 0;
  virtual bool TryConsumeShopProduct(const Ref<ShopProduct>& product) = 0;
};

}  // namespace Features::Payments
