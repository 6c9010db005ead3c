/*
 * Registers the deco collection with the container: its currency, its store, the states and popups
 * of the store, and the parts that it adds to the farm and the map. InstallDecoCollection runs one
 * static function for each of these areas and then binds the item services. The bindings lean on
 * each other across the functions, as entries joined to the farm or the map name states and
 * controllers by their class names. Classes are often bound under an interface, and code that asks
 * for the interface doesn't need the class behind it.
 */
#include "farm/deco/DecoInstaller.h"

#include "common/player/repositories/RecordOfUser.h"
#include "engine/scene/ComponentType.h"
#include "farm/deco/badge/DecoScreenParts.h"
#include "farm/deco/badge/DecoStoreBadge.h"
#include "farm/deco/lessons/TutorialDecoStoreLobbyBadgeController.h"
#include "farm/deco/placement/DecoPlacementState.h"
#include "farm/deco/service/DecoCollectionVersionKeeper.h"
#include "farm/deco/service/DecoCurrencyFeature.h"
#include "farm/deco/states/DecoStoreConfirmationPopupStateImplementation.h"
#include "farm/deco/states/DecoStoreCoreStateImplementation.h"
#include "farm/deco/states/DecoStoreRootStateImplementation.h"
#include "map/scene/api/MapEntry.h"

