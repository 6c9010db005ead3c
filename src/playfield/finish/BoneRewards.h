#pragma once
#include "common/rewards/Transactions.h"

class PlayFieldEntity;

namespace Features::Playfield::Extensions {

/// What one of the dog's rewards is worth; none for kinds that bones can't pay.
Ref<Common::IReward> GetRewardFromSamsTreat(const PlayFieldEntity& bonesReward);

}  // namespace Features::Playfield::Extensions
