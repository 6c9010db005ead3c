#pragma once
#include "framework/controllers/ObjectHolder.h"
#include "map/scene/field/MapScrollControllers.h"
#include "map/scene/loading/MapPreloadControllers.h"
#include "map/scene/marker/MapPlayerIndicatorsController.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/finance/CreditsMeterController.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::Map {

/// Builds the screen of the payload's map: the map's object, the field above it and the canvas in front. Until it is
/// disposed, the container gives these out.
class MapViewController : public Controller<Ref<Common::RootMapStatePayload>>, public Common::OpensViews {
 public:
  template <class T>
  using Holder = Ref<ObjectHolderAcrossControllersChildren<T>>;
  struct Needs {
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::ILoadingFunnel> Funnel;
    Ref<Common::ILoadingProgressService> Progress;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    Ref<Common::CreditsMeterViewModel> CreditsMeterView;
    Ref<Common::IBadgesAligner> Badges;
    Ref<Common::Meters::MeterViewNotifiers> Meters;
    Holder<Views::MapCanvas> Canvas;
    Holder<Views::MapFieldView> Field;
    Holder<Views::MapViewHolder> MapObject;
    Holder<Data::MapViewData> ViewData;
    Factory<Common::CreditsMeterController> CreditsMeter;
    Factory<MapViewDataPrefabController> FieldSetup;
    Factory<MapScrollViewController> Scroll;
    Factory<MapPlayerIndicatorsController> Marker;
    Factory<MapPrewarmController> Prewarm;
    Joined<MapEntry> Features;
  };
  explicit MapViewController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(Ref<Common::RootMapStatePayload> payload, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  Task<> LoadMapData(CancellationToken token);
  Task<> LoadMapCanvas(CancellationToken token);
  void SetBadgeRegions(Engine::Link<Views::MapCanvas> canvas);

  Needs _use;
  Ref<Common::RootMapStatePayload> _payload;
};

}  // namespace Features::Map
