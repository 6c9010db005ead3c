#pragma once
#include "common/rewards/Transactions.h"
#include "playfield/data/LevelEndRecords.h"

class PlayFieldContext;
class PlayFieldEntity;

namespace Features::Playfield::Extensions {

/// What one of the dog's rewards is worth; none for kinds that bones can't pay.
Ref<Common::IReward> GetRewardFromSamsTreat(const PlayFieldEntity& bonesReward);
/// What has become of all of them.
std::vector<Data::SamsTreat::ResultBoneReward> GetResultBoneRewards(PlayFieldContext& playField);

}  // namespace Features::Playfield::Extensions
