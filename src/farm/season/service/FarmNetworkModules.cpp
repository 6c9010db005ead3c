/*
 * Sends the farm's requests by short paths through the inherited Get and Post and hands back the
 * typed packages. Reading the progress and completing a task first wait for the gem events. If
 * these are not in sync, an alert goes out and the caller gets a package without response, with no
 * request made. The remaining calls start at once and pass on the task they are given without
 * awaiting it.
 */
#include "farm/season/service/FarmNetworkModules.h"

namespace Features::Farm {

static constexpr auto kSkippedRequest =
    "Failed to sync GameEventStream with before farm request. Farm request was skipped";

// Cancellation is checked before the result is used, so a call that was given up raises no alert
// and ends by exception instead of false.
Task<bool> FarmSeasonProgressNetworkModule::AreGemEventsSent(CancellationToken token) {
  bool areSent = co_await Common::WaitUntilSync(_use.Events, {"balance_update_gems"}, token);
  token.ThrowIfCancelled();
  if (!areSent) _use.Alerts->SendFarmUnsynchronizedUpdateAlert();
  co_return areSent;
}

Task<ProgressPackage> FarmSeasonProgressNetworkModule::GetProgress(CancellationToken token) {
  if (!co_await AreGemEventsSent(token)) co_return ProgressPackage::OfNoResponse(kSkippedRequest);
  // The check below can take validity away but not give it: SeasonId 0 makes a valid answer
  // invalid, while an invalid one stays so even with SeasonId 7. Response may be null and is
  // tested before it is read.
  auto package = co_await Get<Common::FarmSeasonProgressResponse>("progress", token);
  package.HasValidResponse &= package.Response && package.Response->SeasonId > 0;  // an empty answer names no season
  co_return package;
}

Task<HistoryPackage> FarmSeasonProgressNetworkModule::GetHistory(CancellationToken token) {
  return Get<FarmHistoryResponse>("history", std::move(token));
}

Task<CompleteTaskPackage> FarmSeasonProgressNetworkModule::CompleteTask(std::int32_t taskId, CancellationToken token) {
  // Nothing has been posted for taskId when this returns early.
  if (!co_await AreGemEventsSent(token)) co_return CompleteTaskPackage::OfNoResponse(kSkippedRequest);
  co_return co_await Post<FarmCompleteTaskResponse>("task/complete", FarmCompleteTaskRequest{taskId}, token);
}

Task<SetSkinPackage> FarmSeasonProgressNetworkModule::SetSkin(std::int32_t taskId, std::int32_t skinId,
                                                              CancellationToken token) {
  return Post<FarmSetTaskSkinResponse>("task/skin", FarmSetTaskSkinRequest{taskId, skinId}, std::move(token));
}

Task<ClaimRewardsPackage> FarmSeasonProgressNetworkModule::ClaimChapterRewards(CancellationToken token) {
  return Post<FarmClaimChapterRewardsResponse>("claim-rewards", std::move(token));
}

Task<RecompletePackage> FarmSeasonProgressNetworkModule::RecompleteSeason(CancellationToken token) {
  return Post("recomplete", std::move(token));
}

Task<ExchangePackage> FarmSeasonProgressNetworkModule::ExchangeGems(CancellationToken token) {
  return Post<FarmGemsExchangeResponse>("exchange", std::move(token));
}

Task<DecoPlacePackage> FarmSeasonProgressNetworkModule::CompleteDecoPlacement(std::vector<std::int32_t> decoIds,
                                                                              CancellationToken token) {
  // The ids are moved into the request, as this method owns its copy of the list.
  return Post<FarmDecoPlaceResponse>("deco/place", FarmDecoPlaceRequest{std::move(decoIds)}, std::move(token));
}

Task<SetNamePackage> FarmFtueNetworkModule::ChangeFarmName(std::string farmName, CancellationToken token) {
  return Post("farm-name", FarmSetNameRequest{std::move(farmName)}, std::move(token));
}

}  // namespace Features::Farm
