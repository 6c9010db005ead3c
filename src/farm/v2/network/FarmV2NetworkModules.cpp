/*
 * Turns the second farm's actions into HTTP calls and offers a stand-alone source of progress for
 * development. Each real method builds a path relative to the farm service's address, adds a body
 * where there is one, and leaves sending and parsing to the base class. Ids that name the thing
 * acted on go into the path, while a chosen value goes into the body. The mock answers from an
 * asset instead, which it loads on the first request and keeps.
 */
#include "farm/v2/network/FarmV2NetworkModules.h"

#include <fmt/format.h>

namespace Features::FarmV2 {

PlainCall<FarmV2ProgressResponse> FarmV2NetworkModule::GetProgress(CancellationToken token) {
  return Get<FarmV2ProgressResponse>("progress", std::move(token));
}
// Names no response type, so the default empty response applies and the caller learns just whether
// the claim succeeded.
Call<FarmV2ClaimRewardsRequest> FarmV2NetworkModule::ClaimRewards(std::int32_t bonusId, CancellationToken token) {
  return Post("claim-rewards", FarmV2ClaimRewardsRequest{bonusId}, std::move(token));
}

Call<FarmV2SetNameRequest> FarmV2PermanentAreaNetworkModule::SetFarmName(std::string name, CancellationToken token) {
  // Put, not Post: the call sets a value, and repeating it with the same name gives the same
  // result.
  return Put("permanent/farm-name", FarmV2SetNameRequest{std::move(name)}, std::move(token));
}
PlainCall<FarmV2CompleteTutorialTaskResponse> FarmV2PermanentAreaNetworkModule::CompleteDeliveryBonusTask(
    int taskId, CancellationToken token) {
  // There is no body, as the task's id in the path says it all. Task 5 gives
  // "permanent/delivery-bonus-area/5/completion".
  return Post<FarmV2CompleteTutorialTaskResponse>(fmt::format("permanent/delivery-bonus-area/{}/completion", taskId),
                                                  std::move(token));
}
PlainCall<FarmV2PermanentAreaRevealResponse> FarmV2PermanentAreaNetworkModule::ConfirmUpgrade(int areaId, int upgradeId,
                                                                                              CancellationToken token) {
  // Shares its path with ChooseSkin up to the last part. Without "/activation" the request would
  // go to the skin choice.
  return Post<FarmV2PermanentAreaRevealResponse>(
      fmt::format("permanent/areas/{}/upgrades/{}/activation", areaId, upgradeId), std::move(token));
}
Call<FarmV2ChooseSkinRequest, FarmV2ChooseSkinResponse> FarmV2PermanentAreaNetworkModule::ChooseSkin(
    int areaId, int upgradeId, int skinId, CancellationToken token) {
  // For area 7, upgrade 2 and skin 3 the path is "permanent/areas/7/upgrades/2" and the body
  // {"skinId":3}. The order of the ids matters, since all three are plain ints and a swap would
  // still compile.
  return Post<FarmV2ChooseSkinResponse>(fmt::format("permanent/areas/{}/upgrades/{}", areaId, upgradeId),
                                        FarmV2ChooseSkinRequest{skinId}, std::move(token));
}

PlainCall<FarmV2CompleteSeasonTaskResponse> FarmV2SeasonAreaNetworkModule::CompleteTask(int chapterId, int taskId,
                                                                                        CancellationToken token) {
  // The chapter comes before the task: chapter 3 and task 12 give
  // "season/chapters/3/tasks/12/completion".
  return Post<FarmV2CompleteSeasonTaskResponse>(
      fmt::format("season/chapters/{}/tasks/{}/completion", chapterId, taskId), std::move(token));
}
PlainCall<FarmV2RecompletionResponse> FarmV2SeasonAreaNetworkModule::Recomplete(CancellationToken token) {
  // Needs no ids, so the path is fixed and the request has no body.
  return Post<FarmV2RecompletionResponse>("season/recompletion", std::move(token));
}
Call<FarmV2ExchangeRequest> FarmV2SeasonAreaNetworkModule::Exchange(int bonusId, CancellationToken token) {
  return Post("season/exchange", FarmV2ExchangeRequest{bonusId}, std::move(token));
}

Call<FarmV2ChooseDecoRequest, FarmV2ChooseDecoResponse> FarmV2HouseAreaNetworkModule::ChooseDeco(
    int placeholderId, int selectedDecoId, CancellationToken token) {
  // The placeholder is named by the path and the decoration by the body, so choosing again for the
  // same placeholder addresses the same resource.
  return Put<FarmV2ChooseDecoResponse>(fmt::format("permanent/house-area/placeholders/{}", placeholderId),
                                       FarmV2ChooseDecoRequest{selectedDecoId}, std::move(token));
}

PlainCall<FarmV2ProgressResponse> FarmV2MockNetworkModule::GetProgress(CancellationToken token) {
  // The asset is loaded once. Later calls answer from the kept config without waiting.
  if (!_config) {
    _config = co_await _assetProvider->LoadAsync<FarmV2MockConfigScriptableObject>(FarmV2MockConfigKey, token);
  }
  // An asset without a progress record gives status Ok but an invalid response, so callers have to
  // look at both.
  co_return {{.HttpStatusCode = Http::NetworkHttpStatus::Ok, .HasValidResponse = _config->ProgressResponse != nullptr},
             Http::NetworkEmptyRequest(),
             _config->ProgressResponse};
}

Call<FarmV2ClaimRewardsRequest> FarmV2MockNetworkModule::ClaimRewards(std::int32_t, CancellationToken) {
  // This method is no coroutine, so the exception leaves the call itself and not the awaiting of a
  // task.
  throw InvalidOperation("The mock of the second farm claims no rewards.");
}

}  // namespace Features::FarmV2
