/*
 * Ties the scroll view to the map's object and the camera. One controller sets the scroll size
 * from the stones and hands the field's sight to the land, another shifts the content's height
 * along a spline loaded for the player's map, and a third scrolls to a given place.
 */
#include "map/scene/field/MapScrollControllers.h"

#include "base/FrameLoop.h"
#include "common/player/world/GameConstants.h"
#include "map/data/MapAssetKeys.h"
#include "map/scene/canvas/MapCanvasScrollView.h"
#include "presentation/components/EventsBubbler.h"

namespace Features::Map {

static constexpr Engine::vec2 kBackgroundSize{Views::BackgroundOnTheMapHolder::DefaultBackgroundWidth,
                                              Views::BackgroundOnTheMapHolder::BackgroundHeight};

// With 5 backgrounds and the last stone at 6000 the size is min(8192, 6200) + 2048 = 8248. With
// the stone at 9000 it is 10240, the full 5 backgrounds.
float MapViewDataPrefabController::GetScrollSize(float backgrounds, float lastStoneX) {
  constexpr float kBeyondLastStone = 200;
  return std::min((backgrounds - 1) * kBackgroundSize.x, lastStoneX + kBeyondLastStone) + kBackgroundSize.x;
}

Task<> MapViewDataPrefabController::OnInitialize(CancellationToken) {
  _use.Cameras->SwitchCameraTo({Common::CameraId::Map, Common::CameraId::MapUI});
  _use.Canvas->SetUICamera(_use.Cameras->Get(Common::CameraId::MapUI));
  return {};
}

Task<> MapViewDataPrefabController::Running(CancellationToken) {
  auto land = _use.MapObject->BackgroundHolder;
  int levels = Common::GameConstants::CalculateProgressPerMap(Common::MapIndex(_use.Player->Get()->MapIndex));
  // Takes the stone by its place in the tree, not by its Index, so the stones must stand there in
  // the order of their levels. With no levels, or more levels than stones, at() throws.
  float lastStoneX = _use.MapObject->LevelStoneOnTheMapHolders.at(std::size_t(levels - 1))->Owner().WorldPosition().x;
  auto& scroll = *_use.Canvas->ScrollView;
  scroll.SetMapSize({GetScrollSize(land->GetNumberOfBackgrounds(), lastStoneX), kBackgroundSize.y});

  auto& camera = _use.Cameras->Get(Common::CameraId::Map);
  // Must come before Setup, which raises SightChanged at once; otherwise the land would miss its
  // first sight.
  Listen(_use.Field->SightChanged, [land](const Engine::Rect& sight) { land->SetSight(sight); });
  _use.Field->Setup(kBackgroundSize, camera, scroll);
  Subscriptions().Attach([field = _use.Field] { field->Teardown(); });
  scroll.Owner().Get<Views::EventsBubbler>()->Setup(camera, scroll.ScrollRect());
  return {};
}

float MapScrollViewController::GetSplineOffsetY(const Data::MapScrollSplineData& spline, float scrolled,
                                                float canvasHeight) {
  constexpr float kReferenceScreenHeight = 1152, kHidden = kBackgroundSize.y - kReferenceScreenHeight;
  // The shift is limited to 192 either way on the reference height, then scaled by what the canvas
  // hides. A spline value of 250 gives -192 on a canvas of 1152, -96 on one of 1344 and 0 on one
  // of 1536.
  float shift = std::clamp(-spline.Interpolate(scrolled), -kHidden / 2, kHidden / 2);
  return shift * (kBackgroundSize.y - canvasHeight) / kHidden;
}

Task<> MapScrollViewController::OnInitialize(CancellationToken token) {
  Resources().Attach(_assets);
  auto asset = co_await _assets->LoadAsync<Data::MapScrollSplineScriptableObject>(
      Data::GetMapScrollSplineKey(_player->Get()->MapIndex), token);
  if (asset->MapScrollSplineData.MapScrollKeys.empty()) co_return;
  Listen(_canvas->ScrollView->CurrentTransformAction, [this, asset](Engine::Node& content) {
    float x = content.AnchoredPosition().x;
    // The content moves left, so -x is the way scrolled. Pulling beyond either end keeps that
    // end's spline value, and content narrower than the screen gives 0.
    float scrolled = std::max(0.f, std::min(-x, content.SizeDelta().x - _canvas->ScreenWidth()));
    content.SetAnchoredPosition({x, GetSplineOffsetY(asset->MapScrollSplineData, scrolled, _canvas->ScreenHeight())});
  });
}

Task<> MapScrollToPositionController::Running(CancellationToken token) {
  // Makes up for the field's offset on wide screens. With half widths of 1024 and 1248, place 3000
  // gives 2776, and the offset of 224 brings the camera back to 3000.
  float x = Payload().Position.x + _canvas->ReferenceHalfWidth() - _canvas->ScreenHalfWidth();
  co_await _canvas->ScrollView->ScrollTo(x, Payload().Duration).Await({});
  co_await DelayFrames(2, token);  // the camera follows; what points at places on the screen comes after it
}

}  // namespace Features::Map
