/*
 * Registers the in-app messages in the container and connects them to the flows that fetch or show
 * them. InstallInApps binds services, then states, then the joins to service start, levels, map
 * and store. The small classes turn game events into one of two things: a moment reported to
 * InAppTriggerNotifier, for which InAppsRefreshService fetches, or a transition into
 * RootInAppState with a payload that names the trigger. Fetching and showing are thus separate
 * paths, which meet in the cache that InAppsService fills and drains.
 */
#include "assets/features/FeatureSetup.h"
#include "assets/pools/GlobalPrewarmPrefabsController.h"
#include "farm/season/api/FarmProgress.h"
#include "framework/states/State.h"
#include "map/hub/api/HubPart.h"
#include "map/hub/api/MapChain.h"
#include "map/hub/api/MapDecorators.h"
#include "playfield/requests/ILevelListener.h"
#include "playfield/requests/LevelParts.h"
#include "presentation/flows/MenuDoors.h"
#include "session/login/api/ServicesStart.h"
#include "store/offers/OffersInstallers.h"
#include "store/offers/badges/BadgeDecorators.h"
#include "store/offers/badges/InAppsBadgeController.h"
#include "store/offers/messages/InAppsAnalytics.h"
#include "store/offers/messages/InAppsRefresh.h"
#include "store/offers/messages/states/InAppPopupState.h"
#include "store/offers/messages/states/PreloadingInAppResourcesState.h"
#include "store/offers/messages/states/ProcessInAppCtaActionState.h"
#include "store/shop/api/StoreChain.h"

namespace Features::Offers {

namespace {

/// The messages for the way back are fetched while the level is played.
class InAppsLevelPart : public Controller<Playfield::LevelRequest> {
 public:
  explicit InAppsLevelPart(Ref<InAppTriggerNotifier> moments) : _moments(std::move(moments)) {}

 private:
  Task<> OnInitialize(Playfield::LevelRequest, CancellationToken) override { return {}; }
  Task<> Running(CancellationToken) override {
    // This just announces the moment. InAppsRefreshService starts the fetch and lets it run on by
    // itself, so the part ends at once and the level doesn't wait for a server.
    _moments->Reached(InAppMoment::BackToMap);
    return {};
  }

  Ref<InAppTriggerNotifier> _moments;
};

/// Those for the next level are fetched when one of the main map is won.
class InAppsLevelListener : public Object, public Playfield::ILevelListener {
 public:
  explicit InAppsLevelListener(Ref<InAppTriggerNotifier> moments) : _moments(std::move(moments)) {}

  void OnLevelStarting(const Playfield::RequestPlayfieldStatePayload& request) override {
    // The win handler doesn't look at its event, so the kind of level is noted here, and each
    // start overwrites the note of the one before.
    _isProgressLevel = request.StartLevelConfig.IsProgressLevel();
  }
  void OnLevelWon(const Playfield::FinishPlayfieldEvent&) override {
    if (_isProgressLevel) _moments->Reached(InAppMoment::NextLevelUp);
  }

 private:
  Ref<InAppTriggerNotifier> _moments;
  // The listener is bound as a single one, so the start and the win meet in the same flag. It is
  // false before the first start, so a win without one announces nothing.
  bool _isProgressLevel = false;
};

// Leads from the map to the after-harvest messages: the end of a harvest completes this part with
// a transition into RootInAppState.
class AfterHarvestHubPart : public Hub::HubPart {
 public:
  AfterHarvestHubPart(Ref<Harvest::IHarvestNotifier> harvest, Ref<InAppsService> inApps, Factory<RootInAppState> root)
      : _harvest(std::move(harvest)), _inApps(std::move(inApps)), _root(std::move(root)) {}

  void Subscribe() override {
    Listen(_harvest->EndHarvest, [this] {
      // Asked at each harvest and not once in Subscribe, so a flag that changes while the map is
      // open counts from the next harvest on. While it is off the part isn't completed and goes on
      // listening.
      if (!_inApps->IsFeatureAvailable()) return;
      Complete(
          StateMachineTools::GoTo(_root).WithPayload(GenericTriggerInAppsRootPayload{{{InAppsTrigger::AfterHarvest}}}));
    });
  }

