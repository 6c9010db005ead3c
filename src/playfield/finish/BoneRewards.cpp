#include "playfield/finish/BoneRewards.h"

#include "ecs/PlayField.h"
#include "ecs/components/Obstacles.h"

namespace Features::Playfield::Extensions {

using Common::RewardSkuId;
using Common::RewardType;

static RewardSkuId KindOf(RewardType type) {
  switch (type) {
    case RewardType::UNDO: return RewardSkuId::FreeUndo;
    case RewardType::WILD: return RewardSkuId::FreeWild;
    case RewardType::FREE_LVL: return RewardSkuId::FreeRoundsMode1;
    case RewardType::PLUS_5: return RewardSkuId::FreePlus5;
    case RewardType::BOOSTER_WILD_DROP: return RewardSkuId::PowerUpWildDrop;
    case RewardType::BOOSTER_REMOVE_CARDS: return RewardSkuId::PowerUpRemoveCards;
    case RewardType::BOOSTER_WINDMILL: return RewardSkuId::PowerUpClearPlayables;
    case RewardType::BOOSTER_REMOVE_CODEBREAKER: return RewardSkuId::PowerUpRemoveCodeBreakers;
    case RewardType::BOOSTER_REMOVE_BOMB: return RewardSkuId::PowerUpRemoveBombs;
    case RewardType::BOOSTER_REMOVE_VALUE_CHANGER: return RewardSkuId::PowerUpRemoveValueChangers;
    default: return RewardSkuId::Undefined;
  }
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
