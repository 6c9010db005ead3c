/*
 * Registers the win streak's views and binds its services, tutorials, badge and popup in the
 * container. InstallWinStreak is the entry point and calls the two static helpers for rules and
 * lessons. Much of the feature is reached through interfaces or through lists of the map and the
 * level proposal that its classes join, so a dropped binding here takes that piece out of the
 * game's flow.
 */
#include "map/win-streak/WinStreakInstaller.h"

#include "common/configurations/SegmentedOptionProvider.h"
#include "engine/scene/ComponentType.h"
#include "map/hub/api/MapChain.h"
#include "map/win-streak/popup/WinStreakStates.h"
#include "map/win-streak/rules/WinStreakAnalytics.h"
#include "map/win-streak/rules/WinStreakLevelStart.h"
#include "map/win-streak/rules/WinStreakUpdateStatusController.h"

namespace Features::WinStreak {

// The five configurations share IOptionsRegistrator, so whoever collects that interface finds them
// together.
static void BindRules(Container& container) {
  using Common::IOptionsRegistrator, Common::OptionsProvider, Common::SegmentedOptionProvider;
  container.Bind<SegmentedOptionProvider<WinStreakCrmConfigData>>().As<IOptionsRegistrator>().Single();
  container.Bind<SegmentedOptionProvider<WinStreakPermanentConfigData>>().As<IOptionsRegistrator>().Single();
  container.Bind<SegmentedOptionProvider<WinStreakConstraintsConfigData>>().As<IOptionsRegistrator>().Single();
  // These two are handed over as finished objects, made during installation, whereas the segmented
  // ones are bound by type.
  container.Bind(std::make_shared<OptionsProvider<WinStreakRewardsConfigData>>()).As<IOptionsRegistrator>();
  container.Bind(std::make_shared<OptionsProvider<WinStreakScopeConfigData>>()).As<IOptionsRegistrator>();

  container.Bind<WinStreakAnalytics>().As<IWinStreakAnalytics>().Single();
  // Single matters with two interfaces: both lead to the same facade and so to the same state.
  container.Bind<WinStreakFacade>().As<Common::IBootstrapInitialize, Common::ILiveEvent>().Single();
  container.Bind<WinStreakAssetsFacade>().As<Common::IBootstrapInitialize>().Single();
  container.Bind<WinStreakProgressMonitor>().As<IWinStreakProgressMonitor>().Single();
  container.Bind<WinStreakStatusProvider>().As<IWinStreakStatusProvider>().Single();

  container.Bind<WinStreakUpdateStatusController>().Joins<Map::MapEntryUpdates>();
  container.Bind<WinStreakAssetsPreload>().Joins<Map::MapEntry>("WinStreakAssetsPreload");
  // Transient gives a new preparer for each resolve, so nothing is carried over from one to the
  // next.
  container.Bind<WinStreakLevelPreparer>().Transient().Joins<LevelProposal::LevelRequestPreparers>();
  container.Bind<WinStreakProposalPart>().Joins<LevelProposal::LevelProposalParts>();
}

static void BindLessons(Container& container) {
  container.Bind<WinStreakTutorialDataProvider>().Single();
  // One monitor stands behind three interfaces, so the map's view of the levels and the tutorial's
  // come from the same object.
  container.Bind<WinStreakTutorialLevelMonitor>()
      .As<IWinStreakTutorialLevelMonitor, Map::IWinStreakLevels, Common::IBaseInitialize>()
      .Single();
  // The lessons' controllers are bound under their own types alone; they join no list, so
  // something has to ask for them by type.
  container.Bind<WinStreakTutorialFirstImpressionBadgeController>();
  container.Bind<WinStreakTutorialFirstImpressionPopupController>();
  container.Bind<WinStreakTutorialAfterFirstWinController>();
  container.Bind<WinStreakTutorialCarrotWinController>();
  container.Bind<WinStreakTutorialAfterFifthWinController>();
}

void InstallWinStreak(Container& container) {
  // A new view component of this feature belongs in this list too.
  Engine::RegisterComponents<WinStreakBadgeView, WinStreakPopupView, WinStreakTransitionPartView,
                             WinStreakPopupBunnyAnimationsPartView, WinStreakProgressBarsView, WinStreakFreeCarrotsView,
                             WinStreakInfoPopupView>();
  BindRules(container);
  BindLessons(container);

  container.Bind<WinStreakBadgeObserver>().Single();
  Common::BindBadgeController<WinStreakBadgeController>(
      container, {{Common::BadgeType::Winstreak, Common::BadgeRegion::MapTopRight, 4}});
  container.Bind<WinStreakHubPart>().Transient().Joins<Hub::MapHub>();
  container.Bind<WinStreakInfoPopupController>();
  container.Bind<WinStreakPopupRootState>();
  container.Bind<WinStreakState>();
  // Adds the state bound just above to the map's chain, under a name given as a string; renaming
  // the class doesn't change that string.
  Hub::JoinMapChain<WinStreakState>(container, "WinStreakState");
}

}  // namespace Features::WinStreak
