/*
 * Reads the crate configuration from JSON and answers how many stars a crate costs, how many picks
 * it gives and which prizes a mini-game has. Parse checks and sorts the prizes once, so a later
 * draw only chooses a list. IsValid looks at the sizes, which Parse leaves unchecked apart from
 * the number of prizes. Star counts depend on the crop's number of levels.
 */
#include "farm/crop-master/rules/CropMasterConfig.h"

#include <fmt/format.h>

#include <map>
#include <ranges>

#include "base/Errors.h"
#include "common/player/world/GameConstants.h"
#include "common/random/WeightedPick.h"
#include "common/rewards/RewardKinds.h"

namespace Features::CropMaster {

void PickReward::Describe(Fields<PickReward>& f) {
  f("Type", &PickReward::TypeName);
  f("Value", &PickReward::Value);
  f("Index", &PickReward::Index);
}
void MiniGamePickRewardProbabilityConfig::Describe(Fields<MiniGamePickRewardProbabilityConfig>& f) {
  f("Probability", &MiniGamePickRewardProbabilityConfig::Probability);
  f("Rewards", &MiniGamePickRewardProbabilityConfig::Rewards);
}
void MiniGamePickRewardLevelRangeConfig::Describe(Fields<MiniGamePickRewardLevelRangeConfig>& f) {
  f("ProbabilityConfigs", &MiniGamePickRewardLevelRangeConfig::ProbabilityConfigs);
  f("StartLevel", &MiniGamePickRewardLevelRangeConfig::StartLevel);
  f("EndLevel", &MiniGamePickRewardLevelRangeConfig::EndLevel);
}
void CropMasterConfig::Describe(Fields<CropMasterConfig>& f) {
  f("minigameConfigs", &CropMasterConfig::MiniGameConfigs);
  f("startCropIndex", &CropMasterConfig::StartCrop);
  f("starsThresholds", &CropMasterConfig::StarsThresholds);
  f("minigamePicks", &CropMasterConfig::MiniGamePicks);
}

static Common::RewardType PrizeOf(const std::string& name) {
  auto type = FromText<Common::RewardType>(name);
  // The name must come back unchanged from its type, and the type must have a known reward id;
  // otherwise the configuration is refused.
  if (!type || ToText(*type) != name || Common::ToRewardSkuId(*type) == Common::RewardSkuId::Undefined) {
    throw Error(name + " is not supported");
  }
  return *type;
}

CropMasterConfig CropMasterConfig::Parse(const std::string& text) {
  constexpr int kRewardCount = CropMasterMiniGameConstants::MaxPicks;
  auto config = ParseJson<CropMasterConfig>(text);
  for (auto& range : config.MiniGameConfigs) {
    for (auto& [probability, rewards] : range.ProbabilityConfigs) {
      // Every list needs a prize for each possible pick, even if most players have fewer.
      if (int(rewards.size()) < kRewardCount) {
        throw JsonError(
            fmt::format("Expected to receive {} rewards objects but only {} was found.", kRewardCount, rewards.size()));
      }
      // Sorts by Index, and prizes with equal indexes keep their order from the text: 2, 0, 1
      // becomes 0, 1, 2. The list keeps its size, so the copy fits back into it.
      std::multimap<int, PickReward> ordered;
      for (auto& reward : rewards) {
        reward.Type = PrizeOf(reward.TypeName);
        ordered.emplace(reward.Index, reward);
      }
      std::ranges::copy(ordered | std::views::values, rewards.begin());
    }
  }
  return config;
}

bool CropMasterConfig::IsValid() const {
  auto hasRewards = [](auto& list) { return !list.Rewards.empty(); };
  auto isFilled = [&](auto& range) {
    return !range.ProbabilityConfigs.empty() && std::ranges::all_of(range.ProbabilityConfigs, hasRewards);
  };
  // Both lists are read by crate index, so a wrong length would make the lookups fail.
  return !MiniGameConfigs.empty() && std::ranges::all_of(MiniGameConfigs, isFilled) &&
         StarsThresholds.size() == CrateCount && MiniGamePicks.size() == CrateCount;
}

int CropMasterConfig::GetStarsForCrate(CrateType crate, Common::CropType crop) const {
  // Comes first, so an unknown crop throws even for the locked crate.
  int cap = GetCapNumberOfStarsInCrop(crop);
  if (crate == CrateType::LockedWooden) return 0;
  if (crate == CrateType::PerfectDiamond) return cap;
  // With 15 levels the cap is 45 stars, and a threshold of 30 percent gives 13.5, so 14.
  return int(std::round(StarsThresholds.at(size_t(crate)) * float(cap) / 100));  // halves away from zero
}

int CropMasterConfig::GetPicksForCrate(CrateType crate) const {
  // A perfect diamond crate reads the diamond's entry, as the list has none for it.
  return crate == CrateType::LockedWooden ? 0 : MiniGamePicks.at(size_t(GetVisualCrateType(crate)));
}

const std::vector<PickReward>* CropMasterConfig::DrawMiniGameRewards(Common::MainMapLevelNumber level,
                                                                     IRandom& random) const {
  // Both ends belong to the range, and where ranges overlap the first one wins.
  auto range = std::ranges::find_if(
      MiniGameConfigs, [&](auto& levels) { return levels.StartLevel <= level && level <= levels.EndLevel; });
  if (range == MiniGameConfigs.end()) return nullptr;
  std::vector<int> weights;
  // Weights are whole hundredths: 0.25 becomes 25, while 0.004 becomes 0. Negative values count as
  // 0.
  for (auto& list : range->ProbabilityConfigs) weights.push_back(std::max(0, int(list.Probability * 100)));
  int drawn = Common::GetRandomPositiveIndex(random, weights);
  // The pointer leads into this configuration, so it mustn't outlive it.
  return drawn < 0 ? nullptr : &range->ProbabilityConfigs[size_t(drawn)].Rewards;
}

int GetNumberOfLevelsInCrop(Common::CropType crop) {
  // The last integrated crop still counts; anything beyond is refused before it can index the
  // table.
  if (int(crop) < 0 || int(crop) > Common::GameConstants::GetLastIntegratedCrop()) {
    throw ArgumentOutOfRange("cropIndex", "There is no crop " + std::to_string(int(crop)));
  }
  return Common::GameConstants::ProgressLevelsPerCrop()[size_t(crop)];
}

}  // namespace Features::CropMaster
