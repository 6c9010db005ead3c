#include "playfield/animals/BoneSystems.h"

#include "ecs/components/Obstacles.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/PlayfieldStates.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::SamsTreat {

void InitializeSamsTreatDataSystem::Initialize() {
  if (!_deal->RestoredBoneRewards) return;
  _playField->ReplaceBonesCollectedCount(0);
  int position = 0;
  for (auto& element : _deal->RestoredBoneRewards->Rewards) {
    auto& reward = _playField->CreateEntity();
    reward.AddBonesReward(Common::RewardType(element->RewardType), int(element->RewardsCount),
                          int(element->BonesCount));
    reward.AddBonesRewardPosition(Data::SamsTreat::BonesRewardPosition(position++));
    reward.isCollectedOnPreviousSession(element->Collected);
  }
}

UpdateBoneRewardsSystem::UpdateBoneRewardsSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::BonesCollectedCount).Added()}),
      _rewards(playField->GetGroup(M::AllOf(M::BonesReward, M::BonesRewardPosition))) {}

void UpdateBoneRewardsSystem::Execute(EntitySpan<PlayFieldEntity> counters) {
  int bones = counters[0].bonesCollectedCount().Value, needed = 0;
  for (auto& reward : _rewards) {  // from the bottom up, as they were made
    needed += reward.bonesReward().BonesCount;
    reward.isCollected(!reward.isCollectedOnPreviousSession() && bones >= needed);
  }
}

}  // namespace Features::Playfield::SamsTreat
