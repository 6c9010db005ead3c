#pragma once
#include "common/analytics/IGameEventStream.h"
#include "farm/deco/service/DecoMessages.h"
#include "net/http/INetworkHttpClient.h"

namespace Features::Deco {

struct IDecoStoreNetworkModule {
  virtual ~IDecoStoreNetworkModule() = default;
  virtual Task<StatePackage> GetState(CancellationToken token) = 0;
  virtual Task<ClaimPackage> ClaimMilestone(std::int32_t pendingPrizeId, CancellationToken token) = 0;
  virtual Task<ClaimPackage> ClaimExchangePrize(DecoStoreClaimPrizeRequest request, CancellationToken token) = 0;
  virtual Task<PurchasePackage> Purchase(std::int32_t decoId, CancellationToken token) = 0;
};

/// A call that wasn't sent, because the service doesn't yet know what the player has won.
class GameEventStreamNotSyncException : public Error {
  using Error::Error;
};

/// The service counts currency, coupons and items from events, so every call waits until it has all of them.
class DecoStoreNetworkModule : public Http::NetworkModuleBase, public IDecoStoreNetworkModule {
 public:
  DecoStoreNetworkModule(Ref<Http::INetworkHttpClient> client, Ref<Common::ServerSideInfo> server,
                         Ref<Common::IGameEventStream> events)
      : NetworkModuleBase(std::move(client), server, "brm-deco-store-service/public/v1"), _events(std::move(events)) {}

  Task<StatePackage> GetState(CancellationToken token) override;
  Task<ClaimPackage> ClaimMilestone(std::int32_t pendingPrizeId, CancellationToken token) override;
  Task<ClaimPackage> ClaimExchangePrize(DecoStoreClaimPrizeRequest request, CancellationToken token) override;
  Task<PurchasePackage> Purchase(std::int32_t decoId, CancellationToken token) override;

 private:
  template <class TPackage, class F>
  Task<TPackage> WhenSynced(F call, CancellationToken token);

  Ref<Common::IGameEventStream> _events;
};

}  // namespace Features::Deco
