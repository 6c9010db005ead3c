/*
 * Leads the camera over the map's plane: the scroll view's position gives the middle, the screen's
 * aspect gives the height, and together they give the sight that SightChanged passes on. Scrolling
 * and resizing both run the same update, from Setup, which must link camera and scroll view first,
 * until Teardown drops the subscriptions.
 */
#include "map/scene/field/MapFieldView.h"

#include <glm/trigonometric.hpp>

#include "engine/graphics/Screen.h"
#include "engine/scene/LinkFields.h"
#include "map/scene/canvas/MapCanvasScrollView.h"
#include "map/scene/stones/LevelStoneView.h"

namespace Features::Map::Views {

static constexpr float kHeightOnWideScreens = 1152;

void MapFieldView::Describe(Fields<MapFieldView>& f) { f("_crops", &MapFieldView::Crops); }

void MapFieldView::Setup(Engine::vec2 viewSize, Engine::Camera& camera, MapCanvasScrollView& scrollView) {
  _viewSize = viewSize;
  _camera = camera;
  _scrollView = scrollView;
  _subscriptions.push_back(
      scrollView.CurrentPositionAction.Subscribe(this, [this](Engine::vec2) { UpdateCameraSettings(); }));
  _subscriptions.push_back(Engine::Screen::Resized.Subscribe(this, [this] { UpdateCameraSettings(); }));
  UpdateCameraSettings();
  Owner().SetActive(true);
}

bool MapFieldView::IsWideScreen() const {
  constexpr float kWideScreenRatio = 2.0055556f;
  return _camera->Aspect() > kWideScreenRatio;
}

float MapFieldView::GetOffset() const {
  // Half of the extra width. At an aspect of 2.1667 a wide screen shows 2496; with a view 2048
  // wide the offset is 224, so the left edge stays 1024 left of the scroll position.
  return IsWideScreen() ? (_camera->Aspect() * kHeightOnWideScreens - _viewSize.x) / 2 : 0;
}

void MapFieldView::UpdateCameraSettings() {
  float aspect = _camera->Aspect();
  // The negated comparison also catches NaN. The last sight is kept and no event goes out.
  if (!(aspect > 0) || std::isinf(aspect)) return;  // a window without size
  float halfHeight = (IsWideScreen() ? kHeightOnWideScreens : _viewSize.x / aspect) / 2;
  Engine::vec2 middle = _scrollView->CurrentPosition() + Engine::vec2(GetOffset(), 0);
  // From this distance the plane z = 0 fills the screen's height exactly, whatever the field of
  // view.
  _camera->Owner().SetPosition({middle, -halfHeight / std::tan(glm::radians(_camera->FieldOfView()) / 2)});

  Engine::vec2 half(halfHeight * aspect, halfHeight);
  _sight = {middle - half, middle + half};
  SightChanged(_sight);
}

std::vector<LevelStone::LevelStoneView*> MapFieldView::LevelStoneViews() const {
  return Crops->AllBelow<LevelStone::LevelStoneView>();
}

Engine::Link<LuckyWheel::LuckyWheelView> MapFieldView::GetLuckyWheelViewByNumber(int number) const {
  auto found = _wheels.find(number);
  return found == _wheels.end() ? Engine::Link<LuckyWheel::LuckyWheelView>() : found->second;
}

}  // namespace Features::Map::Views
