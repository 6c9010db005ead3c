#include "events/dice/service/DiceQuestNetwork.h"

namespace Features::DiceQuest {

using Http::HttpMethod;

void DiceQuestConfigResponse::Describe(Fields<DiceQuestConfigResponse>& f) {
  f("modified", &DiceQuestConfigResponse::Modified);
  f("eventConfig", &DiceQuestConfigResponse::EventConfig);
}
void DiceQuestCurrentTaskConfigResponse::Describe(Fields<DiceQuestCurrentTaskConfigResponse>& f) {
  f("modified", &DiceQuestCurrentTaskConfigResponse::Modified);
  f("currentTaskConfig", &DiceQuestCurrentTaskConfigResponse::CurrentTaskConfig);
}
void DiceQuestStateResponse::Describe(Fields<DiceQuestStateResponse>& f) {
  f("eventConfigResponse", &DiceQuestStateResponse::EventConfigResponse);
  f("currentTaskConfigResponse", &DiceQuestStateResponse::CurrentTaskConfigResponse);
  f("userDiceState", &DiceQuestStateResponse::UserDiceState);
  f("rewardsToCollect", &DiceQuestStateResponse::RewardsToCollect);
}
void CollectRewardResultData::Describe(Fields<CollectRewardResultData>& f) {
  f("rewardId", &CollectRewardResultData::RewardId);
  f("collectResult", &CollectRewardResultData::CollectResult);
  f("rewards", &CollectRewardResultData::Rewards);
}
void DiceQuestCollectResponse::Describe(Fields<DiceQuestCollectResponse>& f) {
  f.Base<DiceQuestStateResponse>();
  f("rewardResults", &DiceQuestCollectResponse::RewardResults);
}

void DiceQuestRequestConfig::Describe(Fields<DiceQuestRequestConfig>& f) {
  f("DiceQuestRequestAttemptTimeout", &DiceQuestRequestConfig::AttemptTimeout);
  f("DiceQuestRequestFullTimeout", &DiceQuestRequestConfig::FullTimeout);
}

Http::UriQueryBuilder DiceQuestNetworkModule::ToQuery(std::string_view path,
                                                      const DiceQuestConfigHashes& hashes) const {
  return Http::UriQueryBuilder(UrlOf(path))
      .AppendArgument("eventConfigHash", hashes.EventConfigHash)
      .AppendArgument("taskConfigHash", hashes.TaskConfigHash);
}

Task<DiceQuestNetworkModule::StatePackage> DiceQuestNetworkModule::UpdateState(DiceQuestConfigHashes hashes,
                                                                               CancellationToken token) {
  if (!co_await Common::WaitUntilSync(_events, {"balance_update_dice"}, token)) {
    co_return StatePackage::OfNoResponse(
        "Failed to sync GameEventStream with before dice request. Dice request was skipped");
  }
  co_return co_await Call<DiceQuestStateResponse>(HttpMethod::Get, ToQuery("state", hashes), token);
}

Task<DiceQuestNetworkModule::StatePackage> DiceQuestNetworkModule::Activate(DiceQuestConfigHashes hashes,
                                                                            CancellationToken token) {
  return Call<DiceQuestStateResponse>(HttpMethod::Post, ToQuery("activate", hashes), std::move(token));
}

Task<DiceQuestNetworkModule::StatePackage> DiceQuestNetworkModule::Throw(DiceQuestConfigHashes hashes,
                                                                         std::string idempotencyId,
                                                                         CancellationToken token) {
  auto query = ToQuery("throw", hashes).AppendArgument("idempotencyId", idempotencyId);
  return Call<DiceQuestStateResponse>(HttpMethod::Post, query, std::move(token));
}

Task<DiceQuestNetworkModule::CollectPackage> DiceQuestNetworkModule::CollectReward(DiceQuestConfigHashes hashes,
                                                                                   std::vector<std::int32_t> rewardIds,
                                                                                   CancellationToken token) {
  auto query = ToQuery("collect", hashes).AppendArgument("rewardIds", rewardIds);
  return Call<DiceQuestCollectResponse>(HttpMethod::Post, query, std::move(token));
}

}  // namespace Features::DiceQuest