 private:
  Ref<Harvest::IHarvestNotifier> _harvest;
  Ref<InAppsService> _inApps;
  Factory<RootInAppState> _root;
};

void BindInAppServices(Container& container) {
  using Common::IBootstrapInitialize;
  container.Bind<Zeb::InApps::InAppsClient>().Transient();
  container.Bind<InAppsObserver>().Single();
  container.Bind<InAppsNotifier>().Single();
  container.Bind<InAppsBadgeObserver>().Single();
  container.Bind<InAppsBadgeNotifier>().Single();
  // This and the journey storage have to exist once: InAppsService empties both when the user
  // changes, and a second copy would keep the former user's messages.
  container.Bind<CachedInAppsInfoProvider>().Single();
  container.Bind<InAppsJourneyStorage>().Single();
  container.Bind<StoredInAppsProvider>().Single();
  container.Bind<InAppsViewInfoProvider>().Single();
  container.Bind<InAppsConditionalTriggerProvider>().As<IInAppsConditionalTriggerProvider>().Single();
  // The analytics and the rotation listen before the backups are activated.
  container.Bind<InAppsAnalytics>().As<IBootstrapInitialize>().Single();
  container.Bind<InAppsBadgeRotationService>().As<IBootstrapInitialize>().Single();
  // Bound under both interfaces as one instance, so that erasing the player's traces empties the
  // same queue that the flows use.
  container.Bind<InAppsService>().As<IBootstrapInitialize, Compliance::IPlayerTraces>().Single();
  container.Bind<ActiveInAppsService>().As<IBootstrapInitialize>().Single();
  container.Bind<InAppsRefreshService>().As<IBootstrapInitialize>().Single();
  // Not a bootstrap service like those above: its Initialize is called when the services start, in
  // JoinFlowsWithInApps.
  container.Bind<InAppsJourneyService>().Single();
  container.Bind<InAppsConfirmationHandler>().Single();

  container.Bind<DynamicFieldDataProviderFacade>().Transient();
  container.Bind<LevelCostDynamicFieldDataProvider>().As<IDynamicFieldDataProvider>().Transient();
  container.Bind<Farm::MyFarmGrandPrizeDynamicFieldDataProvider>().As<IDynamicFieldDataProvider>().Transient();

  using Common::AssetService::SetupDynamicFeature;
  container.Bind<OfferAssetsProvider>().Single();
  // Popup and badge assets are two features of their own but share kOfferAssetsLifeTime, so a
  // change of that constant reaches both.
  SetupDynamicFeature<InAppPopupAssets>(container)
      .SetCacheCleanupOptions({kOfferAssetsLifeTime})
      .WithOfflineMode()
      .Install();
  SetupDynamicFeature<InAppBadgeAssets>(container)
      .SetCacheCleanupOptions({kOfferAssetsLifeTime})
      .WithOfflineMode()
      .Install();
}

void BindInAppStates(Container& container) {
  Engine::RegisterComponents<InAppPopupView, OfferRewardView, InAppBadgeView>();
  Common::BindPrewarm<InAppPopupView>(container, InAppPopupState::InAppPopupKey, 0);

  container.Bind<InAppChangeStateNotifier>().Single();
  container.Bind<InAppsStateMachine>();
  container.Bind<RootInAppStateImplementation>().As<RootInAppState>();
  container.Bind<InitialSequenceInAppState>();
  container.Bind<ValidationInAppState>();
  container.Bind<PreloadingInAppResourcesState>();
  container.Bind<InAppPopupState>();
  container.Bind<ProcessInAppCtaActionState>();
  container.Bind<InAppCollectRewardController>();
  container.Bind<InAppsRefreshControllerImplementation>().As<InAppsRefreshController>();
}

void JoinFlowsWithInApps(Container& container) {
  Common::JoinServicesStart<InAppsJourneyService>(container, "InAppsJourney",
                                                  [](auto& journey, CancellationToken) { journey.Initialize(); });
  // Announces the login as a step of the services' start. If messages aren't available by then,
  // InAppsRefreshService remembers it and tries again when the flags are updated.
  Common::JoinServicesStart<InAppTriggerNotifier>(
      container, "InAppsLogin", [](auto& moments, CancellationToken) { moments.Reached(InAppMoment::Login); });
  container.Bind<InAppsLevelPart>().Joins<Playfield::LevelParts>("InAppsRefresh");
  container.Bind<InAppsLevelListener>().As<Playfield::ILevelListener>().Single();

  // The payload is made at each arrival, so it carries the map type of that arrival and not one
  // known at installation.
  Hub::JoinMapChain<RootInAppState>(container, "RootInAppState", [](auto& arrival) {
    return SequentialInAppsRootPayload{arrival.Payload->GoToMapType};
  });
  container.Bind<AfterHarvestHubPart>().Transient().Joins<Hub::MapHub>();
  container.Bind<ShowInAppStateMachineDecorator>().Joins<Hub::MapDecorators>("ShowInApp");
  Common::BindBadgeController<InAppsBadgeController>(
      container, {{Common::BadgeType::InApps, Common::BadgeRegion::MapMiddleLeft, 0}});

  // Both store steps lead into RootInAppState and differ in their payload: this one passes on the
  // result of the visit, the next one takes nothing from it.
  Store::JoinStoreChain<RootInAppState>(container, "StorePurchaseInApps", [](auto& visit) {
    return StorePurchaseTriggerInAppsRootPayload{visit.Result};
  });
  Store::JoinStoreChain<RootInAppState>(container, "CommonPurchaseInApps",
                                        [](auto&) { return CommonPurchaseTriggerInAppsRootPayload(); });
}

}  // namespace

void InstallInApps(Container& container) {
  BindInAppServices(container);
  BindInAppStates(container);
  JoinFlowsWithInApps(container);
}

}  // namespace Features::Offers
