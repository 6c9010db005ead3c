#pragma once
#include "events/leagues/api/RootMasterLeagueState.h"
#include "events/leagues/screen/MasterLeaguePopupState.h"
#include "map/scene/api/SideScreenState.h"
#include "presentation/finance/CreditsMeterController.h"

namespace Features::MasterLeagues {

/// One visit of the leagues' screen.
class RootMasterLeagueStateImplementation
    : public Common::SideScreenState<Common::RootMasterLeagueState, MasterLeagueStateMachine> {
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
    Factory<MasterLeaguePopupState> Popup;
  };
  RootMasterLeagueStateImplementation(ScreenNeeds screen, Needs needs)
      : SideScreenState(std::move(screen)), _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Common::RequestMasterLeaguesStateEvent request, CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  Task<std::vector<StackEntry>> OpenScreen(CancellationToken token);

  Needs _use;
};

}  // namespace Features::MasterLeagues
