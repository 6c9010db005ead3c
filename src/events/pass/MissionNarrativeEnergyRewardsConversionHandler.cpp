#include "events/pass/MissionNarrativeEnergyRewardsConversionHandler.h"

#include "common/rewards/RewardValue.h"
#include "events/pass/MissionRules.h"

namespace Features::Missions {

using namespace Common;

static int NarrativeAmountOf(const MissionList& missions) {
  int sum = 0;
  for (auto& mission : missions) sum += GetRewardValue(mission->RewardsList, RewardSkuId::NarrativeEnergy);
  return sum;
}

static void ConvertNarrativeEnergy(RegularMissionDto& mission) {
  auto& rewards = mission.RewardsList;
  auto find = [&](RewardSkuId kind) { return std::ranges::find(rewards, kind, [](auto& each) { return each->Kind; }); };
  if (find(RewardSkuId::MissionPoints) == rewards.end() || find(RewardSkuId::NarrativeEnergy) == rewards.end()) return;
  int points = GetRewardValue(rewards, RewardSkuId::MissionPoints);
  for (auto& [key, reward] : mission.RewardsDto) {
    if (FromText<SkuId>(key) == SkuId::NarrativeEnergy) points += reward.SkuData.MissionPoints;
  }
  rewards.erase(find(RewardSkuId::MissionPoints));
  rewards.erase(find(RewardSkuId::NarrativeEnergy));
  rewards.push_back(std::make_shared<RewardWithAmount>(RewardSkuId::MissionPoints, points));
}

void MissionNarrativeEnergyRewardsConversionHandler::CalculateNarrativeRewardsToRemove(const MissionList& active,
                                                                                       const MissionList& next) {
  int inNext = NarrativeAmountOf(next);
  int excess = std::max(NarrativeAmountOf(active) + inNext + _energy->EnergyBalance() - _energy->EnergyCap(), 0);
  _puzzlesToRemoveInNextMissions = std::min(excess, inNext);
  _puzzlesToRemoveInActiveMissions = excess - _puzzlesToRemoveInNextMissions;
}

void MissionNarrativeEnergyRewardsConversionHandler::ProcessNarrativeRewards(RegularMissionDto& mission,
                                                                             bool isActive) {
  bool takesEnergy = _narrative && _narrative->IsFeatureLoaded() && _narrative->TimeToEndSeconds() > 0 &&
                     _energy->EnergyBalance() < _energy->EnergyCap();
  if (!takesEnergy) return ConvertNarrativeEnergy(mission);
  int& toRemove = isActive ? _puzzlesToRemoveInActiveMissions : _puzzlesToRemoveInNextMissions;
  if (toRemove > 0 && GetRewardValue(mission.RewardsList, RewardSkuId::NarrativeEnergy) > 0) {
    ConvertNarrativeEnergy(mission);
    --toRemove;
  }
}

}  // namespace Features::Missions
