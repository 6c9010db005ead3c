#pragma once
#include "base/Cancellation.h"
#include "store/purchase/flow/LocalPurchases.h"
#include "store/purchase/reports/PaymentsAnalytics.h"
#include "store/purchase/store/StoreRequestExecutor.h"

namespace Features::Payments {

/// Opens the store with the packs that the client can sell by itself.
class PaymentsInitializeStoreController : public Object {
 public:
  PaymentsInitializeStoreController(Ref<BaseStoreRequestExecutor> executor, Ref<LocalPurchases> purchases,
                                    Ref<PaymentsAnalytics> analytics)
      : _executor(std::move(executor)), _purchases(std::move(purchases)), _analytics(std::move(analytics)) {}

  bool IsInited() const { return _isInited; }
  /// Ends when the store has answered, well or badly.
  Task<> InitializeStore(CancellationToken token);
  void SetStoreResponseResult(const StoreResponse& response);

 private:
  Ref<BaseStoreRequestExecutor> _executor;
  Ref<LocalPurchases> _purchases;
  Ref<PaymentsAnalytics> _analytics;
  bool _isInited = false, _isInitStateReceived = false;
};

}  // namespace Features::Payments
