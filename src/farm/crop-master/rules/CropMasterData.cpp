/*
 * Works out which crate a number of stars earns, how many picks it gives and which mini-game prize
 * lies at a place.
 */
#include "farm/crop-master/rules/CropMasterData.h"

#include <algorithm>

namespace Features::CropMaster {

CrateType ProgressionConfig::GetCrateByStars(int stars) const {
  // Goes from the best crate down, so the first threshold reached wins: with 0, 10 and 20, 15
  // stars give crate 1.
  for (int crate = kCrateTypes - 1; crate > 0; --crate) {
    if (stars >= StarsThresholds[size_t(crate)]) return CrateType(crate);
  }
  return CrateType::LockedWooden;
}

int CropProgressionData::GetPicksForCrate(CrateType crate) const {
  int picks = ProgressionConfig.PicksOf(crate);
  // Extra picks add to a crate that has some, but never open one without.
  return picks == 0 ? 0 : std::min(picks + SupportExtraPicks, CropMasterMiniGameConstants::MaxPicks);
}

int MiniGameData::GetUserPicks() const { return int(std::ranges::count_if(Rewards, &MiniGameReward::IsPicked)); }

const MiniGameReward* MiniGameData::FindReward(int place) const {
  auto found = std::ranges::find(Rewards, place, &MiniGameReward::PickIndex);
  // Points into Rewards, or is null when no prize has that place.
  return found == Rewards.end() ? nullptr : &*found;
}

CrateType GetVisualCrateType(CrateType crate) { return std::min(crate, CrateType::Diamond); }
CrateType GetNextVisualCrate(CrateType crate) { return GetVisualCrateType(CrateType(int(crate) + 1)); }

}  // namespace Features::CropMaster
