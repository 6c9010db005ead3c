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
                                                          Common::SkuChangeSource source, CancellationToken token,
                                                          bool shouldMetersCount) {
  using enum RewardCollectResult;
  auto turn = co_await _turn.Enter(token);
  auto askedBefore = _use.Record->Get()->UnansweredRewards;
  std::erase_if(prizes, [&, record = _use.Record->Get()](auto& prize) {
    return !HasPrize(record->RewardsToCollect, prize.RewardId) && !HasPrize(askedBefore, prize.RewardId);
  });
  if (prizes.empty()) co_return Collected{{.IsCompleted = true}, {}, true};  // another call has brought them
  auto run = _use.Data->EventConfig();
  // One whose earlier answer was lost may have been paid all the same, so it is asked for again.
  auto forgetRefused = [&](std::vector<CollectableReward> refused) {
    std::erase_if(refused, [&](auto& prize) { return HasPrize(askedBefore, prize.RewardId); });
    Forget(refused, false);
  };
  Remember(prizes);
  if (!Common::TryStore(*_use.Record)) co_return Collected{{.IsUnanswered = true}};
  std::vector<std::int32_t> ids;
  for (auto& prize : prizes) ids.push_back(prize.RewardId);
  auto package =
      co_await _use.Network->CollectReward(_use.Data->CacheData(), ids, GetLinkedToken(token, _player.Token()));
  Http::LogNetworkPackage(*_logger, package);
  bool isRepeated = package.Meta.RequestAttemptsCount > 1;  // an attempt without an answer may have been paid
  if (!package.IsSuccess()) {
    bool isRefused = package.HasServerError() && !isRepeated;
    if (isRefused) forgetRefused(prizes);
    co_return Collected{{.IsUnanswered = !isRefused}};
  }

  Collected collected{{.IsCompleted = true}};
  std::vector<CollectableReward> failed, settled;
  std::vector<std::string> receipts;
  _use.Data->UpdateConfig(*package.Response);  // its dice don't include those that are paid below
  for (auto& prize : prizes) {
    auto& answers = package.Response->RewardResults;
    auto answer = std::ranges::find(answers, prize.RewardId, &CollectRewardResultData::RewardId);
    auto result = answer == answers.end() ? NOT_FOUND : answer->CollectResult;
    (result == FAILED ? failed : settled).push_back(prize);

    auto receipt = fmt::format("dice/{}/{}", run ? run->StartTs : 0, prize.RewardId);
    bool isAskedAgain = HasPrize(askedBefore, prize.RewardId) || isRepeated;
    bool isLate = result == ALREADY_COLLECTED && isAskedAgain;
    if ((result == REWARDED || isLate) && !Common::HasReceipt(*_use.Player->Get(), receipt)) {
      Common::Update(*_use.Player, [&](auto& player) { Common::AddReceipt(player, receipt); });
      if (!answer->Rewards.empty()) prize.Rewards = answer->Rewards;
      Pay(prize.Rewards, source, shouldMetersCount);
      collected.Paid.push_back(prize);
      receipts.push_back(receipt);
    } else if (result == ALREADY_COLLECTED) {
      collected.HasPaidBefore = true;
    } else {
      _logger->Information("Can't collect reward with id=" + std::to_string(prize.RewardId));
    }
  }
  _use.Save->RequestSave(true);
  Forget(settled, true);
  forgetRefused(failed);
  if (!Common::TryStore(*_use.Record)) co_return collected;
  Common::Update(*_use.Player, [&](auto& player) {  // no longer needed, and the list keeps only the latest
    for (auto& receipt : receipts) Common::RemoveReceipt(player, receipt);
  });
  co_return collected;
}

void DiceQuestPrizes::Pay(const std::vector<Common::RewardListData>& rewards, Common::SkuChangeSource source,
                          bool shouldMetersCount) {
  auto goods = Convert(rewards);
  std::erase_if(goods, [](auto& reward) {  // the server counts the keys itself
    return reward->Kind == Common::RewardSkuId::DiceQuestKey || reward->Kind == Common::RewardSkuId::Undefined;
  });
  Ref<Common::IReward> all = std::make_shared<Common::RewardListContainer>(goods);
  if (!goods.empty()) _use.Finance->Process(all, source, shouldMetersCount);
}

}  // namespace Features::DiceQuest
