/*
 * Swings the map's arrows, passes their clicks on and keeps the arrows inside the safe area. A
 * click goes from the button to OnClick of the arrow, and from there to PrevMap or NextMap of the
 * container.
 */
#include "map/scene/canvas/MapArrowViews.h"

#include "engine/graphics/Screen.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"

namespace Features::Map::Views {

void MapArrowView::Describe(Fields<MapArrowView>& f) { f("_arrowButton", &MapArrowView::_arrowButton); }

void MapArrowView::OnCreated() {
  constexpr float kSwing = -30, kSwingSeconds = 0.5f;
  Bind(_arrowButton, OnClick);
  // Each way takes half a second, so a full swing there and back lasts one second.
  Engine::MoveTo(_arrowButton->Owner(), Engine::Along::X, kSwing,
                 kSwingSeconds)  // a mirrored arrow swings the other way
      .By(Engine::Ease::InSine)
      .Loop(Engine::kEndless, Engine::LoopKind::Yoyo);
}

void MapArrowContainerView::Describe(Fields<MapArrowContainerView>& f) {
  f("_leftMapArrowView", &MapArrowContainerView::_leftMapArrowView);
  f("_rightMapArrowView", &MapArrowContainerView::_rightMapArrowView);
}

void MapArrowContainerView::OnCreated() {
  _leftClicked = _leftMapArrowView->OnClick.Subscribe(this, [this] { PrevMap(); });
  _rightClicked = _rightMapArrowView->OnClick.Subscribe(this, [this] { NextMap(); });
}

void SafeAreaForMapArrow::Describe(Fields<SafeAreaForMapArrow>& f) {
  f("_leftAnchor", &SafeAreaForMapArrow::_leftAnchor);
  f("_rightAnchor", &SafeAreaForMapArrow::_rightAnchor);
}

void SafeAreaForMapArrow::OnEnabled() {
  _resized = Engine::Screen::Resized.Subscribe(this, [this] { SetupArrow(); });
  // The screen may have changed while the component was disabled and not subscribed, so the place
  // is worked out at once.
  SetupArrow();
}

void SafeAreaForMapArrow::SetupArrow() {
  auto screen = Engine::Screen::Size();
  auto safe = Engine::Screen::SafeArea();
  // Sizes that make no sense leave the arrow where it is.
  if (screen.x < 1 || screen.y < 1 || safe.Min.x < 0 || safe.Size().x < 0) return;
  // With a screen 2000 wide and a safe area from 100 to 1940, a left arrow moves by 100 and a
  // right one by 1940 - 2000 = -60. If both flags are set, the right one wins.
  float shift = _rightAnchor ? safe.Max.x - screen.x : _leftAnchor ? safe.Min.x : 0;
  // Starts from the position stored in OnCreated, so repeated calls don't add up.
  Owner().SetAnchoredPosition(_arrowPosition + Engine::vec2(shift, 0));
}

}  // namespace Features::Map::Views
