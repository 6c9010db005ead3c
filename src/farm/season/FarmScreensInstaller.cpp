/*
 * Registers everything the farm shows: the scene, the controls above it, the states with their
 * popups, and its parts on the map. Each group registers its view components with the engine and
 * binds the view models, controllers or states that go with them. A new view class has to be added
 * to the RegisterComponents call of its group, and its logic to the bindings below it.
 * InstallFarmScreens ties the groups together.
 */
#include "farm/season/FarmScreensInstaller.h"

#include "base/Container.h"
#include "farm/season/badge/FarmLobbyBadge.h"
#include "farm/season/badge/FarmMapParts.h"
#include "farm/season/states/FarmDistributionStateImplementation.h"
#include "farm/season/states/FarmIdleStateImplementation.h"
#include "farm/season/states/RootFarmStateImplementation.h"
#include "map/hub/api/MapChain.h"
#include "presentation/farm/FarmViewsInstaller.h"
#include "tutorials/map/api/MapTutorials.h"

namespace Features::Farm {

// View models that several classes share are Single, and those with an interface are asked for by
// it. The two controllers are bound without a lifetime of their own, so they get the container's
// default.
static void InstallScene(Container& container) {
  Engine::RegisterComponents<FarmMapView, FarmDecoAreaView>();
  container.Bind<FarmCameraViewModel>().Single();
  container.Bind<FarmChaptersViewModel>().As<IFarmChaptersViewModel>().Single();
  container.Bind<FarmDecoViewModel>().As<IFarmDecoViewModel>().Single();
  container.Bind<FarmMapController>();
  container.Bind<FarmMusicPositions>().Single();
  container.Bind<FarmMusicController>();
}

static void InstallHud(Container& container) {
  Engine::RegisterComponents<FarmCanvas, FarmProgressBarView, FarmProgressBarGiftView, FarmTaskIndicatorView,
                             FarmTaskIndicatorViewItem, FarmRecompletionButtonView, FarmBigPrizeBadgeView>();
  // The canvas is bound through a holder rather than as an object, since it is a component that
  // lives in the scene and not one the container builds.
  BindHolder<FarmCanvas>(container);
  container.Bind<FarmTaskIndicatorViewModel>().Single();
  container.Bind<FarmProgressBarViewModel>().Single();
  container.Bind<FarmRecompletionButtonViewModel>().Single();
  container.Bind<FarmCanvasController>();
  container.Bind<FarmBigPrizeBadgeController>();
  container.Bind<FarmUiController>();
}

static void InstallStates(Container& container) {
  Engine::RegisterComponents<IntroPopupView, ChapterRewardPopupView, ChapterRewardPopupSpineView, FarmPopupFigureView,
                             SeasonEndPopupView, InfoPopupView, IntroduceGemsPopupView, OutOfGemsPopupView,
                             RecompletionPopupView, StartOverPopupView, FarmSkinChoiceView, FarmSkinChoiceItemView>();
  // Single, so what one state records in these objects is seen by the next state that uses them.
  container.Bind<FarmPrizes>().Single();
  container.Bind<SeasonExchange>().Single();
  container.Bind<FarmLessonFlags>().Single();
  // Transient: each holder gets its own object, and nothing kept in one is seen by another.
  container.Bind<WayToLatestLevel>().Transient();
  container.Bind<NextTaskPointer>().Transient();

  // The root, distribution and idle states are bound to a base type and have to be asked for by
  // it. The other states are asked for by their own class.
  container.Bind<RootFarmStateImplementation>().As<Common::RootFarmState>();
  container.Bind<FarmStateMachine>();
  container.Bind<FarmDistributionStateImplementation>().As<FarmDistributionState>();
  container.Bind<FarmIdleStateImplementation>().As<FarmIdleState>();
  container.Bind<FarmCompleteTaskInChapterState>();
  container.Bind<FarmChapterTaskChooseSkinState>();
  container.Bind<FarmChapterRewardState>();
  container.Bind<FarmSeasonEndPopupState>();
  container.Bind<FarmRecompletionPopupState>();
  container.Bind<StartOverPopupController>();
  container.Bind<FarmIntroPopupState>();
  container.Bind<FarmInfoPopupState>();
  container.Bind<OutOfGemsPopupState>();

  // The tutorial has states of its own beside the regular ones, for example an intro popup state
  // of each kind. The builder is Transient, so each request starts with a fresh one.
  container.Bind<FarmTutorialStateStackBuilder>().Transient();
  container.Bind<FarmTutorialIntroPopupState>();
  container.Bind<FarmTutorialTaskState>();
  container.Bind<FarmTutorialProgressBarState>();
  container.Bind<FarmTutorialIntroduceGemsPopupState>();
  container.Bind<FarmTutorialFinalPrizeState>();
}

static void JoinMap(Container& container) {
  Engine::RegisterComponents<FarmLobbyBadgeView, FarmBadgeTooltipView>();
  container.Bind<FarmBadgeNotificationService>().Single();
  // Places the badge among the map's badges by type, region and the number 1.
  Common::BindBadgeController<FarmLobbyBadgeController>(
      container, {{Common::BadgeType::MyFarm, Common::BadgeRegion::MapBottom, 1}});
  // The same class is bound twice because it joins two collections, the map hub and the tutorial
  // answers. Being Transient, each gets an object of its own.
  container.Bind<FarmRequestPart>().Transient().Joins<Hub::MapHub>();
  container.Bind<FarmRequestPart>().Transient().Joins<Common::Tutorial::MapTutorialAnswers>();
  container.Bind<FarmNewsPart>().Transient().Joins<Hub::MapHub>();
  // The state was bound in InstallStates for the farm's own screen, and here it also joins the
  // map's chain. The name is plain text, so renaming the class doesn't change it.
  Hub::JoinMapChain<FarmSeasonEndPopupState>(container, "FarmSeasonEndPopupState");
}

// JoinMap names a state that InstallStates binds, so the two groups belong together.
void InstallFarmScreens(Container& container) {
  InstallFarmViews(container);
  InstallScene(container);
  InstallHud(container);
  InstallStates(container);
  JoinMap(container);
}

}  // namespace Features::Farm
