#pragma once
#include "store/purchase/catalogue/PaymentsProductsController.h"
#include "store/purchase/flow/PaymentsPurchaseController.h"
#include "store/purchase/store/PaymentsInitializeStoreController.h"

namespace Features::Payments {

/// Opens the store before a request, answers where the store or the network is missing, and passes each answer of the
/// store to the controller that waits for it.
class PaymentsFacade : public Object, public IPaymentsFacade {
 public:
  /// Seconds that a request waits for the store to open.
  static constexpr double SafeWaitingInitTime = 5;

  struct Needs {
    Ref<BaseStoreRequestExecutor> Executor;
    Ref<PaymentsInitializeStoreController> Initializer;
    Ref<PaymentsProductsController> Products;
    Ref<CachedProductsProvider> Cache;
    Ref<PaymentsPurchaseController> Purchases;
    Ref<PurchaseFinalizer> Finalizer;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Http::NetworkLifetime> Lifetime;
  };
  explicit PaymentsFacade(Needs needs);

  Task<> InitializeStore(CancellationToken token) override;
  Task<ShopProductsReceivedResultDescription> GetShopProducts(ShopProductsGroupType groupType,
                                                              CancellationToken token) override {
    return GetProducts({.GroupType = groupType}, std::move(token));
  }
  Task<ShopProductsReceivedResultDescription> GetShopProducts(std::int32_t paymentPageId,
                                                              CancellationToken token) override {
    return GetProducts({.PageId = paymentPageId}, std::move(token));
  }
  Task<PurchasingResultDescription> PurchaseShopProduct(PurchaseRequest request, CancellationToken token) override;
  bool ConsumeShopProduct(const Ref<ShopProduct>& product, bool useDefaultAnimation) override {
    return _use.Finalizer->ConsumeShopProduct(product, useDefaultAnimation);
  }

 private:
  void StoreCallback(const StoreResponse& response);
  Task<> TryInitializeStore(CancellationToken token);
  Task<ShopProductsReceivedResultDescription> GetProducts(PageRequest page, CancellationToken token);

  Needs _use;
  Subscription _responses, _finalized;
  bool _isInitInProcess = false;
};

}  // namespace Features::Payments
