#pragma once
#include "events/leagues/api/RootMasterLeagueState.h"
#include "events/leagues/screen/MasterLeaguePopupState.h"
#include "presentation/finance/CreditsMeterController.h"
#include "presentation/windows/popups/FailurePopupController.h"

namespace Features::MasterLeagues {

/// One visit of the leagues' screen. After a failure the player is told, and goes back to the map.
class MasterLeagueScreenState : public Common::RootMasterLeagueState {
 public:
  struct Needs {
    Ref<MasterLeaguesService> Leagues;
    Ref<MasterLeagueLevelProvider> Levels;
    Ref<Common::CameraSwitchViewModel> Cameras;
    Factory<MasterLeaguesServiceUpdateController> Updates;
    Factory<MasterLeaguesCanvasController> CanvasMaker;
    Factory<MasterLeagueLevelConfigsPreloadController> LevelPreload;
    Factory<MasterLeaguesPrewarmController> Prewarm;
    Factory<Common::CreditsMeterController> CreditsMeter;
    Factory<MasterLeagueConfigsPreloadController> Configs;
    Factory<MasterLeagueStateMachine> Machine;
    Factory<MasterLeaguePopupState> Popup;
    Factory<Common::FailurePopupController> FailurePopup;
    Factory<Common::RootMapState> Map;
  };
  explicit MasterLeagueScreenState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Common::RequestMasterLeaguesStateEvent request, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  bool HandleEvent(const ControllerEvent& event) override;

  Task<> Start(CancellationToken token);
  void ReportLevel(int finishedStars) const;
  Task<> RunMachine(CancellationToken token);
  void LeaveForMap(Common::GoToMapFlowType flow);

  Needs _use;
  Ref<StateMachine> _machine;
  std::exception_ptr _failure;
};

}  // namespace Features::MasterLeagues
