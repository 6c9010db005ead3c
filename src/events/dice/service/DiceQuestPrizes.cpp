#include "events/dice/service/DiceQuestPrizes.h"

#include <fmt/format.h>

#include "session/bonuses/api/Receipts.h"

namespace Features::DiceQuest {

static bool HasPrize(const std::vector<CollectableReward>& prizes, int id) {
  return std::ranges::find(prizes, id, &CollectableReward::RewardId) != prizes.end();
}

Common::RewardList DiceQuestPrizes::Convert(const std::vector<Common::RewardListData>& rewards) const {
  return Common::GetRewards(rewards, _use.LevelCost->GetLastLevelCostInCredits());
}

void DiceQuestPrizes::Remember(const std::vector<CollectableReward>& prizes) {
  Common::Update(*_use.Record, [&](DiceQuestData& record) {
    for (auto& prize : prizes) {
      if (!HasPrize(record.UnansweredRewards, prize.RewardId)) record.UnansweredRewards.push_back(prize);
    }
  });
}

void DiceQuestPrizes::Forget(const std::vector<CollectableReward>& prizes, bool arePaid) {
  auto isOne = [&](auto& prize) { return HasPrize(prizes, prize.RewardId); };
  Common::Update(*_use.Record, [&](DiceQuestData& record) {
    std::erase_if(record.UnansweredRewards, isOne);
    if (arePaid) std::erase_if(record.RewardsToCollect, isOne);
  });
}

Task<DiceQuestPrizes::Collected> DiceQuestPrizes::Collect(std::vector<CollectableReward> prizes,
                                                          Common::SkuChangeSource source, CancellationToken token) {
  Remember(prizes);
  std::vector<std::int32_t> ids;
  for (auto& prize : prizes) ids.push_back(prize.RewardId);
  auto package = co_await _use.Network->CollectReward(_use.Data->CacheData(), ids, token);
  Http::LogNetworkPackage(*_logger, package);
  if (!package.IsSuccess()) {
    if (package.HasServerError()) Forget(prizes, false);
    co_return Collected{{.IsUnanswered = !package.HasServerError()}};
  }

  Collected collected{{.IsCompleted = true}};
  auto& answers = package.Response->RewardResults;
  std::vector<CollectableReward> failed, settled;
  for (auto& prize : prizes) {
    auto answer = std::ranges::find(answers, prize.RewardId, &CollectRewardResultData::RewardId);
    bool hasFailed = answer != answers.end() && answer->CollectResult == RewardCollectResult::FAILED;
    (hasFailed ? failed : settled).push_back(prize);
  }
  _use.Data->UpdateConfig(*package.Response);  // its dice don't include those that are paid below
  for (auto& prize : settled) {
    for (auto& reward : Pay(prize, answers, source)) collected.Rewards.push_back(reward);
  }
  _use.Save->RequestSave(true);
  Forget(settled, true);
  Forget(failed, false);
  co_return collected;
}

Common::RewardList DiceQuestPrizes::Pay(const CollectableReward& prize,
                                        const std::vector<CollectRewardResultData>& answers,
                                        Common::SkuChangeSource source) {
  using enum RewardCollectResult;
  auto answer = std::ranges::find(answers, prize.RewardId, &CollectRewardResultData::RewardId);
  // One that was collected before without an answer has no receipt yet.
  if (answer == answers.end() || (answer->CollectResult != REWARDED && answer->CollectResult != ALREADY_COLLECTED)) {
    _logger->Information("Can't collect reward with id=" + std::to_string(prize.RewardId));
    return {};
  }
  auto config = _use.Data->EventConfig();
  auto receipt = fmt::format("dice/{}/{}", config ? config->StartTs : 0, prize.RewardId);
  if (Common::HasReceipt(*_use.Player->Get(), receipt)) return {};
  Common::Update(*_use.Player, [&](auto& player) { Common::AddReceipt(player, receipt); });

  auto rewards = Convert(answer->Rewards.empty() ? prize.Rewards : answer->Rewards);
  auto goods = rewards;
  std::erase_if(goods, [](auto& reward) {  // the server counts the keys itself
    return reward->Kind == Common::RewardSkuId::DiceQuestKey || reward->Kind == Common::RewardSkuId::Undefined;
  });
  Ref<Common::IReward> all = std::make_shared<Common::RewardListContainer>(goods);
  if (!goods.empty()) _use.Finance->Process(all, source, false);
  return rewards;
}

}  // namespace Features::DiceQuest
