/*
 * Scrolls the map sideways and tells listeners where it stands. Callers give x as the distance
 * from the map's left end; the content moves the other way, so its anchored position is -x.
 * SetMapSize has to come before a jump or scroll, as the limits depend on the width.
 */
#include "map/scene/canvas/MapCanvasScrollView.h"

#include "engine/scene/LinkFields.h"
#include "map/scene/canvas/MapCanvas.h"

namespace Features::Map::Views {

void MapCanvasScrollView::Describe(Fields<MapCanvasScrollView>& f) { f("_contents", &MapCanvasScrollView::_contents); }

void MapCanvasScrollView::OnCreated() {
  _scrolled = ScrollRect().Changed.Subscribe(this, [this](Engine::vec2) { NotifyPosition(); });
}

void MapCanvasScrollView::SetMapSize(Engine::vec2 size) {
  Content().SetSizeDelta(size);
  _contents->SetSizeDelta(size);
}

float MapCanvasScrollView::BetweenEnds(float x) const {
  // A map 5000 wide on a screen of 2048 allows 0 to 2952. The outer max gives 0 for a map narrower
  // than the screen.
  return std::max(0.f, std::min(x, Width() - Owner().GetAbove<MapCanvas>()->ScreenWidth()));
}

void MapCanvasScrollView::JumpTo(float x) {
  Content().SetAnchoredPosition({-BetweenEnds(x), Content().AnchoredPosition().y});
  NotifyPosition();
}

Engine::Tween MapCanvasScrollView::ScrollTo(float x, float seconds) {
  // Remaining momentum or an older tween would pull the content against the new one.
  ScrollRect().StopMovement();
  Engine::KillTweens(Content());
  return Engine::MoveAnchoredTo(Content(), Engine::Along::X, -BetweenEnds(x), seconds).By(Engine::Ease::InOutSine);
}

void MapCanvasScrollView::NotifyPosition() {
  CurrentTransformAction(Content());
  CurrentPositionAction(CurrentPosition());
}

void MapCanvasScrollView::LockScroll() {
  // Taking away the directions only stops new drags, so movement under way is ended first.
  ScrollRect().StopMovement();
  ScrollRect().SetDirections(false, false);
}

void MapCanvasScrollView::UnlockScroll() { ScrollRect().SetDirections(true, false); }

}  // namespace Features::Map::Views
