/*
 * Keeps canvases fitted to the screen or to a camera's view and tells drawing how each is placed
 * and sorted. Enabled canvases enter a shared list, which FitAllToViews walks; setters that affect
 * the fit also run it at once. Only a root canvas is fitted, while nested ones take their camera
 * from the root and may merely be sorted apart.
 */
#include "engine/ui/Canvas.h"

#include <glm/trigonometric.hpp>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/LinkFields.h"

namespace Engine {

static std::vector<Link<Canvas>>& Enabled() {
  static std::vector<Link<Canvas>> canvases;
  return canvases;
}

void Canvas::FitAllToViews() {
  auto& canvases = Enabled();
  // Disabled and destroyed canvases leave the list here, not when it happens; OnEnabled therefore
  // looks for an entry before it adds one.
  std::erase_if(canvases, [](auto& link) { return !link || !link->IsActiveAndEnabled(); });
  // By index, because a canvas enabled meanwhile is appended to this vector, which would break
  // iterators.
  for (size_t i = 0; i < canvases.size(); ++i) {
    if (auto* canvas = canvases[i].Get()) canvas->FitToView();
  }
}

void Canvas::SetPlace(Place place) {
  _place = place;
  Changed();
}

void Canvas::SetCamera(Link<Camera> camera) {
  _camera = camera;
  Changed();
}

void Canvas::SetPlaneDistance(float distance) {
  _planeDistance = distance;
  Changed();
}

void Canvas::SetScaleFactor(float factor) {
  // Written this way round it refuses NaN too; FitToView divides by the factor.
  if (factor == _scaleFactor || !(factor > 0)) return;
  _scaleFactor = factor;
  Changed();
}

void Canvas::SetSorting(SortKey key) {
  _sortingLayer = key.Layer;
  _order = key.Order;
  Owner().Touch(Change::Look);
}

void Canvas::Changed() {
  Owner().Touch(Change::Look);
  FitToView();
}

void Canvas::OnEnabled() {
  if (std::ranges::find(Enabled(), Link<Canvas>(this)) == Enabled().end()) Enabled().emplace_back(this);
  FitToView();
}

Canvas& Canvas::Root() {
  auto* root = this;
  for (auto* node = Owner().Parent(); node; node = node->Parent()) {
    // No stop at the first hit: the last one found is the outermost.
    if (auto* canvas = node->Get<Canvas>()) root = canvas;
  }
  return *root;
}

bool Canvas::IsRoot() const {
  auto* above = Owner().Parent();
  return !above || !above->GetAbove<Canvas>();
}

Camera* Canvas::ViewCamera() const {
  auto& root = const_cast<Canvas*>(this)->Root();
  return root._place == Place::Overlay ? nullptr : root._camera.Get();
}

void Canvas::OnScope(DrawScope& scope) const {
  scope.Sorting = Sorting();
  if (!IsRoot()) {
    if (_overridesSorting) scope.Kind = DrawScope::Unit::Tree;
    return;
  }
  scope.Kind = DrawScope::Unit::Tree;
  auto* camera = _camera.Get();
  bool isOverlay = _place == Place::Overlay || (_place == Place::Camera && !camera);
  scope.Where = isOverlay ? DrawScope::Place::Overlay : DrawScope::Place::World;
  if (_place == Place::Camera) scope.Only = camera;
}

// A canvas that fills the screen or a camera's view takes place and size from there.
void Canvas::FitToView() {
  if (_place == Place::World || !IsActiveAndEnabled() || !IsRoot()) return;
  auto& node = Owner();
  auto* camera = _place == Place::Camera ? _camera.Get() : nullptr;
  node.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  node.SetPivot({0.5f, 0.5f});
  if (!camera) {
    vec2 pixels = Screen::Size();
    node.SetSizeDelta(pixels / _scaleFactor);
    node.SetScale(vec3(_scaleFactor));
    // Pixels are world units here: a screen of 800 x 600 at factor 2 gives a canvas of 400 x 300,
    // scaled by 2 around (400, 300).
    node.SetWorldPosition({pixels / 2.f, 0});
    return;
  }
  vec2 pixels = camera->PixelRect().Size();
  // An empty view would make the scale below a division by zero.
  if (pixels.x <= 0 || pixels.y <= 0) return;
  auto& eye = camera->Owner();
  // The height in world units that the camera sees at the plane: with a field of view of 90
  // degrees and a distance of 100 it is 200.
  float height = camera->IsOrthographic() ? 2 * camera->OrthographicSize()
                                          : 2 * _planeDistance * std::tan(glm::radians(camera->FieldOfView()) / 2);
  node.SetSizeDelta(pixels / _scaleFactor);
  node.SetScale(vec3(height / pixels.y * _scaleFactor));
  node.SetWorldEuler(eye.WorldEuler());
  node.SetWorldPosition(eye.WorldPosition() + glm::normalize(vec3(eye.World()[2])) * _planeDistance);
}

void Canvas::Describe(Fields<Canvas>& f) {
  f("place", &Canvas::_place);
  f("camera", &Canvas::_camera);
  f("planeDistance", &Canvas::_planeDistance);
  f("sortingLayer", &Canvas::_sortingLayer).As(kSortingLayerField);
  f("order", &Canvas::_order);
  f("overridesSorting", &Canvas::_overridesSorting);
}

}  // namespace Engine
