#include "store/piggy/PiggyInstaller.h"

#include "common/player/repositories/RecordOfUser.h"
#include "engine/scene/ComponentType.h"
#include "map/hub/api/MapChain.h"
#include "map/scene/api/MapEntry.h"
#include "store/piggy/lessons/TutorialPiggyOnMapController.h"
#include "store/piggy/map/CheatPiggyMoveController.h"
#include "store/piggy/map/PiggyMapStates.h"
#include "store/piggy/popup/PiggyStateImplementation.h"

namespace Features::Piggy {

static void BindServices(Container& container) {
  container.Bind<PiggyService>().As<IPiggyService>().Joins<Common::GameServices>("Piggy").Single();
  container.Bind<PiggyServiceMessagingListener>().Single();
  container.Bind<PiggyFacade>().As<IPiggyFacade, Playfield::IPiggyActivity>().Single();
  container.Bind<PiggyAssetsFacade>().As<Common::IBootstrapInitialize>().Single();
  container.Bind<PiggyProgressRepository>()
      .As<IPiggyProgress, Common::IBaseInitialize, Compliance::IPlayerTraces>()
      .Single();
  container.Bind<Common::RecordOfUser<IPiggyProgress>>().Eager();
  container.Bind<PiggyStatusNetworkModule>().Single();
  container.Bind<PiggyAnalytics>().Single();
  container.Bind<PiggyBonusAnalytics>().Single();
  container.Bind<PiggyAssetNameResolver>().Single();
  Common::AssetService::SetupDynamicFeature<PiggyFeatureAssets>(container)
      .WithOfflineMode()
      .WithPreload<PiggyAssetNameResolver>()
      .DownloadAssetsOnLoad()
      .Install();
}

static void BindOnMap(Container& container) {
  container.Bind<PiggyOnMapViewModel>().Single();
  container.Bind<PiggyOnMapControllerImplementation>().As<PiggyOnMapController>();
  container.Bind<CheatPiggyMoveController>();
  container.Bind<PiggyPrewarmController>().Joins<Map::MapEntry>("PiggyPopupPool");
  container.Bind<PiggyAssetsPreload>().Joins<Map::MapEntry>("PiggyAssetsPreload");
  container.Bind<PiggyHubPart>().Transient().Joins<Hub::MapHub>().Joins<Common::Tutorial::MapTutorialAnswers>();
  container.Bind<OpenPiggyPopupAction>().Transient().Joins<Offers::InAppActions>("OpenPiggyPopup");
  container.Bind<PiggyMaxedOutAnimationState>();
  Hub::JoinMapChain<PiggyMaxedOutAnimationState>(container, "PiggyMaxedOutAnimationState");
  container.Bind<PiggyPurchaseRecoveryState>();
  Hub::JoinMapChain<PiggyPurchaseRecoveryState>(container, "PiggyPurchaseRecoveryState");
}

static void BindPopupStates(Container& container) {
  BindHolder<PiggyPopupStateData>(container);
  BindHolder<PiggyPopupView>(container);
  container.Bind<PiggyStateImplementation>().As<PiggyState>();
  container.Bind<PiggyStateMachine>();
  container.Bind<RootPiggyPopupState>();
  container.Bind<PiggyPopupStateDataLoaderController>();
  container.Bind<PiggyPopupStateMachine>();
  container.Bind<CorePiggyPopupState>();
  container.Bind<PiggyInfoPopupState>();
  container.Bind<PiggyCollectFreemiumState>();
  container.Bind<PiggyPopupTutorialsState>();
  container.Bind<PiggyPopupPurchaseState>();
  container.Bind<PiggyPopupRewardState>();
  container.Bind<PiggyNoInternetGenericPopupState>();
  container.Bind<PiggyPurchaseInterruptedGenericPopupState>();
}

static void BindLessons(Container& container) {
  container.Bind<TutorialPiggyOnMapController>().Joins<Common::Tutorial::MapTutorials>("PiggyOnMap");
  container.Bind<TutorialPiggyMaxedOutController>();
  container.Bind<TutorialPiggyFirstTimeController>();
  container.Bind<TutorialPiggyFreemiumController>();
  container.Bind<TutorialPiggyFreemiumHelperController>();
  container.Bind<TutorialPiggyNotAGoodDealController>();
}

void InstallPiggy(Container& container) {
  Engine::RegisterComponents<PiggyOnMapView, PiggyInPopupView, PiggyPopupView, PiggyPopupProgressView,
                             PiggyPopupPurchaseButtonView, PiggyBannerView, PiggyExtraRewardsView,
                             ExtraRewardElementView, PiggyInfoPopupView>();
  BindServices(container);
  BindOnMap(container);
  BindPopupStates(container);
  BindLessons(container);
}

}  // namespace Features::Piggy
