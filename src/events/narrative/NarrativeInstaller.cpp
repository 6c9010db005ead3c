/*
 * Wires the event into the container in two steps. InstallNarrative binds what lives apart from
 * any view: configuration, progress, switches, analytics and art. InstallNarrativeControllers adds
 * the popup, the lessons, the badge and the parts that join the map, and these take the providers
 * of the first step, so both must have run before a controller is resolved. Two small map parts
 * are defined here as well: one turns a request into the popup's state, the other starts the
 * popup's download.
 */
#include "events/narrative/NarrativeInstaller.h"

#include "common/configurations/SegmentedOptionProvider.h"
#include "events/narrative/NarrativeMissionsButton.h"
#include "events/narrative/badge/NarrativeBadgeController.h"
#include "events/narrative/badge/NarrativeForceCollectState.h"
#include "events/narrative/lessons/NarrativeBadgeTutorials.h"
#include "events/narrative/lessons/NarrativeMissionsTutorials.h"
#include "events/narrative/popup/NarrativeRootStateImplementation.h"
#include "framework/states/State.h"
#include "map/hub/api/MapChain.h"
#include "map/scene/api/MapEntry.h"

namespace Features::Narrative {

using namespace Common;

namespace {

/// Opens the popup for the badge and its lessons.
class NarrativeHubPart : public Hub::HubPart {
 public:
  NarrativeHubPart(Ref<NarrativeStateRequestObserver> requests, Factory<NarrativeRootState> root)
      : _requests(std::move(requests)), _root(std::move(root)) {}

  void OnInitialize() override {
    // The request ends this part: it completes with a transition to the popup's root state, and
    // the payload travels along, so the state learns what was asked for.
    Listen(_requests->NarrativeStateRequested, [this](const NarrativeStatePayload& payload) {
      Complete(StateMachineTools::GoTo(_root).WithPayload(payload));
    });
  }

 private:
  Ref<NarrativeStateRequestObserver> _requests;
  Factory<NarrativeRootState> _root;
};

/// Downloads the popup in the background when the map is shown.
class NarrativeAssetsPreload : public Controller<> {
 public:
  NarrativeAssetsPreload(Ref<NarrativeStateProvider> feature, Ref<NarrativeAssetsFacade> assets)
      : _feature(std::move(feature)), _assets(std::move(assets)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken) override {
    // Only the flag is checked here. The facade's own ShouldPreloadAssets is stricter: the
    // missions must be ready, the event must still run and the popup must not be on the device
    // yet.
    if (_feature->IsFeatureFlagEnabled()) _assets->TryRequestStartPreloadAssets();
    return {};
  }

