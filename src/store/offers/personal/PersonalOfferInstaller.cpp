/*
 * Wires the personal offers into the app's container. Services come first, then the states and
 * views, and last the places where other flows enter: the start of services, the map, its resume
 * and the shop. Those flows, apart from the start of services and the map's decorator and badge,
 * all run RootPersonalOfferState, and the payload made for each tells it what set it off.
 */
#include "assets/features/FeatureSetup.h"
#include "assets/pools/GlobalPrewarmPrefabsController.h"
#include "map/hub/api/MapChain.h"
#include "map/hub/api/MapDecorators.h"
#include "session/login/api/ServicesStart.h"
#include "store/offers/OffersInstallers.h"
#include "store/offers/badges/BadgeDecorators.h"
#include "store/offers/badges/PersonalOfferBadgeController.h"
#include "store/offers/personal/states/ShowPersonalOfferPopupState.h"
#include "store/offers/personal/states/TriggerStates.h"
#include "store/shop/api/StoreChain.h"

namespace Features::Offers {

static void BindPersonalOfferServices(Container& container) {
  using Common::IBootstrapInitialize;
  container.Bind<Zeb::PersonalOffers::PersonalOffersClient>().Transient();
  container.Bind<PersonalOffersAnalytics>().Single();
  container.Bind<PersonalOffersService>().As<IBootstrapInitialize, Compliance::IPlayerTraces>().Single();
  container.Bind<PersonalOfferTimer>().As<IBootstrapInitialize>().Single();
  // One instance stands behind all these interfaces, so erasing the player's traces empties the
  // same record that was loaded at the start and that the repository's users read.
  container.Bind<PersonalOffersDataRepository>()
      .As<Common::IRepository<PersonalOffersData>, Common::IPostBaseInitialize, Compliance::IPlayerTraces>()
      .Single();
  // Has to be shared: it holds the active offer in a field, and the timer must hear and change the
  // same instance that the others read.
  container.Bind<PersonalOfferObserver>().Single();
  container.Bind<PersonalOfferBadgeObserver>().Single();
  container.Bind<PersonalOfferPurchaseReceipt>().Single();
  container.Bind<PersonalOfferDataProvider>().Single();
  // The subscription to pauses is made in Initialize, so the cooldown depends on this bootstrap
  // binding; the same holds for PersonalOfferTimer and its ticks.
  container.Bind<PersonalOfferResumeCooldown>().As<IBootstrapInitialize>().Single();
  // Sets up the asset type that PersonalOfferDataProvider downloads and then reads back from the
  // cache; kOfferAssetsLifeTime goes to the cleanup of that cache.
  Common::AssetService::SetupDynamicFeature<PersonalOfferAssets>(container)
      .SetCacheCleanupOptions({kOfferAssetsLifeTime})
      .Install();
}

static void BindPersonalOfferStates(Container& container) {
  using Popup = ShowPersonalOfferPopupState;
  Engine::RegisterComponents<PersonalOfferPopupView, PersonalOfferLayoutView, PersonalOfferDynamicRewardItemView,
                             PersonalOfferBadgeView>();
  // Each opening makes its own copies: only the templates are kept.
  Common::BindPrewarm<PersonalOfferPopupView>(container, Popup::PersonalOfferPopupKey, 0);
  Common::BindPrewarm<PersonalOfferLayoutView>(container, Popup::PersonalOfferLayoutKey, 0);
  Common::BindPrewarm<PersonalOfferDynamicRewardItemView>(container, Popup::DynamicRewardItemKey, 0);

  container.Bind<PersonalOffersStateMachine>();
  container.Bind<RootPersonalOfferState>();
  container.Bind<LoginPersonalOfferState>();
  container.Bind<TriggerPersonalOfferState>();
  container.Bind<ShowPersonalOfferPopupState>();
  // Listed with the states because it is run like one, with a payload and for a result.
  container.Bind<PersonalOfferPurchaseProductController>();
}

static void JoinFlowsWithPersonalOffers(Container& container) {
  using Root = RootPersonalOfferState;
  // The update is started and not awaited, so a slow answer about offers doesn't hold up the start
  // of the services.
  Common::JoinServicesStart<PersonalOffersService>(
      container, "PersonalOffers",
      [](auto& offers, CancellationToken token) { offers.UpdateActiveOffer(token).Forget(); });

  Hub::JoinMapChain<Root>(container, "LoginPersonalOffer", [](auto&) { return TriggerLoginOfferRootPayload(); });
  Hub::JoinMapChain<Root>(container, "BackToLobbyPersonalOffer",
                          [](auto&) { return TriggerBackToLobbyOfferRootPayload(); });
  // Joins the chain of a resumed map, not the default chain of the two entries above, and so has a
  // payload of its own.
  Hub::JoinMapChain<Root, Hub::MapResumeChain>(container, "LoginPersonalOfferState",
                                               [](auto&) { return ResumePersonalOfferPayload(); });
  container.Bind<ShowPersonalOfferStateMachineDecorator>().Joins<Hub::MapDecorators>("ShowPersonalOffer");
  Common::BindBadgeController<PersonalOfferBadgeController>(
      container, {{Common::BadgeType::PersonalOffers, Common::BadgeRegion::MapTopLeft, 2}});

  // The trigger and the purchase source come from the request that opened the shop, so whoever
  // opens it decides which offer is asked for.
  Store::JoinStoreChain<Root>(container, "OutOfCreditsOffer", [](auto& visit) {
    return TriggerOutOfCreditsOfferRootPayload{
        {visit.Request.PersonalOfferTriggerBeforeOpen, visit.Request.PurchaseSourceType}};
  });
  // Built from the visit's result instead of its request: what the visit came to matters here.
  Store::JoinStoreChain<Root>(container, "ClosedPaymentPageOffer",
                              [](auto& visit) { return TriggerClosedPaymentPageOfferRootPayload{visit.Result}; });
}

void InstallPersonalOffers(Container& container) {
  BindPersonalOfferServices(container);
  BindPersonalOfferStates(container);
  JoinFlowsWithPersonalOffers(container);
}

}  // namespace Features::Offers
