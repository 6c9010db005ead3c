/*
 * Derives a canvas's scale factor, and the anchors of a safe rectangle, from the current screen.
 * Both components apply themselves when enabled, when their fields are applied and whenever the
 * screen reports a change, until they are disabled. The scaler only passes a number on; the canvas
 * works out its size from it.
 */
#include "engine/ui/CanvasScaler.h"

#include "engine/graphics/Screen.h"
#include "engine/scene/VectorFields.h"
#include "engine/ui/Canvas.h"

namespace Engine {

vec2 CanvasScaler::Room() const { return Screen::Size(); }

float CanvasScaler::Factor() const {
  if (_mode == Mode::ConstantPixelSize) return _constantScale;
  vec2 sides = Room() / _reference;
  switch (_match) {
    case Match::Expand: return std::min(sides.x, sides.y);
    case Match::Shrink: return std::max(sides.x, sides.y);
    case Match::WidthOrHeight: break;
  }
  // Weighed as ratios: twice as wide and half as high make up for each other.
  return std::exp2(std::lerp(std::log2(sides.x), std::log2(sides.y), _widthOrHeight));
}

void CanvasScaler::Apply() {
  if (!IsActiveAndEnabled()) return;
  auto* canvas = Owner().Get<Canvas>();
  if (canvas && canvas->IsRoot() && canvas->Where() != Canvas::Place::World) canvas->SetScaleFactor(Factor());
}

void CanvasScaler::OnEnabled() {
  _screenChanged = Screen::Resized.Subscribe(this, &CanvasScaler::Apply);
  Apply();
}

void CanvasScaler::OnDisabled() {
  _screenChanged.Dispose();
  if (auto* canvas = Owner().Get<Canvas>()) canvas->SetScaleFactor(1);
}

void CanvasScaler::Describe(Fields<CanvasScaler>& f) {
  f("mode", &CanvasScaler::_mode);
  f("reference", &CanvasScaler::_reference);
  f("match", &CanvasScaler::_match);
  f("widthOrHeight", &CanvasScaler::_widthOrHeight);
  f("constantScale", &CanvasScaler::_constantScale);
}

void SafeArea::OnEnabled() {
  _screenChanged = Screen::Resized.Subscribe(this, &SafeArea::Apply);
  Apply();
}

void SafeArea::Apply() {
  vec2 screen = Screen::Size();
  auto safe = Screen::SafeArea();
  // Leaves the anchors as they are while there is no screen to divide by.
  if (screen.x < 1 || screen.y < 1) return;
  // On a screen 800 wide with a safe part from 100 to 780, the anchors are 0.125 and 0.975; a side
  // that is switched off stays at the edge.
  Owner().SetAnchors({_left ? safe.Min.x / screen.x : 0, _bottom ? safe.Min.y / screen.y : 0},
                     {_right ? safe.Max.x / screen.x : 1, _top ? safe.Max.y / screen.y : 1});
}

void SafeArea::Describe(Fields<SafeArea>& f) {
  f("left", &SafeArea::_left);
  f("right", &SafeArea::_right);
  f("top", &SafeArea::_top);
  f("bottom", &SafeArea::_bottom);
}

}  // namespace Engine