 private:
  Ref<NarrativeStateProvider> _feature;
  Ref<NarrativeAssetsFacade> _assets;
};

void InstallPopup(Container& container) {
  // Bound under the base type because NarrativeHubPart asks for a Factory of NarrativeRootState
  // and doesn't name the implementation.
  container.Bind<NarrativeRootStateImplementation>().As<NarrativeRootState>();
  container.Bind<NarrativeStateMachine>();
  container.Bind<NarrativeCoreState>();
  container.Bind<NarrativeCollectState>();
  container.Bind<NarrativeInfoPopupState>();
  container.Bind<NarrativePuzzleSetupController>();
  container.Bind<NarrativeRewardsController>();
  container.Bind<NarrativeTooltipController>();
  container.Bind<NarrativeCollector>().Single();
  container.Bind<NarrativeRewardFormat>().Single();
  Engine::RegisterComponents<NarrativePopupView, NarrativeInfoPopupView, NarrativeProgressBarView,
                             NarrativeMilestoneIconView, NarrativePuzzleView, NarrativePuzzleElementView,
                             NarrativeRewardView, NarrativeGiftRewardView, NarrativeMilestoneGiftRewardView,
                             NarrativeTooltipView>();
}

void InstallLessons(Container& container) {
  using Common::Tutorial::MapTutorials;
  container.Bind<TutorialNarrativeFirstImpressionBadgeController>().Joins<MapTutorials>(
      "NarrativeFirstImpressionBadge");
  container.Bind<TutorialNarrativeFirstProgressionBadgeController>().Joins<MapTutorials>(
      "NarrativeFirstProgressionBadge");
  container.Bind<NarrativeIntroducedBadge>().Single();
  container.Bind<NarrativeTutorialsState>();
  container.Bind<NarrativeTutorialPopupFirstImpressionController>();
  container.Bind<NarrativeMissionsTutorials>().As<INarrativeMissionsTutorials>().Single();
  // The two states of the missions popup's lessons are bound under their base types, while the
  // controllers that follow are bound as themselves.
  container.Bind<MissionsPopupNarrativeFirstImpressionTutorialStateImplementation>()
      .As<MissionsPopupNarrativeFirstImpressionTutorialState>();
  container.Bind<MissionsPopupNarrativeFirstProgressionTutorialStateImplementation>()
      .As<MissionsPopupNarrativeFirstProgressionTutorialState>();
  container.Bind<TutorialMissionsPopupNarrativeFirstImpressionController>();
  container.Bind<TutorialMissionsPopupNarrativeFirstProgressionController>();
}

}  // namespace

void InstallNarrative(Container& container) {
  container.Bind<SegmentedOptionProvider<NarrativeConfigDto>>().As<IOptionsRegistrator>().Single();
  // The record behind this repository holds the balance and the viewed energy. The providers below
  // keep no copy and read it at each call.
  container.Bind<NarrativeRepository>().As<IRepository<NarrativeData>, IPostBaseInitialize>().Single();
  container.Bind<NarrativeConfigDataProvider>().As<IPostBaseInitialize, Compliance::IPlayerTraces>().Single();
  container.Bind<NarrativeDataProvider>().As<INarrativeEnergy>().Single();
  // Must be a single instance: the mark that the badge has found the event over is a plain field,
  // and the missions popup reads it to decide about its button.
  container.Bind<NarrativeEventDataProvider>().Single();
  // As ILiveEvent it is asked to look for the next run, and it asks the server again only when no
  // piece is waiting, the flag is on and the time is over.
  container.Bind<NarrativeStateProvider>().As<IFeature, IFeatureInitialize, ILiveEvent>().Single();
  container.Bind<NarrativeAnalytics>().As<IBaseInitialize>().Single();
  container.Bind<SubNarrativeAnalytics>().As<INarrativeAnalyticsObserver>().Single();
  container.Bind<NarrativeMissionsLink>().As<INarrativeForMissions>().Single();
  container.Bind<NarrativeStateNotifier>().Single();
  // This observer and the next are meeting points: the event is a member, so a request reaches a
  // listener only if both sides hold the same instance.
  container.Bind<NarrativeStateRequestObserver>().Single();
  container.Bind<NarrativeDynamicDataObserver>().Single();

  // Shared by the badge, the missions popup and the rules of the missions. A second instance would
  // answer IsAvailable with false although the art had been loaded into the first.
  container.Bind<NarrativeAssetHolder>().As<IImageRewardSpriteProvider>().Single();
  container.Bind<NarrativeAssetsFacade>().As<IBootstrapInitialize>().Single();
  container.Bind<NarrativeAssetNameResolver>().Single();
  // The resolver supplies the asset key from the configuration, so this download can't be named
  // before a valid configuration has come.
  AssetService::SetupDynamicFeature<NarrativeAssets>(container)
      .WithOfflineMode()
      .WithPreload<NarrativeAssetNameResolver>()
      .DownloadAssetsOnLoad()
      .Install();
}

void InstallNarrativeControllers(Container& container) {
  InstallPopup(container);
  InstallLessons(container);
  BindBadgeController<NarrativeBadgeController>(container, {{BadgeType::Narrative, BadgeRegion::MapTopRight, 1}});
  Engine::RegisterComponents<NarrativeBadgeView>();
  // The same part serves the hub and the lessons of the map, so a request for the popup is
  // answered in either. Transient gives each its own, as a part is finished by its first request.
  container.Bind<NarrativeHubPart>().Transient().Joins<Hub::MapHub>().Joins<Common::Tutorial::MapTutorialAnswers>();
  container.Bind<NarrativeAssetsPreload>().Joins<Map::MapEntry>("NarrativeAssetsPreload");
  container.Bind<NarrativeForceCollectState>();
  // The try gets nothing of the arrival but its canvas.
  Hub::JoinMapChain<NarrativeForceCollectState>(container, "NarrativeForceCollectState", [](auto& arrival) {
    return std::make_shared<NarrativeForceCollectTry>(arrival.Canvas);
  });
  container.Bind<NarrativeMissionsPopupControllerImplementation>().As<NarrativeMissionsPopupController>();
}

}  // namespace Features::Narrative
