/*
 * Declares the state that owns a whole visit and the machine that runs inside it. Its overrides
 * cover the start, the run, the close event and the stop, while the private tasks split the start
 * and the end into steps. The fields are filled during the start and read later, when the visit
 * ends.
 */
#pragma once
#include "farm/hall/api/RootHallOfFarmsState.h"
#include "farm/hall/scene/HallOfFarmsScene.h"
#include "farm/hall/states/HallOfFarmsStates.h"
#include "farm/season/api/RootFarmState.h"
#include "map/scene/api/RootMapState.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/popups/FailurePopupController.h"

namespace Features::HallOfFarms {

/// One visit to the book. However it ends, it leads back to where the player came from.
class HallOfFarmsScreenState : public Common::RootHallOfFarmsState, public Common::OpensViews {
 public:
  // Services and models come as shared references, while controllers and states come as factories
  // and are made when their turn comes.
  struct Needs {
    Ref<Farm::IFarmProgressService> Progress;
    Ref<Common::CameraSwitchViewModel> Cameras;
    Factory<HallOfFarmsDownloadSeasonResourcesController> Downloads;
    Factory<HallOfFarmsStateMachine> Machine;
    Factory<HallOfFarmsUiController> Interface;
    Factory<HallOfFarmsShowSelectedBookState> FirstBook;
    Factory<Common::RootFarmState> Farm;
    Factory<Common::RootMapState> Map;
    Factory<Common::GenericPopupController> Message;
    Factory<Common::FailurePopupController> FailurePopup;
    Ref<Common::IOverlayCanvas> Overlay;
    Ref<HallOfFarmsAnalytics> Analytics;
  };
  explicit HallOfFarmsScreenState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Common::HallOfFarmsTriggerPayload payload, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;
  Task<> OnStop(bool isForced) override;

  Task<> Start(CancellationToken token);
  Task<> GetSeasonInfo(CancellationToken token);
  Task<> RunMachine(CancellationToken token);
  Task<> ExplainEnd(CancellationToken token);
  StackInstruction GoToTriggerState();

  Needs _use;
  // Kept for the end of the visit, when its source decides where to go.
  Common::HallOfFarmsTriggerPayload _payload;
  std::optional<HallOfFarmsSeasonInfo> _seasonInfo;  // none: the player has never had a farm
  // Empty until Start() has run the interface and the downloads, so its users check it first.
  Ref<HallOfFarmsStateMachine> _machine;
  // Set by a failed start or a failed machine, and not reset during the visit.
  bool _hasFailed = false;
};

}  // namespace Features::HallOfFarms
