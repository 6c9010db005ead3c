/*
 * Binds the state that the game begins with, the names under which root states are tracked, and
 * the playfield's states. The two installers are separate because the tracker needs the notifier
 * of root states to be bound. The names bound here are what the tracker later searches at each
 * switch.
 */
#include "app/states/RootStatesInstaller.h"

#include "app/states/RootStateMachine.h"
#include "app/states/RootStateTracker.h"
#include "events/album/api/RootAlbumState.h"
#include "events/dice/api/RootDiceQuestStateBase.h"
#include "events/gold-blast/RootMineState.h"
#include "events/leagues/api/RootMasterLeagueState.h"
#include "farm/crop-master/mini-game/CropMasterMiniGameRootState.h"
#include "farm/glade/api/RootGladeState.h"
#include "farm/hall/api/RootHallOfFarmsState.h"
#include "farm/season/api/RootFarmState.h"
#include "farm/v2/api/RootFarmV2State.h"
#include "map/scene/api/RootMapState.h"
#include "playfield/flow/PlayfieldStatesInstaller.h"
#include "playfield/flow/RootPlayFieldState.h"
#include "presentation/flows/FlowsInstaller.h"

namespace Common {

namespace {
class FirstRootStates : public IFirstRootStates {
 public:
  explicit FirstRootStates(Factory<RootMapState> map) : _map(std::move(map)) {}
  std::vector<StackEntry> GetChainOfStates() override {
    return {StateMachineTools::GoTo(_map, "").WithPayload(EnteringMap(GoToMapFlowType::SignIn))};
  }

 private:
  Factory<RootMapState> _map;
};
}  // namespace

void InstallRootStates(Container& container) {
  InstallStateMachineDecorators(container);
  container.Bind<FirstRootStates>().As<IFirstRootStates>().Transient();
  // A root state without a matching name makes the tracker throw when it is switched to, so a new
  // one needs an entry. Derived classes are covered by their base: LevelsInTurnState derives from
  // RootMapState and is tracked as "Map".
  BindRootStateName<RootMapState>(container, "Map");
  BindRootStateName<RootGladeState>(container, "GoldenGlade");
  BindRootStateName<RootAlbumState>(container, "Album");
  BindRootStateName<RootFarmState>(container, "Farm");
  BindRootStateName<Features::GoldBlast::RootMineState>(container, "Mine");
  BindRootStateName<Features::CropMaster::CropMasterMiniGameRootState>(container, "CropMasterMiniGame");
  BindRootStateName<RootFarmV2State>(container, "FarmV2");
  BindRootStateName<RootHallOfFarmsState>(container, "HallOfFarms");
  BindRootStateName<RootMasterLeagueState>(container, "MastersLeague");
  BindRootStateName<Features::Playfield::RootPlayFieldState>(container, "Game");
  BindRootStateName<Features::DiceQuest::RootDiceQuestStateBase>(container, "DiceQuest");
  Features::Playfield::Installers::InstallPlayfieldStates(container);
}

void InstallRootStateTracker(Container& container) {
  // Eager, because the tracker learns of states only through its subscription: created at first
  // use, it would have missed the switches before that.
  container.Bind<RootStateTracker>().As<IRootStateTracker>().Eager();
}

}  // namespace Common
