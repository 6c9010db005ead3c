#include "farm/deco/service/DecoStoreNetworkModule.h"

namespace Features::Deco {

static constexpr int DecoEventSyncTimeoutMs = 2000;

template <class TPackage, class F>
Task<TPackage> DecoStoreNetworkModule::WhenSynced(F call, CancellationToken token) {
  bool areSent = co_await Common::WaitUntilSync(
      _events, {"deco_currency_update", "deco_coupon_recevied", "deco_item_recevied"}, token, DecoEventSyncTimeoutMs);
  if (!areSent) {
    co_return TPackage::OfClientError(std::make_exception_ptr(GameEventStreamNotSyncException(
        "Failed to sync GameEventStream with previous deco collection request. Current request was skipped")));
  }
  co_return co_await call(token);
}

Task<StatePackage> DecoStoreNetworkModule::GetState(CancellationToken token) {
  return WhenSynced<StatePackage>([this](CancellationToken t) { return Get<StoreState>("state", t); }, token);
}

Task<ClaimPackage> DecoStoreNetworkModule::ClaimMilestone(std::int32_t pendingPrizeId, CancellationToken token) {
  return WhenSynced<ClaimPackage>(
      [this, pendingPrizeId](CancellationToken t) {
        return Post("claim-milestone-prize", DecoStoreClaimPrizeRequest{pendingPrizeId}, t);
      },
      token);
}

Task<ClaimPackage> DecoStoreNetworkModule::ClaimExchangePrize(DecoStoreClaimPrizeRequest request,
                                                              CancellationToken token) {
  return WhenSynced<ClaimPackage>(
      [this, request](CancellationToken t) { return Post("claim-exchange-prize", request, t); }, token);
}

Task<PurchasePackage> DecoStoreNetworkModule::Purchase(std::int32_t decoId, CancellationToken token) {
  return WhenSynced<PurchasePackage>(
      [this, decoId](CancellationToken t) { return Post<StoreState>("purchase", DecoStorePurchaseRequest{decoId}, t); },
      token);
}

}  // namespace Features::Deco
