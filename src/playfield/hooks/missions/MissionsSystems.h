#pragma once

#include <map>

#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/PlayField.h"
#include "events/pass/api/IMissions.h"
#include "framework/systems/EcsNames.h"
#include "map/level-start/api/IModesFacade.h"
#include "playfield/data/StartLevelConfig.h"

// What happens in a level, as progress of the missions. Cards count aside until the level ends, however it ends.

namespace Features::Playfield::Missions {

using Common::MissionType;
using Features::Missions::IMissionsDataUpdater;

struct MissionsLevelNeeds {
  Ref<PlayFieldContext> PlayField;
  Ref<IMissionsDataUpdater> Missions;
  Ref<Data::StartLevelConfig> Level;
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  Ref<Common::IRepository<Common::ICropDataPart>> Crops;
};

/// The record of the main-map level that the player has chosen last, as it is now; an empty one where there is none.
Common::PlayerLevelProperty CurrentLevelRecord(const Common::IUnmappedPlayerDataPart& player,
                                               const Common::ICropDataPart& crops);

class MissionsStoreProgressInitializeSystem : public EcsSystemController, public IInitializeSystem {
 public:
  explicit MissionsStoreProgressInitializeSystem(Ref<IMissionsDataUpdater> missions) : _missions(std::move(missions)) {}
  void Initialize() override;

 private:
  Ref<IMissionsDataUpdater> _missions;
};

/// Tells how the played cards of each type of mission have become more or fewer. It counts the cards themselves: an
/// undo writes PlayedCard anew on cards that stay played, and takes a bought wild card out of the world.
class PlayedCardsTally {
 public:
  explicit PlayedCardsTally(const MissionsLevelNeeds& needs);
  /// What has changed since the last call. Nothing in a level whose cards don't count.
  std::map<MissionType, int> TakeChanges();

 private:
  PlayFieldGroup _played;
  bool _doCardsCount;
  std::map<MissionType, int> _counted;
};

class MissionsReactOnPlayedCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit MissionsReactOnPlayedCardSystem(MissionsLevelNeeds needs);
  void Execute() override;

 private:
  MissionsLevelNeeds _use;
  PlayedCardsTally _tally{_use};
  PlayFieldGroup _playedLoot;
};

class MissionsReactOnUndoCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit MissionsReactOnUndoCardSystem(MissionsLevelNeeds needs) : _use(std::move(needs)) {}
  void Execute() override;

 private:
  MissionsLevelNeeds _use;
  PlayedCardsTally _tally{_use};
};

/// A streak counts at once, also in a level that is lost later.
class MissionsReactOnStreakCompletedSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit MissionsReactOnStreakCompletedSystem(MissionsLevelNeeds needs) : _use(std::move(needs)) {}
  void Execute() override;

 private:
  MissionsLevelNeeds _use;
};

class MissionsReactOnFinishSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  struct Needs {
    MissionsLevelNeeds Level;
    Ref<Modes::IModesFacade> Modes;
  };
  explicit MissionsReactOnFinishSystem(Needs needs);

 protected:
  bool Filter(PlayFieldEntity&) override;
  void Execute(EntitySpan<PlayFieldEntity>) override;

 private:
  void CountClearedBoard() const;

  Needs _use;
  std::int32_t _starsAtStart;  // what the player's record had before this level
  bool _isFirstTry, _doCardsCount;
};

}  // namespace Features::Playfield::Missions
