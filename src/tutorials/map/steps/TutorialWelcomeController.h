#pragma once
#include "common/player/records/UnsyncedData.h"
#include "map/data/MapViewData.h"
#include "map/level-start/api/LevelProposalRequests.h"
#include "map/scene/marker/MapPlayerMoveControllers.h"
#include "tutorials/core/actions/InfoActions.h"
#include "tutorials/map/steps/MapLesson.h"

namespace Common::Tutorial {

/// A new player's marker jumps onto its stone, a popup greets them, and the level starts without its popup.
class TutorialWelcomeController : public MapLesson {
 public:
  struct Needs {
    Ref<IRepository<UnsyncedData>> Device;
    Ref<Features::Map::Data::MapViewData> View;
    Factory<TutorialWelcomePopupAction> Popup;
    Factory<Features::Map::MapPlayerJumpIndicatorController> Jump;
  };
  explicit TutorialWelcomeController(Needs needs) : _use(std::move(needs)) {}

  bool IsEnabledTutorial() override;

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;
  /// None while the player's level lies on another map.
  std::optional<Features::LevelProposal::MainMapLevelProposalStateEvent> GetLevelProposalEvent() const;

  Needs _use;
};

}  // namespace Common::Tutorial
