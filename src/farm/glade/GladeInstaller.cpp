/*
 * Tells the container and the engine about the classes of the Golden Glade. InstallGoldenGlade is
 * the way in and runs four groups: the entrance from the map, the scene with its views and
 * controllers, the states, and the state providers, whose bindings are made elsewhere. Nothing is
 * created or started by hand here; a new class has to be added to the group it belongs to before
 * the container can supply it.
 */
#include "farm/glade/GladeInstaller.h"

#include "base/Container.h"
#include "farm/glade/entrance/GladeEntrance.h"
#include "farm/glade/entrance/GladeFeatureProvider.h"
#include "farm/glade/entrance/GladeLobbyBadge.h"
#include "farm/glade/states/GladeStateProviders.h"
#include "farm/glade/states/GoldenGladeLevelProposalGameEventSpecificBehaviour.h"
#include "farm/glade/states/RootGladeStateImplementation.h"
#include "map/scene/api/MapEntry.h"

namespace Features::GoldenGlade {

static void InstallEntrance(Container& container) {
  Engine::RegisterComponents<GladeLobbyBadgeView>();
  container.Bind<GladeFeatureProvider>().As<IGladeFeatureStatusProvider, Map::IGladeCropDecorations>().Single();
  // Whoever asks for the glade and whoever listens must share one observer, because a request
  // raised on another instance would not be heard.
  container.Bind<GladeEventStateObserver>().Single();
  Common::BindBadgeController<GladeLobbyBadgeController>(
      container, {{Common::BadgeType::GoldenGlade, Common::BadgeRegion::MapTopRight, 6}});
  container.Bind<GladeMapHubPart>().Transient().Joins<Hub::MapHub>();
  container.Bind<GladeAssetStatusState>();
  container.Bind<GladeAssetsShadowPreloadController>().Joins<Map::MapEntry>("GladeAssetsShadowPreloadController");
}

static void InstallScene(Container& container) {
  // All the scene's views are registered as components, but only the canvas and the pyramids group
  // also get a holder in the container.
  Engine::RegisterComponents<GladeCanvas, GladePyramidsGroupView, GladePyramidView, GladeRowView, GladeChallengeView,
                             GladeGoldenChallengeView, GladeRowCompleteRewardPopupView, GladePyramidRewardPopupView>();
  BindHolder<GladeCanvas>(container);
  BindHolder<GladePyramidsGroupView>(container);
  container.Bind<InitializingGladeDataController>();
  container.Bind<InitializingGladeViewController>();
  container.Bind<GladePyramidController>();
  container.Bind<GladeUserInputScrollController>();
}

static void InstallStates(Container& container) {
  // Bound under the common type, so code that knows only Common::RootGladeState can reach the
  // glade.
  container.Bind<RootGladeStateImplementation>().As<Common::RootGladeState>();
  container.Bind<GladeStateMachine>();
  container.Bind<RootGladeStateMachineStackBuilder>().Single();
  container.Bind<CoreGladeState>();
  container.Bind<GladeMenuState>();
  container.Bind<GladeBackToFarmState>();
  container.Bind<ShowGladeAnimationState>();
  container.Bind<GladeLevelCompleteState>();
  container.Bind<GladeRowCompleteState>();
  container.Bind<GladeRowCompletePopupState>();
  container.Bind<GladeRowUnlockAnimationState>();
  container.Bind<CheckGladesPyramidCompletionState>();
  container.Bind<GladePyramidCompleteAnimationState>();
  container.Bind<GladeBonusEventController>();
  container.Bind<GoldenGladeLevelProposalGameEventSpecificBehaviour>()
      .As<LevelProposal::ILevelProposalGameEventSpecificBehaviour>()
      .Single();
}

void InstallGoldenGlade(Container& container) {
  InstallEntrance(container);
  InstallScene(container);
  InstallStates(container);
  InstallGladeStateProviders(container);
}

}  // namespace Features::GoldenGlade
