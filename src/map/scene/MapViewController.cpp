#include "map/scene/MapViewController.h"

#include "assets/provider/BeginLoading.h"
#include "common/player/queries/CropQueries.h"
#include "engine/scene/Scene.h"
#include "map/data/MapAssetKeys.h"
#include "map/scene/canvas/MapArrowViews.h"
#include "map/scene/canvas/MapCanvasScrollView.h"
#include "map/scene/loading/MapEntrySteps.h"
#include "map/scene/marker/MapOutOfScreenPlayerMarkerViews.h"
#include "presentation/badges/BadgeRegions.h"

namespace Features::Map {

namespace FunnelNodes = Common::LoadingFunnelNodeNames;

Task<> MapViewController::OnInitialize(Ref<Common::RootMapStatePayload> payload, CancellationToken token) {
  _payload = std::move(payload);
  _use.Funnel->StartNode(FunnelNodes::LoadingMap, FunnelNodes::InitRootMapState);
  Common::BeginLoading<Data::MapViewScriptableObject>(Assets(), Data::GetMapViewKey(_payload->MapIndex));
  Common::BeginLoading<Views::MapFieldView>(Assets(), "MapField");
  Common::BeginLoading<Views::MapCanvas>(Assets(), "MapCanvas");
  co_await LoadMapData(token);
  _use.Funnel->StartNode(FunnelNodes::LoadingMapCanvas, FunnelNodes::LoadingMap);
  co_await LoadMapCanvas(token);
  _use.Funnel->FinishNode(FunnelNodes::LoadingMapCanvas);
}

Task<> MapViewController::LoadMapData(CancellationToken token) {
  int map = _payload->MapIndex;
  auto& scene = Engine::Scene::Current().Root();
  auto mapObject = co_await OpenView<Views::MapViewHolder>(Data::GetMapPrefabKey(map), scene, token);
  auto asset = co_await Assets().LoadAsync<Data::MapViewScriptableObject>(Data::GetMapViewKey(map), token);
  GetCancellationToken(token).ThrowIfCancelled();
  auto viewData = std::make_shared<Data::MapViewData>(mapObject->GetMapDataFromPrefab(asset->MapViewData));
  Resources().Attach(_use.MapObject->GetDisposableFromBindObject(mapObject));
  Resources().Attach(_use.ViewData->GetDisposableFromBindObject(viewData));
}

Task<> MapViewController::LoadMapCanvas(CancellationToken token) {
  auto& scene = Engine::Scene::Current().Root();
  auto field = co_await OpenView<Views::MapFieldView>("MapField", scene, token);
  auto canvas = co_await OpenView<Views::MapCanvas>("MapCanvas", scene, token);
  canvas->ScrollView->LockScroll();
  canvas->Arrows->LeftMapArrowEnable(_payload->MapIndex != 0);
  canvas->Arrows->RightMapArrowEnable(_payload->MapIndex != int(Common::kLastMapIndex));
  canvas->HarvestArea->SetActive(IsHarvestEnabled(*_use.Crops->Get(), *_use.Player->Get()));
  SetBadgeRegions(canvas);
  Resources().Attach(_use.Background->SetBackgroundCanvasView(*canvas->Owner().Get<Common::BackgroundCanvas>()));
  Resources().Attach(_use.CreditsMeterView->SetCreditsMeterView(*canvas->CreditsMeter));
  Resources().Attach(_use.Canvas->GetDisposableFromBindObject(canvas));
  Resources().Attach(_use.Field->GetDisposableFromBindObject(field));
}

void MapViewController::SetBadgeRegions(Engine::Link<Views::MapCanvas> canvas) {
  _use.Badges->SetRegions([canvas, notifiers = _use.Meters] {
    using enum Common::Meters::MeterViewNotifierId;
    return Common::MakeMapRegions(*canvas->BadgeAligners,
                                  {.Meters = {{canvas->CreditsMeter->OwnerLink(), nullptr},
                                              {canvas->GemsMeterRoot, notifiers->Of(Gems)},
                                              {canvas->DecoCurrencyMeterRoot, notifiers->Of(DecoCurrency)}},
                                   .PlayerMarker = canvas->OutOfScreenMarkers->Left->RootTransform,
                                   .PlayerMarkerNotifier = notifiers->Of(PlayerIndicator)});
  });
}

Task<> MapViewController::Running(CancellationToken token) {
  auto stopped = GetCancellationToken(token);
  co_await Children().Run(_use.CreditsMeter, {}, {.Token = token});
  stopped.ThrowIfCancelled();
  _use.Progress->FinishSegment(Common::LoadingSegment::InitializeParticles);
  co_await RunMapEntry(*this, _use.Features, MapEntryPlace::Meters, token);
  co_await Children().Run(_use.FieldSetup, {}, {.Token = token});
  co_await Children().Run(_use.Scroll, {}, {.Token = token});
  stopped.ThrowIfCancelled();
  co_await Children().Run(_use.Marker, _payload, {.Token = token});
  stopped.ThrowIfCancelled();
  co_await RunMapEntry(*this, _use.Features, MapEntryPlace::AfterMarker, token);
  co_await Children().Run(_use.Prewarm, {}, {.Token = token});
  _use.Funnel->FinishNode(FunnelNodes::LoadingMap);
}

}  // namespace Features::Map
