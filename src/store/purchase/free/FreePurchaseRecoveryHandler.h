#pragma once
#include <deque>

#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/startup/Initialize.h"
#include "net/http/GateDecorators.h"
#include "store/purchase/api/RestoredProducts.h"
#include "store/purchase/free/FreePaymentsFacade.h"

namespace Features::Payments {

/// Goes on with the unfinished purchases of free products: at the start, after the background, and when asked. Those
/// that the server rewards are queued for the map, each once.
class FreePurchaseRecoveryHandler : public Object,
                                    public Common::IBootstrapInitialize,
                                    public Common::IRestoredProducts {
 public:
  struct Needs {
    Ref<FreePaymentsFacade> Payments;
    Ref<LocalPurchases> Purchases;
    Ref<Common::IApplicationLifecycleNotifier> Lifecycle;
    Ref<LastingRecord> Record;
    Ref<Http::NetworkLifetime> Lifetime;
  };
  explicit FreePurchaseRecoveryHandler(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;
  void StartRecovery();
  bool HasRestoredProductInQueue() const override;
  Ref<ShopProduct> DequeueRestoredProduct() override;

 private:
  Task<> RecoverProduct(PurchaseEntry entry);
  /// False once its own screen has consumed it.
  bool IsOpen(const PurchaseEntry& entry) const;

  Needs _use;
  Subscription _pauses;
  std::set<std::string> _recovering;  // tickets
  std::deque<PurchaseEntry> _recovered;
};

}  // namespace Features::Payments
