/*
 * Turns the wedges of a wheel into rewards for the player's latest level, settles the winner and
 * later pays it. UpdateData has to run first: it rebuilds the descriptions for the views and keeps
 * the winner's rewards in _prize. GetLastRewardData and CollectReward then work from _prize alone.
 */
#include "store/wheel/LuckyWheelRewardsController.h"

#include "common/random/WeightedPick.h"
#include "common/rewards/Sku.h"
#include "common/rewards/SkuChange.h"
#include "common/rewards/Transactions.h"
#include "store/wheel/LuckyWheelConfigs.h"

namespace Features::LuckyWheel {

void LuckyWheelRewardsController::UpdateData(const Common::LuckyWheelConfigDataBase& config,
                                             std::optional<int> winIndex) {
  std::vector<int> weights;
  for (auto& wedge : config.Wedges) weights.push_back(wedge.Weight);
  // A draw gives a position in Wedges, yet the prize is matched by WedgeIndex below, so the two
  // must agree. If the wedge at position 3 carried index 4, a draw of 3 would match nothing and
  // leave the previous _prize in place.
  _winIndex = winIndex ? *winIndex : Common::GetRandomPositiveIndex(*_use.Random, weights);

  int levelCost = _use.LevelCost->GetLastLevelCostInCredits();
  _descriptions.clear();
  for (auto& wedge : config.Wedges) {
    auto rewards = Common::GetRewardsData(wedge.Rewards, levelCost, Rounding);
    // Done before the description and the prize are taken from these rewards, so both hold the
    // same credits.
    if (!_use.PowerUps->IsEnabledPowerUpsFeature()) Common::ConvertPowerUpsToCredits(rewards, levelCost);
    _descriptions.push_back(
        {Common::GetRewardsDictionary(rewards, levelCost, Rounding), wedge.WedgeMode == LuckyWheelConsts::WedgeBlack});
    if (wedge.WedgeIndex == _winIndex) _prize = rewards;
  }
}

std::vector<Common::RewardListData> LuckyWheelRewardsController::GetLastRewardData() const {
  return Common::GetRewardListData(Common::GetRewardsDataDictionary(_prize));
}

void LuckyWheelRewardsController::CollectReward(CancellationToken coinsWait) const {
  Ref<Common::IReward> prize = std::make_shared<Common::RewardContainer>(_prize, Rounding);
  _use.Finance->Process(prize, Common::SkuChangeSource::LuckyWheel, false);
  _use.Meters->Update(Common::RewardSkuId::Credits,
                      {std::move(coinsWait), false, LuckyWheelConsts::CoinsAnimationDuration});
  if (_prize.TurboHarvest > 0) _use.HarvestTimer->SetHarvestReady();
}

}  // namespace Features::LuckyWheel
