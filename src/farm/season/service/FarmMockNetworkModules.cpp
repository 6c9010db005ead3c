#include "farm/season/service/FarmMockNetworkModules.h"

#include "base/Fields.h"

namespace Features::Farm {

using MockConfig = FarmConfigScriptableObject;
using MockModule = FarmSeasonProgressMockNetworkModule;

void FarmConfigScriptableObject::Describe(Fields<FarmConfigScriptableObject>& f) {
  f("SeasonProgressResponse", &MockConfig::SeasonProgressResponse);
  f("SeasonsHistoryResponse", &MockConfig::SeasonsHistoryResponse);
  f("CompleteTaskResponse", &MockConfig::CompleteTaskResponse);
  f("SetTaskSkinResponse", &MockConfig::SetTaskSkinResponse);
  f("ClaimChapterRewardsResponse", &MockConfig::ClaimChapterRewardsResponse);
  f("GemsExchangeResponse", &MockConfig::GemsExchangeResponse);
  f("DecoPlacementResponse", &MockConfig::DecoPlacementResponse);
}

template <class TRequest, class TResponse>
static Http::NetworkPackage<TRequest, TResponse> Success(TRequest request, Ref<TResponse> response) {
  return {{.HttpStatusCode = Http::NetworkHttpStatus::Ok, .HasValidResponse = response != nullptr},
          std::move(request),
          response};
}

template <class TRequest, class TResponse>
Task<Http::NetworkPackage<TRequest, TResponse>> MockModule::Answer(TRequest request,
                                                                   Ref<TResponse> MockConfig::* response,
                                                                   CancellationToken token) {
  if (!_farmConfig) _farmConfig = co_await _assetProvider->LoadAsync<MockConfig>(FarmMockConfigKey, token);
  co_return Success(std::move(request), (*_farmConfig).*response);
}

Task<ProgressPackage> MockModule::GetProgress(CancellationToken token) {
  return Answer(Http::NetworkEmptyRequest(), &MockConfig::SeasonProgressResponse, std::move(token));
}
Task<HistoryPackage> MockModule::GetHistory(CancellationToken token) {
  return Answer(Http::NetworkEmptyRequest(), &MockConfig::SeasonsHistoryResponse, std::move(token));
}
Task<CompleteTaskPackage> MockModule::CompleteTask(std::int32_t taskId, CancellationToken token) {
  return Answer(FarmCompleteTaskRequest{taskId}, &MockConfig::CompleteTaskResponse, std::move(token));
}
Task<SetSkinPackage> MockModule::SetSkin(std::int32_t taskId, std::int32_t skinId, CancellationToken token) {
  return Answer(FarmSetTaskSkinRequest{taskId, skinId}, &MockConfig::SetTaskSkinResponse, std::move(token));
}
Task<ClaimRewardsPackage> MockModule::ClaimChapterRewards(CancellationToken token) {
  return Answer(Http::NetworkEmptyRequest(), &MockConfig::ClaimChapterRewardsResponse, std::move(token));
}
Task<RecompletePackage> MockModule::RecompleteSeason(CancellationToken) {
  co_return Success(Http::NetworkEmptyRequest(), std::make_shared<Http::NetworkEmptyResponse>());
}
Task<ExchangePackage> MockModule::ExchangeGems(CancellationToken token) {
  return Answer(Http::NetworkEmptyRequest(), &MockConfig::GemsExchangeResponse, std::move(token));
}
Task<DecoPlacePackage> MockModule::CompleteDecoPlacement(std::vector<std::int32_t> decoIds, CancellationToken token) {
  return Answer(FarmDecoPlaceRequest{std::move(decoIds)}, &MockConfig::DecoPlacementResponse, std::move(token));
}

Task<SetNamePackage> FarmFtueMockNetworkModule::ChangeFarmName(std::string, CancellationToken) {
  co_return Success(FarmSetNameRequest(), std::make_shared<Http::NetworkEmptyResponse>());
}

}  // namespace Features::Farm