namespace Features::Deco {

using Common::IFeature, Common::IFeatureInitialize, Common::IRepository;

static void InstallCurrency(Container& container) {
  using Config = DecoCurrencyAccumulationConfig;
  // A single binding carries all three interfaces, so that whoever starts the feature and whoever
  // asks for the currency deal with the same object.
  container.Bind<DecoCurrencyFeature>().As<IDecoCurrencyFeature, IFeature, IFeatureInitialize>().Single();
  container.Bind<Common::SegmentedOptionProvider<Config>>().As<Common::IOptionsRegistrator>().Single();
  container.Bind<DecoCurrencySpriteProvider>().As<Common::IImageRewardSpriteProvider>().Single();
  // Bound under the repository interface of its data type; DecoCurrencyData is what users of the
  // balance have to ask for.
  container.Bind<DecoCurrencyRepository>().As<IRepository<Common::DecoCurrencyData>>().Single();
}

static void InstallStore(Container& container) {
  container.Bind<DecoCollectionAnalytics>().Single();
  container.Bind<DecoStoreAlerts>().Single();
  // Besides the store's own interface, this joins the general lists of features, of initializers
  // and of live events.
  container.Bind<DecoStoreFeature>().As<IDecoStoreFeature, IFeature, IFeatureInitialize, Common::ILiveEvent>().Single();
  container.Bind<DecoStoreAssetsPreloader>().Single();
  container.Bind<DecoStoreAutoClaimService>().Single();
  container.Bind<DecoStoreTutorialFacade>().Single();
  container.Bind<DecoStoreNetworkModule>().As<IDecoStoreNetworkModule>().Single();
  container.Bind<DecoStoreService>().Single();
  container.Bind<DecoClaims>().Single();
  container.Bind<DecoPrizes>().Single();
  container.Bind<DecoStoreObserver>().Single();
  container.Bind<DecoCollectionVersionKeeper>().Single();

  // StoreStateRepository is the type to ask for; the RecordOfUser binding below is written against
  // it and not against DecoStoreRepository.
  container.Bind<DecoStoreRepository>().As<StoreStateRepository>().Single();
  container.Bind<DecoAutoClaimRepository>().As<IRepository<DecoAutoClaimInfo>>().Single();
  container.Bind<DecoClaimedPrizesRepository>().As<IRepository<DecoClaimedPrizes>>().Single();
  // These two wrap the repositories bound just above, through their interfaces. They are Eager,
  // unlike the Single bindings before them, as they have to work without somebody asking for them.
  container.Bind<Common::RecordOfUser<StoreStateRepository>>().Eager();
  container.Bind<Common::PrizesOfFarm<IRepository<DecoClaimedPrizes>>>().Eager();
}

static void InstallStates(Container& container) {
  // The views that the store's windows are built from. DecoWindows_test.cpp doesn't run this
  // installer and registers the same ten itself, so a view added here has to be added there as
  // well before a test can open its window.
  Engine::RegisterComponents<DecoStorePopupView, DecoStoreItemView, DecoStoreProgressBarView,
                             DecoStoreGiftMilestoneView, DecoCurrencyMeterView, DecoStoreConfirmationPopupView,
                             DecoCurrencyPopupView, DecoStoreCollectionPreviewPopupView,
                             DecoStorePrizeCollectionPopupView, DecoStoreExchangePopupView>();
  BindHolder<DecoStorePopupView>(container);
  // Where a state has an Implementation class, it is bound under the plain state name, which is
  // what the other states refer to.
  container.Bind<DecoStoreRootStateImplementation>().As<DecoStoreRootState>();
  container.Bind<DecoStoreTimerController>();
  container.Bind<DecoStoreStateMachine>();
  container.Bind<DecoStoreCoreStateImplementation>().As<DecoStoreCoreState>();
  container.Bind<DecoStoreConfirmationPopupStateImplementation>().As<DecoStoreConfirmationPopupState>();
  container.Bind<DecoStorePurchaseFlowState>();
  container.Bind<DecoStoreLowOnCurrencyPopupState>();
  container.Bind<DecoStoreInfoPopupState>();
  container.Bind<DecoStoreCollectionPreviewPopupState>();
  container.Bind<DecoStoreMilestoneCollectionState>();
  container.Bind<DecoStoreExchangePrizeCollectionStateImplementation>().As<DecoStoreExchangePrizeCollectionState>();
  container.Bind<DecoStorePrizeCheckState>();
  container.Bind<DecoStoreEndEventFlowState>();
  container.Bind<DecoStorePlacementStateImplementation>().As<DecoStorePlacementState>();
  // The only Transient binding among the states, so its users don't share one object.
  container.Bind<WayToPlay>().Transient();

  // The lessons of the store: a state and the controllers for its steps, from the first opening to
  // the first purchase and its confirmation.
  container.Bind<DecoStoreTutorialState>();
  container.Bind<DecoStoreTutorialFirstOpenController>();
  container.Bind<DecoStoreTutorialStarterPackController>();
  container.Bind<DecoStoreStarterPackPopupController>();
  container.Bind<DecoStoreTutorialBuyFirstItemController>();
  container.Bind<DecoStoreTutorialBuyFirstItemConfirmationController>();
}

static void JoinFarm(Container& container) {
  Engine::RegisterComponents<FarmDecoCollectionCompletePopupView>();
  container.Bind<FarmDecoCollectionCompletePopupController>();
  container.Bind<DecoPlacementState>();
  // The entry goes into the farm's states under a text key, which repeats the class name of the
  // state bound above. Renaming the class doesn't change the key, so both have to be kept in step
  // by hand.
  container.Bind<DecoPlacementEntry>().Transient().Joins<Farm::FarmStates>("DecoPlacementState");
  // The info popup's state itself is bound in InstallStates; here the farm only gets a way to
  // reach it.
  container.Bind<DecoInfoEntry>().Transient().Joins<Farm::FarmStates>("DecoStoreInfoPopupState");
  container.Bind<DecoFarmHubPart>().Transient().Joins<Farm::FarmHub>();
  container.Bind<FarmDecoMeter>().Joins<Farm::FarmScreenParts>();
  // The farm and the map use the same badge type. The region decides where each controller's badge
  // appears.
  Common::BindBadgeController<DecoCollectionFarmBadgeController>(
      container, {{Common::BadgeType::DecoStore, Common::BadgeRegion::FarmBottomRight, 0}});
}

static void JoinMap(Container& container) {
  Engine::RegisterComponents<DecoCollectionStoreBadgeView>();
  container.Bind<DecoCollectionBadgeNotificationService>().Single();
  container.Bind<DecoStoreEndEventTracker>().Single();
  container.Bind<DecoCurrencyMeterController>();
  Common::BindBadgeController<DecoCollectionMapBadgeController>(
      container, {{Common::BadgeType::DecoStore, Common::BadgeRegion::MapBottom, 0}});
  container.Bind<DecoMapHubPart>().Transient().Joins<Hub::MapHub>();
  container.Bind<DecoLessonAnswer>().Transient().Joins<Common::Tutorial::MapTutorialAnswers>();
  // The key names the controller bound above in this function, while the joined class is the map's
  // own part for it.
  container.Bind<MapDecoMeter>().Joins<Map::MapEntry>("DecoCurrencyMeterController");
  container.Bind<TutorialDecoStoreLobbyBadgeController>().Joins<Common::Tutorial::MapTutorials>("DecoStoreLobbyBadge");
}

// Calls the five parts before binding the item services. Leaving out InstallStates would leave the
// farm's entries pointing at states that nobody has bound.
void InstallDecoCollection(Container& container) {
  InstallCurrency(container);
  InstallStore(container);
  InstallStates(container);
  JoinFarm(container);
  JoinMap(container);
  container.Bind<DecoItemFacade>().As<IDecoItemFacade>().Transient();
  // IImageRewardSpriteProvider is also bound in InstallCurrency, so this interface has more than
  // one provider, and neither replaces the other's job.
  container.Bind<DecoItemRewardProvider>()
      .As<Common::IRewardFormatConverter, Common::IImageRewardSpriteProvider>()
      .Transient();
}

}  // namespace Features::Deco
