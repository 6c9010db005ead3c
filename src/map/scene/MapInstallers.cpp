#include "map/scene/MapInstallers.h"

#include "assets/pools/GlobalPrewarmPrefabsController.h"
#include "map/scene/RootMapStateImplementation.h"
#include "map/scene/WayToCurrentLevel.h"
#include "map/scene/canvas/MapArrowViews.h"
#include "map/scene/canvas/MapCanvasScrollView.h"
#include "map/scene/crops/CropEffectViews.h"
#include "map/scene/crops/CropsFullView.h"
#include "map/scene/crops/CropsSproutsView.h"
#include "map/scene/crops/CropsView.h"
#include "map/scene/download/AssetDownloadStates.h"
#include "map/scene/land/LandLayerView.h"
#include "map/scene/loading/LiveEvents.h"
#include "map/scene/marker/MapOutOfScreenPlayerMarkerViews.h"
#include "map/scene/marker/MapPlayerMarkerView.h"
#include "map/scene/marker/MapPlayerMoveControllers.h"
#include "map/scene/stones/LevelStoneView.h"
#include "playfield/helping-hand/ITutorialLevels.h"
#include "presentation/windows/popups/PopupStates.h"

namespace Features::Map {
namespace {

/// The lessons' configuration is that of the level's request; a level without one teaches only by its features.
class TutorialLevels : public Playfield::HelpingHand::ITutorialLevels {
 public:
  struct Needs {
    Ref<ObjectHolderAcrossControllersChildren<Data::TutorialLevelData>> Lessons;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
  };
  explicit TutorialLevels(Needs needs) : _use(std::move(needs)) {}

  bool IsTutorialLevel(const Data::Deal& level) const override {
    auto shown = _use.Tutorials->Get();
    if (!_use.Lessons->HasValue()) return Data::IsFeatureBasedTutorialLevel(level, *shown);
    return Data::IsTutorialLevel(level, {*_use.Player->Get(), *_use.Crops->Get(), *shown},
                                 *_use.Lessons->CurrentValue());
  }

 private:
  Needs _use;
};

void RegisterMapComponents() {
  using namespace Views;
  using namespace Views::Crops;
  using namespace Views::LevelStone;
  using Engine::RegisterComponents;
  RegisterComponents<MapCanvas, MapCanvasScrollView, MapArrowView, MapArrowContainerView, SafeAreaForMapArrow>();
  RegisterComponents<MapFieldView, MapViewHolder, BackgroundOnTheMapHolder, LandLayerView, DownloadView>();
  RegisterComponents<LevelStoneOnTheMapHolder, LuckyWheelOnTheMapHolder, ZavOnTheMapHolder, PiggyOnTheMapHolder>();
  RegisterComponents<MapPlayerMarkerView, MapOutOfScreenPlayerMarkerView, MapOutOfScreenPlayerMarkerContainerView>();
  RegisterComponents<CropsView, CropsSproutsView, CropsFullView, CropPiesView, CropParticlesView,
                     CropGoldenGladeView>();
  RegisterComponents<LevelStoneView, LevelStoneBackgroundView, LevelStoneStarContainerView, LevelStoneHarvestView>();
  RegisterComponents<LevelStoneNumberTextView, LevelStoneNumberMillenniumTextView, LevelStoneComingSoonTextView>();
  RegisterComponents<LevelStoneBoneView, LevelStoneNutView, LevelStoneLilyView, LevelStoneCheeseView>();
}

template <class... T>
void BindAll(Container& container) {
  (container.Bind<T>(), ...);
}
template <class... T>
void BindHolders(Container& container) {
  (BindHolder<T>(container), ...);
}
}  // namespace

void InstallMapControllers(Container& container) {
  RegisterMapComponents();
  container.Bind<RootMapStateImplementation>().As<Common::RootMapState>();
  BindAll<MapDataController, MapViewController, MapViewDataPrefabController, MapPrewarmController,
          MapAssetsShadowPreloadController, UpdateEachOnEnterRootMapStateController>(container);
  container.Bind<LiveEvents>().Single();
  container.Bind<LiveEventsUpdateController>().Joins<MapEntryUpdates>();
  BindAll<MapScrollViewController, MapScrollToPositionController>(container);
  BindAll<MapPlayerIndicatorsController, MapPlayerJumpIndicatorController, MapPlayerMoveIndicatorController,
          MapPlayerSwitchIndicatorController>(container);
  BindAll<MapAssetStatusState, MapAssetDownloadState, GladeAssetDownloadState, DefaultDownloadState>(container);
  container.Bind<WayToCurrentLevel>().Transient();
  Common::BindPrewarm<Views::DownloadView>(container, Views::DownloadView::DownloadPopupName, 0);
  container.Bind<MapLoadedResourcesValidator>().Single();
}

void InstallMapData(Container& container) {
  BindAll<ConfigLoaderController, GetMapLevelConfigController, GetTutorialLevelConfigController,
          GetWinStreakTutorialLevelConfigController>(container);
  BindHolders<Common::RootMapStatePayload, Data::MapLevelData, LevelCost::ProgressLevelCostData,
              Data::TutorialLevelData, Data::TutorialWinStreakLevelData>(container);
  BindHolders<Views::MapCanvas, Views::MapFieldView, Views::MapViewHolder, Data::MapViewData>(container);
  container.Bind<TutorialLevels>().As<Playfield::HelpingHand::ITutorialLevels>().Single();
}

}  // namespace Features::Map
