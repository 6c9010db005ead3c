/*
 * Tells the container how to build the leagues. InstallMasterLeagues runs one function per area:
 * services, screen, states, boards, prizes and finally the map. Within an area, view classes are
 * registered as engine components, while services, controllers and states are bound in the
 * container. Single() marks the objects that are shared, among them the services that hold the
 * leagues' data.
 */
#include "events/leagues/LeaguesInstaller.h"

#include "events/leagues/map/LeagueOnMap.h"
#include "events/leagues/prizes/LeagueRewardStates.h"
#include "events/leagues/screen/MasterLeagueLevelProposalGameEventSpecificBehaviour.h"
#include "events/leagues/screen/RootMasterLeagueStateImplementation.h"
#include "events/leagues/service/LeagueLevelListener.h"

namespace Features::MasterLeagues {

static void InstallServices(Container& container) {
  // The test fixture binds this factory, the two wrappers, the leagues' service and the level
  // provider by itself. A new dependency of one of them has to be bound there as well.
  container.Bind<Common::RandomWithSeedWithSeedFactory>().As<Common::IRandomWithSeedFactory>().Single();
  container.Bind<MastersLeagueServiceWrapper>().Single();
  container.Bind<MonthlyLeagueServiceWrapper>().Single();
  // Bound under an interface of the map, which can show its badge without knowing the class of the
  // service. The level listener below is offered to the playfield in the same way.
  container.Bind<MasterLeaguesService>().As<Map::IMasterLeaguesBadgeFacade>().Single();
  container.Bind<MasterLeagueLevelProvider>().Single();
  container.Bind<LeagueLevelListener>().As<Playfield::ILevelListener>().Single();
  container.Bind<MasterLeaguePreloadMapConfigsController>().Single();
  container.Bind<MasterLeaguesServiceUpdateController>();
}

static void InstallScreen(Container& container) {
  // Registration is by class, so a new view of this screen has to be added to the list, not just
  // bound or opened somewhere.
  Engine::RegisterComponents<MasterLeagueCanvas, MasterLeagueStateView, MasterLeaguesTabButton, NotificationIconView,
                             MasterLeaguesLevelCostView, MasterLeagueWheelView, MasterLeaguesConfettiView,
                             MasterLeaguesTimerView, LeagueStatusAreaView, CupAreaView, PlayButtonAreaView,
                             MasterLeaguesRewardsAreaView>();
  BindHolder<MasterLeagueCanvas>(container);
  container.Bind<MasterLeagueViewModel>().Single();
  container.Bind<RootMasterLeagueStateImplementation>().As<Common::RootMasterLeagueState>();
  container.Bind<MasterLeagueStateMachine>();
  container.Bind<MasterLeagueOverlayStateMachine>();
  container.Bind<MasterLeaguesCanvasController>();
  container.Bind<MasterLeaguesPrewarmController>();
  container.Bind<MasterLeaguesTimerController>();
  container.Bind<MasterLeaguesMissionsBadgeHandler>();
  container.Bind<MasterLeagueLevelConfigsPreloadController>();
  container.Bind<MasterLeagueConfigsPreloadController>();
  container.Bind<MasterLeagueStateMachineStackBuilder>().Single();
  container.Bind<MasterLeaguePopupState>();
}

static void InstallStates(Container& container) {
  container.Bind<MasterLeagueCoreOverlayState>();
  container.Bind<MasterLeagueSelectLevelState>();
  container.Bind<MasterLeagueExitToMapState>();
  container.Bind<MasterLeagueExitToPlayfieldState>();
  container.Bind<UpdateMasterLeagueWheelState>();
  container.Bind<ShowMasterLeagueWheelState>();
  container.Bind<MasterLeagueLevelProposalGameEventSpecificBehaviour>()
      .As<LevelProposal::ILevelProposalGameEventSpecificBehaviour>()
      .Single();
}

static void InstallBoards(Container& container) {
  // The board states open these views by asset name and type, for example
  // MasterLeagueErrorStateView in the error state.
  Engine::RegisterComponents<MasterLeaguesLeaderboardView, MasterLeaguesLeaderboardUserRowView,
                             MasterLeaguesProfileView, MasterLeagueErrorStateView>();
  // Shared by the boards, and able to be so because it takes the request and the league's data as
  // arguments on each call.
  container.Bind<LeagueBoardChoice>().Single();
  // The board states keep data of one opening, such as the request, the view, or the loading
  // board's _isShown, which isn't reset. They are therefore bound without Single().
  container.Bind<MasterLeagueLeaderboardState>();
  container.Bind<MasterLeagueProfileInnerState>();
  container.Bind<MasterLeagueLoadingInnerState>();
  container.Bind<MasterLeagueErrorInnerState>();
  container.Bind<MasterLeagueChangeNamePopupController>();
}

static void InstallPrizes(Container& container) {
  Engine::RegisterComponents<ChestView, SafeView, MasterLeagueRewardPopupView, MasterLeagueRewardVariantView,
                             MonthlyLeagueRewardPopupView>();
  container.Bind<MasterLeagueChestController>();
  container.Bind<MasterLeagueSafeController>();
  container.Bind<MasterLeagueRewardInnerState>();
  container.Bind<MonthlyLeagueRewardInnerState>();
}

void InstallMasterLeagues(Container& container) {
  InstallServices(container);
  InstallScreen(container);
  InstallStates(container);
  InstallBoards(container);
  InstallPrizes(container);
  InstallLeaguesOnMap(container);
}

}  // namespace Features::MasterLeagues
