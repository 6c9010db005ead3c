#pragma once
#include "assets/provider/IAssetProvider.h"
#include "farm/deco/service/DecoStoreNetworkModule.h"

namespace Features::Deco {

/// What the store's service is to answer while there is none.
struct DecoStoreConfigScriptableObject {
  enum class MockErrorType { None, Client, Server };
  float ResponseDelay = 0;  ///< seconds
  MockErrorType ErrorOnPurchase{}, ErrorOnClaimMilestone{}, ErrorOnExchange{};
  std::int32_t ErrorCodeOnPurchase = 0, ErrorCodeOnClaimMilestone = 0, ErrorCodeOnExchange = 0;
  std::int32_t DecoItemProgressCost = 10;  ///< points for each item
  Ref<StoreState> StateResponse;
  static void Describe(Fields<DecoStoreConfigScriptableObject>& f);
};

/// For working on the store without its service: bind it in place of DecoStoreNetworkModule. It begins with the state
/// of the asset "DecoStoreMockConfig", sells its items, and fails where the asset says so.
class DecoStoreMockNetworkModule : public Object, public IDecoStoreNetworkModule, public IDisposable {
 public:
  using Config = DecoStoreConfigScriptableObject;
  static constexpr auto DecoStoreMockConfigKey = "DecoStoreMockConfig";
  explicit DecoStoreMockNetworkModule(Ref<Common::IAssetProvider> assetProvider)
      : _assetProvider(std::move(assetProvider)) {}

  Task<StatePackage> GetState(CancellationToken token) override;
  Task<ClaimPackage> ClaimMilestone(std::int32_t pendingPrizeId, CancellationToken token) override;
  Task<ClaimPackage> ClaimExchangePrize(DecoStoreClaimPrizeRequest request, CancellationToken token) override;
  Task<PurchasePackage> Purchase(std::int32_t decoId, CancellationToken token) override;
  void Dispose() override { _assetProvider->Dispose(); }

 private:
  Task<> Load(CancellationToken token);
  Task<> Wait(CancellationToken token) const;
  void AddProgress();

  Ref<Common::IAssetProvider> _assetProvider;
  Ref<const Config> _config;
  Ref<StoreState> _state;  // shared with the callers that get it: a claimed prize is taken out there
  std::int32_t _nextPrizeId = 0;
};

}  // namespace Features::Deco
