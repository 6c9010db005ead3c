#pragma once
#include "base/Event.h"
#include "common/data/GameModes.h"
#include "common/player/records/PlayerData.h"

namespace Features::Farm {

enum class FarmStatus {
  Disable,  ///< its flag is off, or there is no season or no usable loot configuration
  FarmAssetsLoadingInProgress,
  Ended,
  Exchange,  ///< the gems that were left have been exchanged
  Active,
  FarmAssetsLoadingFailed,
};

/// Whether the seasonal farm is offered, and in which phase it is.
class IFarmService {
 public:
  virtual ~IFarmService() = default;

  Event<Farm::FarmStatus> UpdateStatus;
  virtual Farm::FarmStatus FarmStatus() const = 0;
  /// A season runs and takes gems, also while its assets are missing.
  virtual bool AreGemsAvailable() const = 0;
  /// Gem cards lie in the league's levels and in those of the player's latest crop.
  virtual bool IsLootCardsAvailable(Common::GameLevelType gameLevelType, const Common::ICropDataPart& cropDataPart,
                                    const Common::IUnmappedPlayerDataPart& playerData) const = 0;
  /// Once, when the features start.
  virtual void Init() = 0;
  /// Finds the status anew, unless that is under way.
  virtual void TriggerUpdateFarmStatusByUserAction() = 0;
  /// For the developers' cheats: takes the phase from the stored progress, and raises UpdateStatus in any case.
  virtual void TriggerUpdateFarmStatusByResponseFromServerInCache() = 0;
};

/// The steps of the farm's lesson: 1 intro, 2 first task, 3 progress bar, 4 the gems, 5 second task.
class IFarmTutorialStepConditionChecker {
 public:
  virtual ~IFarmTutorialStepConditionChecker() = default;
  virtual bool IsStepCanBeExecuted(int stepId) const = 0;
  virtual bool IsStepWasAlreadyPassed(int stepId) const = 0;
};

}  // namespace Features::Farm
