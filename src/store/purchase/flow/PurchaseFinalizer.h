#pragma once
#include <deque>
#include <set>

#include "base/Log.h"
#include "net/http/GateDecorators.h"
#include "store/purchase/api/IPurchaseCountController.h"
#include "store/purchase/api/RestoredProducts.h"
#include "store/purchase/flow/LastingRecord.h"
#include "store/purchase/flow/LocalPurchases.h"
#include "store/purchase/flow/PurchaseValidator.h"
#include "store/purchase/goods/PurchaseAccumulationRewardHandler.h"
#include "store/purchase/reports/PaymentsAnalytics.h"

namespace Features::Payments {

/// Takes a payment from the store's answer to its end: has its receipt checked, grants the goods once, and confirms it.
///
/// The order makes it safe to stop the game anywhere. The goods and the payment's id are saved together, and only then
/// the store is told; a payment that the store delivers again is either granted then or recognised by its id.
class PurchaseFinalizer : public Object, public Common::IRestoredProducts {
 public:
  /// An undecided payment is checked again after this many seconds, then after twice as many, and so on.
  static constexpr int TransactionRequestDelayInSeconds = 300;

  struct Needs {
    Ref<BaseStoreRequestExecutor> Executor;
    Ref<IPurchaseValidator> Validator;
    Ref<ReceiptInspector> Receipts;
    Ref<LocalPurchases> Purchases;
    Ref<PurchaseAccumulationRewardHandler> Rewards;
    Ref<IPurchaseCountController> Count;
    Ref<PaymentsAnalytics> Analytics;
    Ref<LastingRecord> Record;
    Ref<Http::NetworkLifetime> Lifetime;
  };
  explicit PurchaseFinalizer(Needs needs) : _use(std::move(needs)) {}

  Event<const FinalizedPurchaseInfo&> ProductPurchaseFinalized;

  Task<PurchasingResultDescription> CheckForScreen(StoreResponse response, bool useDefaultAnimation,
                                                   CancellationToken token) {
    return CheckPurchaseStatusOnServer({std::move(response), useDefaultAnimation, 0, true}, std::move(token));
  }
  void CheckInBackground(StoreResponse response) { Launch({std::move(response), true, 0, false}); }
  bool IsTransactionAlreadyInRestoringProcess(const std::string& productName) const;

  bool ConsumeShopProduct(const Ref<ShopProduct>& product, bool useDefaultAnimation);

  bool HasRestoredProductInQueue() const override { return !_restored.empty() && !_use.Record->IsInDoubt(); }
  Ref<ShopProduct> DequeueRestoredProduct() override;

 private:
  struct Check {
    StoreResponse Response;
    bool UseDefaultAnimation;
    int Attempt;
    bool IsScreenWaiting;
  };

  void Launch(Check check) { CheckPurchaseStatusOnServer(std::move(check), _use.Lifetime->Token()).Forget(); }
  Task<PurchasingResultDescription> CheckPurchaseStatusOnServer(Check check, CancellationToken token);
  Task<PurchasingResultDescription> RunCheck(Check check, CancellationToken token);
  Task<> WaitForLastingRecord(std::string productId, CancellationToken token);
  PurchaseEntry AdoptUnknownPurchase(const std::string& productId);
  void JudgeOnDevice(const PurchaseEntry& entry, const StoreResponse& response);
  Task<> AskServer(PurchaseEntry entry, StoreResponse response, CancellationToken token);
  void TakeServerProduct(Common::LocalPurchaseDataEntry& entry, const Ref<ShopProduct>& bought);
  PurchasingResultDescription FinalizeIfPossible(const PurchaseEntry& entry, const Check& check);
  void GrantAndConsume(const PurchaseEntry& entry, bool useDefaultAnimation);
  void ConsumeProductWithEvent(const PurchaseEntry& entry);
  void ConsumeProduct(const std::string& productId, const PurchaseEntry& entry);

  Needs _use;
  Ref<ILogger> _logger = GetLogger<PurchaseFinalizer>();
  std::set<std::string> _restoring;                 // products whose check runs or waits for its time
  std::map<std::string, std::string> _rewardedIds;  // the payment of each product that is accepted and not granted yet
  std::deque<Ref<ShopProduct>> _restored;
  std::set<Ref<ShopProduct>> _onlyToShow;  // those of them that are granted already
};

}  // namespace Features::Payments
