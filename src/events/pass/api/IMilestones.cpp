/*
 * Gathers the rewards of milestones into flat lists and sums what their premium side holds. Every
 * function here goes through one collector that is told which sides to read, and the counts filter
 * its premium list by kind.
 */
#include "events/pass/api/IMilestones.h"

#include <algorithm>

namespace Features::Missions {

using Common::MilestoneData;
using Common::RewardList;
using Common::RewardSkuId;

// Takes the sides as pointers to members, and their order sets the order within a milestone: two
// milestones read premium first give premium 1, free 1, premium 2, free 2.
static RewardList RewardsOfSides(const MilestoneList& milestones,
                                 std::initializer_list<RewardList MilestoneData::*> sides) {
  RewardList rewards;
  for (auto& milestone : milestones) {
    for (auto side : sides) std::ranges::copy((*milestone).*side, std::back_inserter(rewards));
  }
  return rewards;
}

RewardList GetAllRewards(const MilestoneList& milestones) {
  return RewardsOfSides(milestones, {&MilestoneData::PremiumRewardsList, &MilestoneData::FreemiumRewardsList});
}

RewardList GetFreemiumRewards(const MilestoneList& milestones) {
  return RewardsOfSides(milestones, {&MilestoneData::FreemiumRewardsList});
}

RewardList GetPremiumRewards(const MilestoneList& milestones) {
  return RewardsOfSides(milestones, {&MilestoneData::PremiumRewardsList});
}

static int CountPremium(const MilestoneList& milestones, std::initializer_list<RewardSkuId> kinds) {
  int sum = 0;
  for (auto& reward : GetPremiumRewards(milestones)) {
    // Rewards that carry no amount fail the cast and add nothing, even if their kind is asked for.
    auto* counted = dynamic_cast<const Common::RewardWithAmount*>(reward.get());
    // Sums amounts, not entries: credits of 500 and 300 give 800.
    if (counted && std::ranges::count(kinds, reward->Kind)) sum += counted->Amount;
  }
  return sum;
}

int GetPurchaseCreditsCount(const MilestoneList& milestones) {
  return CountPremium(milestones, {RewardSkuId::Credits});
}

int GetPurchaseGemsCount(const MilestoneList& milestones) { return CountPremium(milestones, {RewardSkuId::Gems}); }

int GetPurchaseBoostersCount(const MilestoneList& milestones) {
  using enum RewardSkuId;
  // Different kinds go into one total, so 2 FreeWild and 1 FreeUndo count as 3.
  return CountPremium(milestones,
                      {FreeWild, FreePlus5, FreeUndo, FreeRoundsMode1, FreeRoundsMode2, FreeRoundsMode3, DoubleCredits,
                       PowerUpRemoveCards, PowerUpClearPlayables, PowerUpWildDrop, PowerUpRemoveValueChangers,
                       PowerUpRemoveCodeBreakers, PowerUpRemoveBombs, CropMasterExtraPicks});
}

}  // namespace Features::Missions
