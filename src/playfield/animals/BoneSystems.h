#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

namespace Features::Playfield::Data {
struct LevelPropertyBase;
}

// Streaks bring bones (StreakRewardSystems.h), and bones collect the dog's rewards. A won level pays them.

namespace Features::Playfield::SamsTreat {

class InitializeSamsTreatDataSystem : public EcsSystemController, public IInitializeSystem {
 public:
  InitializeSamsTreatDataSystem(Ref<PlayFieldContext> playField, Ref<Data::LevelPropertyBase> deal)
      : _playField(std::move(playField)), _deal(std::move(deal)) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Data::LevelPropertyBase> _deal;
};

/// A reward needs its own bones and those of all below it, also of those that an earlier play has collected.
class UpdateBoneRewardsSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit UpdateBoneRewardsSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& counter) override { return counter.hasBonesCollectedCount(); }
  void Execute(EntitySpan<PlayFieldEntity> counters) override;

 private:
  PlayFieldGroup _rewards;
};

}  // namespace Features::Playfield::SamsTreat
