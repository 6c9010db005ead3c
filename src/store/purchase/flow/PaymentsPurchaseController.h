#pragma once
#include "store/purchase/api/IPaymentsFacade.h"
#include "store/purchase/flow/PurchaseFinalizer.h"

namespace Features::Payments {

/// Leads a purchase from the screen's request to the store's answer, and takes the answers that no screen waits for.
/// Purchases are told apart by the store's id of their product.
class PaymentsPurchaseController : public Object {
 public:
  struct Needs {
    Ref<BaseStoreRequestExecutor> Executor;
    Ref<IPurchaseValidator> Validator;
    Ref<ReceiptInspector> Receipts;
    Ref<LocalPurchases> Purchases;
    Ref<PurchaseFinalizer> Finalizer;
    Ref<PaymentsAnalytics> Analytics;
  };
  explicit PaymentsPurchaseController(Needs needs) : _use(std::move(needs)) {}

  /// A payment that arrives after a cancellation is finished in the background.
  Task<PurchasingResultDescription> PurchaseShopProduct(PurchaseRequest request, CancellationToken token);
  void SetStoreResponseResult(const StoreResponse& response);

 private:
  bool CanPurchaseProduct(const Ref<ShopProduct>& product) const;
  bool IsBusyWith(const std::string& productName) const;
  Task<PurchasingResultDescription> Purchase(PurchaseRequest request, CancellationToken token);
  Task<PurchaseEntry> CreateTransaction(PurchaseRequest request, CancellationToken token);
  PurchasingErrorResult ProcessStoreFailure(const PurchaseEntry& entry, const std::string& reason);

  Needs _use;
  Ref<ILogger> _logger = GetLogger<PaymentsPurchaseController>();
  /// The purchases that a screen waits for, each with the store's answer once that has come.
  std::map<std::string, std::optional<StoreResponse>> _purchasing;
};

}  // namespace Features::Payments
