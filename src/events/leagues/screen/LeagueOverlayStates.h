#pragma once
#include "events/leagues/screen/LeagueEvents.h"
#include "events/leagues/screen/MasterLeagueViewModel.h"
#include "events/leagues/service/MasterLeagueLevelPreload.h"
#include "events/leagues/views/MasterLeagueCanvas.h"
#include "events/pass/api/MissionsPopupState.h"
#include "framework/controllers/KeepsPayload.h"
#include "framework/states/ICoreState.h"
#include "map/level-start/api/LevelProposalRequests.h"
#include "map/scene/api/RootMapState.h"
#include "map/scene/loading/MapConfigControllers.h"
#include "playfield/flow/RootPlayFieldState.h"
#include "presentation/flows/CoreStateMachine.h"
#include "store/wheel/api/LuckyWheelState.h"

// The states that run over the league's popup, and its ways out.

namespace Features::MasterLeagues {

class MasterLeagueStateMachine : public Common::CoreStateMachine {
 public:
  using CoreStateMachine::CoreStateMachine;
};
class MasterLeagueOverlayStateMachine : public Common::InternalStateMachine {
 public:
  using InternalStateMachine::InternalStateMachine;
};

class MasterLeagueExitToMapState : public State<> {
 public:
  explicit MasterLeagueExitToMapState(Factory<Common::RootMapState> map) : _map(std::move(map)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Factory<Common::RootMapState> _map;
};

class MasterLeagueExitToPlayfieldState : public State<Playfield::RequestPlayfieldStatePayload> {
 public:
  explicit MasterLeagueExitToPlayfieldState(Factory<Playfield::RootPlayFieldState> level) : _level(std::move(level)) {}

 private:
  Task<> OnInitialize(Playfield::RequestPlayfieldStatePayload level, CancellationToken token) override;
  Factory<Playfield::RootPlayFieldState> _level;
};

/// Leads from a level's number to its start. A level whose map isn't on the device is replaced by one of a map that is.
class MasterLeagueSelectLevelState : public State<Common::MainMapLevelNumber> {
 public:
  struct Needs {
    Ref<MasterLeaguePreloadMapConfigsController> Maps;
    Ref<MasterLeagueLevelProvider> Levels;
    Ref<MasterLeaguesService> Leagues;
    Ref<MasterLeagueCanvas> Canvas;
    Factory<Map::GetMapLevelConfigController> Config;
    Factory<LevelProposal::LevelProposalChoiceState> Proposal;
  };
  explicit MasterLeagueSelectLevelState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Common::MainMapLevelNumber level, CancellationToken token) override;
  Needs _use;
};

class MasterLeagueRewardInnerState;
class MonthlyLeagueRewardInnerState;

/// The popup at rest.
class MasterLeagueCoreOverlayState : public State<>, public Common::ICoreState {
 public:
  struct Needs {
    Ref<MasterLeagueViewModel> Popup;
    Ref<MasterLeagueLevelProvider> Levels;
    Factory<MasterLeagueSelectLevelState> SelectLevel;
    Factory<MasterLeagueExitToMapState> ExitToMap;
    Factory<MasterLeagueRewardInnerState> MastersReward;
    Factory<MonthlyLeagueRewardInnerState> MonthlyReward;
    Factory<Missions::MissionsPopupState> Missions;
  };
  explicit MasterLeagueCoreOverlayState(Needs needs) : _use(std::move(needs)) {}
  /// The key does what the button to close does, which is locked at times.
  void OnBackKeyPressed() override;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  bool HandleEvent(const ControllerEvent& event) override;
  void Leave();

  Needs _use;
};

// ---- the lucky wheel, which comes after so many won league levels

/// One visit of the popup. A wheel that doesn't come about isn't opened for ever.
struct MasterLeagueWheelVisit {
  static constexpr int kMostOpenings = 2;
  int Openings = 0;
  bool MayOpen() const { return Openings < kMostOpenings; }
};

struct MasterLeagueWheelNeeds {
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  Ref<MasterLeagueViewModel> Popup;
  int Progress() const;
};

class ShowMasterLeagueWheelState : public KeepsPayload<State<Ref<MasterLeagueWheelVisit>>> {
 public:
  ShowMasterLeagueWheelState(MasterLeagueWheelNeeds needs, Ref<MasterLeagueCanvas> canvas,
                             Factory<LuckyWheel::LuckyWheelState> wheel)
      : _use(std::move(needs)), _canvas(std::move(canvas)), _wheel(std::move(wheel)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  MasterLeagueWheelNeeds _use;
  Ref<MasterLeagueCanvas> _canvas;
  Factory<LuckyWheel::LuckyWheelState> _wheel;
};

/// Shows that the league level which was just won has counted.
class UpdateMasterLeagueWheelState : public State<Ref<MasterLeagueWheelVisit>> {
 public:
  struct Needs {
    MasterLeagueWheelNeeds Wheel;
    Ref<MasterLeagueLevelProvider> Levels;
    Factory<ShowMasterLeagueWheelState> Show;
  };
  explicit UpdateMasterLeagueWheelState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Ref<MasterLeagueWheelVisit> visit, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
  Ref<MasterLeagueWheelVisit> _visit;
};

}  // namespace Features::MasterLeagues
