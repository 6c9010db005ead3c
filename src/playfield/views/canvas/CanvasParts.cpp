#include "playfield/views/canvas/CanvasParts.h"

#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "presentation/windows/UIView.h"

namespace Features::Playfield::Views {
using Engine::vec3;

void FadeInContainerView::Describe(Fields<FadeInContainerView>& f) {
  f("_canvasGroup", &FadeInContainerView::_canvasGroup);
  f("ShowUIDuration", &FadeInContainerView::_showUIDuration);
  f("VisibleAlphaValue", &FadeInContainerView::_visibleAlphaValue);
  f("NotVisibleAlphaValue", &FadeInContainerView::_notVisibleAlphaValue);
}
void FadeInContainerView::OnCreated() { _canvasGroup->SetAlpha(_notVisibleAlphaValue); }
Task<> FadeInContainerView::Fade(float alpha) {
  _tokenSource.Cancel();
  _tokenSource = CancellationSource();
  return FadeTo(*_canvasGroup, alpha, _showUIDuration).Await(_tokenSource.Token());
}

void ScrollingViews::Describe(Fields<ScrollingViews>& f) {
  f("_scrollingArrows", &ScrollingViews::_scrollingArrows);
  f("_scrollingTree", &ScrollingViews::_scrollingTree);
  f("_scrollingFinish", &ScrollingViews::_scrollingFinish);
}
void ScrollingViews::OnCreated() {
  for (auto& view : {_scrollingArrows, _scrollingTree, _scrollingFinish}) view->Owner().SetActive(false);
}
void ScrollingViews::TurnOnScrollingViews(bool isMoveLeft) {
  _isViewOn = true;
  for (auto& view : {_scrollingArrows, _scrollingTree, _scrollingFinish}) {
    view->Owner().SetActive(true);
    view->Show().Forget();
  }
  Owner().SetScale({isMoveLeft ? -1 : 1, 1, 1});  // the finish mark stands on the board, not below this node
}
void ScrollingViews::ChangeScrollingViewState(bool isOn) {
  if (std::exchange(_isViewOn, isOn) == isOn) return;
  for (auto& view : {_scrollingArrows, _scrollingTree}) (isOn ? view->Show() : view->Hide()).Forget();
}
void ScrollingViews::HideFinishOnCompleted() { _scrollingFinish->Hide().Forget(); }
void ScrollingViews::SetScrollingFinish(Engine::vec2 borderEndPosition, bool isMoveLeft) {
  constexpr float kFinishOffset = 400;
  auto& finish = _scrollingFinish->Owner();
  vec3 place = finish.Position();
  place.x = borderEndPosition.x + (isMoveLeft ? -kFinishOffset : kFinishOffset);
  finish.SetPosition(place);
}

}  // namespace Features::Playfield::Views
