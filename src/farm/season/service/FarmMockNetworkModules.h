#pragma once
#include "assets/provider/IAssetProvider.h"
#include "farm/season/service/FarmNetworkModules.h"

// For working on the farm without its service: bind these in place of the real modules. They know no rules, and give
// the answers of the asset "FarmMockConfig" whatever is asked.

namespace Features::Farm {

struct FarmConfigScriptableObject {
  Ref<Common::FarmSeasonProgressResponse> SeasonProgressResponse;
  Ref<FarmHistoryResponse> SeasonsHistoryResponse;
  Ref<FarmCompleteTaskResponse> CompleteTaskResponse;
  Ref<FarmSetTaskSkinResponse> SetTaskSkinResponse;
  Ref<FarmClaimChapterRewardsResponse> ClaimChapterRewardsResponse;
  Ref<FarmGemsExchangeResponse> GemsExchangeResponse;
  Ref<FarmDecoPlaceResponse> DecoPlacementResponse;
  static void Describe(Fields<FarmConfigScriptableObject>& f);
};

class FarmSeasonProgressMockNetworkModule : public Object, public IFarmSeasonProgressNetworkModule, public IDisposable {
 public:
  static constexpr auto FarmMockConfigKey = "FarmMockConfig";
  explicit FarmSeasonProgressMockNetworkModule(Ref<Common::IAssetProvider> assetProvider)
      : _assetProvider(std::move(assetProvider)) {}

  Task<ProgressPackage> GetProgress(CancellationToken token) override;
  Task<HistoryPackage> GetHistory(CancellationToken token) override;
  Task<CompleteTaskPackage> CompleteTask(std::int32_t taskId, CancellationToken token) override;
  Task<SetSkinPackage> SetSkin(std::int32_t taskId, std::int32_t skinId, CancellationToken token) override;
  Task<ClaimRewardsPackage> ClaimChapterRewards(CancellationToken token) override;
  Task<RecompletePackage> RecompleteSeason(CancellationToken token) override;
  Task<ExchangePackage> ExchangeGems(CancellationToken token) override;
  Task<DecoPlacePackage> CompleteDecoPlacement(std::vector<std::int32_t> decoIds, CancellationToken token) override;
  void Dispose() override { _assetProvider->Dispose(); }

 private:
  template <class TRequest, class TResponse>
  Task<Http::NetworkPackage<TRequest, TResponse>> Answer(TRequest request,
                                                         Ref<TResponse> FarmConfigScriptableObject::* response,
                                                         CancellationToken token);

  Ref<Common::IAssetProvider> _assetProvider;
  Ref<const FarmConfigScriptableObject> _farmConfig;
};

class FarmFtueMockNetworkModule : public Object, public IFarmFtueNetworkModule {
 public:
  Task<SetNamePackage> ChangeFarmName(std::string farmName, CancellationToken token) override;
};

}  // namespace Features::Farm
