#pragma once
#include "farm/deco/service/DecoClaims.h"
#include "farm/deco/service/DecoStoreNetworkModule.h"

namespace Features::Deco {

/// The one way to the store's service. Keeps the stored state current. A failure is no exception: it stands in the
/// package. It grants nothing; that is up to DecoPrizes.
class DecoStoreService : public Object {
 public:
  DecoStoreService(Ref<IDecoStoreNetworkModule> network, Ref<StoreStateRepository> state, Ref<DecoClaims> claims);

  /// Also after a claimed prize of an ended event, when the status stays the same.
  Event<> StatusChanged;
  Common::DecoStoreStatus Status() const { return _status; }

  /// Without an answer the stored state counts. An answer that was overtaken by a purchase, a claim or a won level is
  /// dropped.
  Task<StatePackage> GetState(CancellationToken token);
  /// An item that the server has sold already, so after a lost answer, counts as bought.
  Task<PurchasePackage> Purchase(std::int32_t decoId, CancellationToken token);
  Task<ClaimPackage> ClaimMilestone(Common::DecoStorePendingPrizeData prize, CancellationToken token);
  /// Without an id the ended event is closed without a prize.
  Task<ClaimPackage> ClaimExchangePrize(std::optional<std::int32_t> prizeId, CancellationToken token);

  const std::string& LastPurchaseSourceUid() const { return _lastPurchaseSourceUid; }

 private:
  using DecoStoreStatus = Common::DecoStoreStatus;
  void SetStatus(DecoStoreStatus status, bool forceNotify = false);
  void Store(const Ref<StoreState>& state);

  Ref<IDecoStoreNetworkModule> _network;
  Ref<StoreStateRepository> _state;
  Ref<DecoClaims> _claims;
  Ref<ILogger> _logger = GetLogger<DecoStoreService>();
  std::string _lastPurchaseSourceUid;
  DecoStoreStatus _status = DecoStoreStatus::None;
  int _changes = 0;  // of the stored state, by any code
  Subscription _updates;
};

}  // namespace Features::Deco
