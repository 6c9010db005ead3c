#include "playfield/finish/BoneRewards.h"

#include "common/rewards/RewardKinds.h"
#include "ecs/PlayField.h"
#include "ecs/components/Obstacles.h"

namespace Features::Playfield::Extensions {

using Common::RewardSkuId;
using Common::RewardType;

static RewardSkuId KindOf(RewardType type) {
  bool isCredits = type == RewardType::COINS || type == RewardType::DOUBLE_CREDITS;  // bones never pay them
  return isCredits ? RewardSkuId::Undefined : Common::ToRewardSkuId(type);
}

Ref<Common::IReward> GetRewardFromSamsTreat(const PlayFieldEntity& bonesReward) {
  auto& reward = bonesReward.bonesReward();
  auto kind = KindOf(reward.Type);
  if (kind == RewardSkuId::Undefined) return nullptr;
  return std::make_shared<Common::RewardWithAmount>(kind, reward.Quantity);
}

std::vector<Data::SamsTreat::ResultBoneReward> GetResultBoneRewards(PlayFieldContext& playField) {
  std::vector<Data::SamsTreat::ResultBoneReward> results;
  for (auto& reward : playField.GetGroup(PlayFieldMatcher::BonesReward)) {
    auto& [type, quantity, bones] = reward.bonesReward();
    results.push_back({type, quantity, bones, reward.isCollectedOnPreviousSession(), reward.isCollected()});
  }
  return results;
}

}  // namespace Features::Playfield::Extensions
