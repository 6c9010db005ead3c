#include "farm/season/api/FarmPrizes.h"

#include <fmt/format.h>

#include "session/bonuses/api/Receipts.h"

namespace Features::Farm {

Common::RewardList FarmPrizes::Convert(const std::vector<Common::RewardListData>& rewards) const {
  return Common::GetRewards(rewards, _use.LevelCost->GetLastLevelCostInCredits());
}

std::string FarmPrizes::ReceiptOf(const SeasonProgress& season, std::string_view prize) {
  return fmt::format("farm/{}/{}/{}/{}", season.SeasonId, season.SeasonEndDateMs, season.RecompletionLoopCount, prize);
}

Ref<FarmEndChapterRewardData> FarmPrizes::UnclaimedRewardOf(const SeasonProgress& season) {
  auto& chapter = season.CurrentChapter;
  if (!chapter || chapter->State == Common::FarmChapterState::Completed) return nullptr;
  if (!std::ranges::all_of(chapter->Tasks, IsBuilt)) return nullptr;
  auto reward = std::make_shared<FarmEndChapterRewardData>();
  reward->SeasonId = season.SeasonId;
  reward->ChapterId = chapter->ChapterId;
  reward->RecompletionLoopCount = season.RecompletionLoopCount;
  reward->BiEventSourceUuid = season.BiEventSourceUuid;
  reward->CompleteRewards = chapter->CompleteRewards;
  reward->TotalTasks = int(chapter->Tasks.size());
  reward->Receipt = ReceiptOf(season, std::to_string(chapter->ChapterId));
  return reward;
}

bool FarmPrizes::IsPaid(const std::string& receipt) const { return HasReceipt(*_use.Player->Get(), receipt); }

bool FarmPrizes::GrantOnce(Common::RewardList rewards, const std::string& receipt, Common::SkuChangeSource source) {
  if (!receipt.empty()) {  // the records of older versions have none
    if (IsPaid(receipt)) return false;
    Update(*_use.Player, [&](auto& player) { AddReceipt(player, receipt); });
  }
  Ref<Common::IReward> all = std::make_shared<Common::RewardListContainer>(std::move(rewards));
  _use.Finance->Process(all, source, false);
  _use.Save->RequestSave(true);
  return true;
}

}  // namespace Features::Farm
