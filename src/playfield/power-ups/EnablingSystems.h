#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/StartLevelConfig.h"

// A power-up that the player has taken along is switched on in the world. Using one counts as having seen its lesson.

namespace Features::Playfield::PowerUps {

class PowerUpInitializeSystem : public EcsSystemController, public IInitializeSystem {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Data::StartLevelConfig> Config;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
  };
  explicit PowerUpInitializeSystem(Needs needs) : _use(std::move(needs)) {}
  void Initialize() override;

 private:
  virtual bool IsTaken(const Data::StartLevelConfig& config) const = 0;
  virtual void Enable(PlayFieldContext& playField, Common::ITutorialDataPart& tutorials) const = 0;
  Needs _use;
};

namespace SliceCards {
class PowerUpSliceCardInitializeSystem : public PowerUpInitializeSystem {
  using PowerUpInitializeSystem::PowerUpInitializeSystem;
  bool IsTaken(const Data::StartLevelConfig& config) const override { return config.PowerUpRemoveCardsAtStart; }
  void Enable(PlayFieldContext& playField, Common::ITutorialDataPart& tutorials) const override;
};
}  // namespace SliceCards

namespace Windmill {
class PowerUpWindmillInitializeSystem : public PowerUpInitializeSystem {
  using PowerUpInitializeSystem::PowerUpInitializeSystem;
  bool IsTaken(const Data::StartLevelConfig& config) const override { return config.PowerUpClearPlayables; }
  void Enable(PlayFieldContext& playField, Common::ITutorialDataPart& tutorials) const override;
};
}  // namespace Windmill

namespace WildDrop {
class PowerUpWildDropInitializeSystem : public PowerUpInitializeSystem {
  using PowerUpInitializeSystem::PowerUpInitializeSystem;
  bool IsTaken(const Data::StartLevelConfig& config) const override { return config.PowerUpWildDrop; }
  void Enable(PlayFieldContext& playField, Common::ITutorialDataPart& tutorials) const override;
};
}  // namespace WildDrop

namespace RemoveBombs {
class PowerUpRemoveBombInitializeSystem : public PowerUpInitializeSystem {
  using PowerUpInitializeSystem::PowerUpInitializeSystem;
  bool IsTaken(const Data::StartLevelConfig& config) const override { return config.PowerUpRemoveSuicide; }
  void Enable(PlayFieldContext& playField, Common::ITutorialDataPart& tutorials) const override;
};
}  // namespace RemoveBombs

namespace RemoveCodeBreakers {
class PowerUpRemoveCodeBreakerInitializeSystem : public PowerUpInitializeSystem {
  using PowerUpInitializeSystem::PowerUpInitializeSystem;
  bool IsTaken(const Data::StartLevelConfig& config) const override { return config.PowerUpRemoveCodeBreaker; }
  void Enable(PlayFieldContext& playField, Common::ITutorialDataPart& tutorials) const override;
};
}  // namespace RemoveCodeBreakers

namespace RemoveValueChangers {
class PowerUpRemoveValueChangersInitializeSystem : public PowerUpInitializeSystem {
  using PowerUpInitializeSystem::PowerUpInitializeSystem;
  bool IsTaken(const Data::StartLevelConfig& config) const override { return config.PowerUpRemoveValueChanger; }
  void Enable(PlayFieldContext& playField, Common::ITutorialDataPart& tutorials) const override;
};
}  // namespace RemoveValueChangers

}  // namespace Features::Playfield::PowerUps
