/*
 * Declares the purchasing side for free products. The recovery handler feeds the entries of
 * OpenPurchases back into ContinuePurchaseShopProductTransaction under their saved tickets, and
 * the consume handler calls TryConsumeShopProduct for products that count as free.
 */
#pragma once
#include <set>

#include "base/Log.h"
#include "store/purchase/api/IPaymentsFacade.h"
#include "store/purchase/flow/LastingRecord.h"
#include "store/purchase/flow/LocalPurchases.h"
#include "store/purchase/flow/PurchaseValidator.h"
#include "store/purchase/goods/PurchaseAccumulationRewardHandler.h"
#include "store/purchase/reports/PaymentsAnalytics.h"

namespace Features::Payments {

class FreePaymentsFacade : public Object, public IFreePaymentsFacade {
 public:
  struct Needs {
    Ref<LocalPurchases> Purchases;
    Ref<FreePurchaseValidator> Validator;
    Ref<PurchaseAccumulationRewardHandler> Rewards;
    Ref<PaymentsAnalytics> Analytics;
    Ref<LastingRecord> Record;
  };
  explicit FreePaymentsFacade(Needs needs) : _use(std::move(needs)) {}

  /// Fails with ArgumentError for a ticket that is no number.
  Task<PurchasingResultDescription> ContinuePurchaseShopProductTransaction(FreeTransactionData data,
                                                                           CancellationToken token) override;
  // On false PurchaseConsumeHandler stops at once: it neither syncs the player nor tells the
  // listeners.
  bool TryConsumeShopProduct(const Ref<ShopProduct>& product) override;

  /// The entries whose goods the player doesn't have yet.
  std::vector<PurchaseEntry> OpenPurchases();

 private:
  // Validator, Rewards and Analytics come in here, so callers of the facade need not know them.
  Needs _use;
  Ref<ILogger> _logger = GetLogger<FreePaymentsFacade>();
};

}  // namespace Features::Payments
