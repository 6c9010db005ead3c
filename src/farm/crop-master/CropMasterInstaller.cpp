/*
 * Wires the crate on the map, the popups, the checks made on arrival at the map and the mini-game
 * into one container. Views are registered as engine components, states and controllers are bound
 * so that others can ask for them, and some controllers are joined to the entry of the map so that
 * they run with it. Objects that carry shared state are bound as single instances, because the
 * controllers and states meet only through them.
 */
#include "farm/crop-master/CropMasterInstaller.h"

#include "base/Container.h"
#include "farm/crop-master/map/CheckCrateStates.h"
#include "farm/crop-master/map/CrateOnMapController.h"
#include "farm/crop-master/map/CropMasterIntroState.h"
#include "farm/crop-master/map/GoToMostProfitablePlayerMarkerState.h"
#include "farm/crop-master/map/UnlockFirstLevelOfNextCropOnMapEnterController.h"
#include "farm/crop-master/mini-game/CropMasterExitFromMapToMiniGameState.h"
#include "farm/crop-master/mini-game/CropMasterMiniGameRootState.h"
#include "farm/crop-master/popups/CompleteCropPopupState.h"
#include "farm/crop-master/popups/CrateUpdatePopupState.h"
#include "farm/crop-master/popups/InfoPopupStates.h"
#include "map/scene/api/MapEntry.h"

namespace Features::CropMaster {

using namespace Common;
using Features::Map::MapEntry;

namespace {

/// Downloads the game in the background when the map is shown.
class CropMasterMiniGameAssetsPreload : public Controller<> {
 public:
  explicit CropMasterMiniGameAssetsPreload(Ref<CropMasterMiniGameAssetsFacade> assets) : _assets(std::move(assets)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  // Only asks for the download and finishes at once, so showing the map does not wait for the
  // assets. The check comes first so that no request goes out when no preload is needed.
  Task<> Running(CancellationToken) override {
    if (_assets->IsPreloadNeeded()) _assets->RequestStartPreloadAssets();
    return {};
  }
  Ref<CropMasterMiniGameAssetsFacade> _assets;
};

void InstallCrateOnMap(Container& container) {
  Engine::RegisterComponents<CrateOnMapView, CropMasterStarsProgressBarView, CropMasterTutorialInfoView>();
  // Must stay single: CrateOnMapController places the view in this object, and
  // CropMasterCheckStarsProgressionState later counts the stars up through it. With an instance
  // each, the second would hold no view and its calls would do nothing.
  container.Bind<CrateOnMapViewModel>().As<Features::Map::ICrateOnMapView>().Single();
  container.Bind<CrateOnMapController>().Joins<MapEntry>("CrateOnMapController");
  container.Bind<UnlockFirstLevelOfNextCropOnMapEnterController>().Joins<MapEntry>(
      "UnlockFirstLevelOfNextCropOnMapEnterController");
  // CrateOnMapController takes a factory of this state and goes to it when the crate is clicked.
  container.Bind<HandleCrateClickState>();
  container.Bind<GoToMostProfitablePlayerMarkerState>();
  container.Bind<CropMasterIntroState>();
}

void InstallPopups(Container& container) {
  Engine::RegisterComponents<PicksTextView, CrateInfoView, CratesInfoPopupView, HowToPopupView, PreviewPopupView,
                             CompleteCropPopupView, CropMasterCrateUpdatePopupView>();
  container.Bind<InfoPopupState>();
  container.Bind<HowToPopupState>();
  container.Bind<PreviewPopupState>();
  container.Bind<CompleteCropPopupState>();
  // The target of CropMasterCheckCrateUnlockOrUpgrade, which takes it as a factory.
  container.Bind<CropMasterCrateUpdatePopupState>();
}

// Binds the four checks and joins them to the chain that follows an arrival at the map. The last
// argument of each join cuts the arrival down to the payload which that state takes.
void InstallMapChain(Container& container) {
  container.Bind<CheckCropMasterIntroState>();
  container.Bind<CheckCropCompletionState>();
  container.Bind<CropMasterCheckStarsProgressionState>();
  container.Bind<CropMasterCheckCrateUnlockOrUpgrade>();
  // The first two checks get only the number of the map, and the cast turns the index type into a
  // plain int.
  auto mapOf = [](const Hub::MapArrival& arrival) { return int(arrival.Payload->MapIndex); };
  Hub::JoinMapChain<CheckCropMasterIntroState>(container, "CheckCropMasterIntroState", mapOf);
  Hub::JoinMapChain<CheckCropCompletionState>(container, "CheckCropCompletionState", mapOf);
  // Takes the whole arrival, since it needs the map's context to find a stone as well as the
  // payload.
  Hub::JoinMapChain<CropMasterCheckStarsProgressionState>(container, "CropMasterCheckStarsProgressionState",
                                                          std::identity());
  // Takes only the payload, so a pointer to that member serves as the projection.
  Hub::JoinMapChain<CropMasterCheckCrateUnlockOrUpgrade>(container, "CropMasterCheckCrateUnlockOrUpgrade",
                                                         &Hub::MapArrival::Payload);
}

void InstallMiniGame(Container& container) {
  Engine::RegisterComponents<CropMasterMiniGameView, CropMasterMiniGamePrizeView, CropMasterMiniGameUIView,
                             MiniGameButtonView>();
  BindHolder<CropMasterMiniGameView>(container);
  BindHolder<CropMasterMiniGameUIView>(container);
  container.Bind<CropMasterExitFromMapToMiniGameState>();
  container.Bind<CropMasterMiniGameRootState>();
  container.Bind<CropMasterMiniGameIntroState>();
  container.Bind<CropMasterMiniGamePlayState>();
  container.Bind<CropMasterMiniGameCollectOrOneMoreState>();
  container.Bind<CropMasterMiniGameCollectingState>();
  // Transient, unlike the single bindings here: whoever asks gets an instance of its own.
  container.Bind<CropMasterVideoAdsService>().Transient();
  container.Bind<CropMasterMiniGamePickTutorialController>();
  container.Bind<CropMasterMiniGameVideoAdsTutorialController>();
  // Single, so that the preload below and other users of the assets share one state of the
  // download.
  container.Bind<CropMasterMiniGameAssetsFacade>().As<IBootstrapInitialize>().Single();
  container.Bind<CropMasterMiniGameAssetsPreload>().Joins<MapEntry>("CropMasterMiniGameAssetsPreload");
}

}  // namespace

void InstallCropMaster(Container& container) {
  container.Bind<CropMasterAnalytics>().Single();
  container.Bind<CropMasterConfigProvider>().As<IOptionsRegistrator>().Single();
  container.Bind<CropMasterFacade>().As<INextLevelLock>().Single();
  InstallCrateOnMap(container);
  InstallPopups(container);
  InstallMapChain(container);
  InstallMiniGame(container);
}

}  // namespace Features::CropMaster
