#pragma once
#include "base/Container.h"
#include "base/Random.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/card-generator/ICardGenerator.h"
#include "playfield/helping-hand/HelpingHandSettings.h"
#include "playfield/helping-hand/ITutorialLevels.h"
#include "store/purchase/api/IPurchaseCountController.h"

// A player who keeps drawing without anything to play may get a playable card.

namespace Common {
struct PlayerData;
}

namespace Features::Playfield {

namespace Data {
struct StartLevelConfig;
}

namespace HelpingHand {

using Data::HelpingHand::HelpingHandSettings;

class InitHelpingHandSystem : public EcsSystemController, public IInitializeSystem {
 public:
  struct Needs {
    Ref<HelpingHandSettings> Settings;
    Ref<Data::StartLevelConfig> Start;
    Ref<Data::LevelPropertyBase> Level;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Optional<Payments::IPurchaseCountController> Purchases;  ///< none where levels are only measured
    Many<ITutorialLevels> Tutorials;
  };
  explicit InitHelpingHandSystem(Needs needs);
  void Initialize() override;

 private:
  Needs _use;
};

/// While something can be played, no draw counts as a miss.
class CheckAvailableToPlayCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit CheckAvailableToPlayCardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _available;
};

class ResetHelpingHandCounterSystem : public EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  explicit ResetHelpingHandCounterSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Initialize() override;
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
};

/// Judges each drawn card once: by chance it becomes a neighbour of the open board card that lies there longest.
class CheckHelpingHandSystem : public EcsSystemController, public IExecuteSystem {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<HelpingHandSettings> Settings;
    Ref<Data::LevelPropertyBase> Level;
    Ref<IRandom> Random;
    Ref<CardGenerator::ICardGenerator> Generator;
  };
  explicit CheckHelpingHandSystem(Needs needs);
  void Execute() override;

 private:
  /// Only cards that were drawn at random.
  bool MayBeRewritten(const PlayFieldEntity& drawn) const;
  bool IsLucky(int misses);
  /// False for a card that fits anyway, or shows no face.
  bool TryRewrite(PlayFieldEntity& drawn);

  Needs _use;
  PlayFieldGroup _inView, _open;
};

}  // namespace HelpingHand
}  // namespace Features::Playfield
