/*
 * Moves a node between hidden and visible by tweening its position, scale and alpha. Change serves
 * both Show and Hide: it calls Begin unless a motion in that direction is running, then waits on
 * _done. The tween calls Pose on its way and Finish at its end, which puts back the rest pose and
 * releases the waiters.
 */
#include "presentation/windows/UIView.h"

#include "engine/ui/CanvasGroup.h"
#include "presentation/windows/WindowStage.h"

namespace Common {
using Engine::CanvasGroup;

void UIView::Describe(Fields<UIView>& f) {
  f("_moved", &UIView::_moved).Hidden();
  f("_showSeconds", &UIView::_showSeconds);
  f("_hideSeconds", &UIView::_hideSeconds);
  f("_scaleFrom", &UIView::_scaleFrom);
  f("_moveFrom", &UIView::_moveFrom);
  f("_startsVisible", &UIView::_startsVisible);
  f("_hidesOthers", &UIView::_hidesOthers);
}

void UIView::TakeStartPose() {
  // _visibility starts as Visible, so without this the first Show would take the node for shown
  // already and do nothing.
  if (!std::exchange(_hasStartPose, true) && !_startsVisible) Finish(Visibility::NotVisible);
}

void UIView::OnDestroyed() {
  if (auto done = std::exchange(_done, {})) done->TrySetResult();
}

Task<> UIView::Change(Visibility during, Visibility after, bool instantAction) {
  TakeStartPose();
  if (_visibility == after) co_return;
  if (_visibility != during) Begin(during, after);
  if (instantAction) _motion.Complete();
  if (!_done) co_return;
  // A copy, since Begin or Finish may replace or empty _done during the wait.
  auto done = *_done;
  co_await done;
}

void UIView::Begin(Visibility during, Visibility after) {
  if (_done) {
    _motion.Kill();
  } else {
    // Measured only at rest: in mid-motion a passing pose would be taken for the rest pose.
    _restPosition = Moved().AnchoredPosition();
    _restScale = Moved().Scale();
  }
  auto former = std::exchange(_done, CompletionSource<>());
  _visibility = during;
  bool isShowing = during == Visibility::Showing;
  Owner().GetOrAdd<CanvasGroup>().SetBlocksTouches(true);
  Pose(0);
  auto pose = [this](float share) { Pose(share); };
  _motion = TweenValue(*this, 0.f, 1.f, isShowing ? _showSeconds : _hideSeconds, pose);
  _motion.By(Engine::Ease::Linear).On(Clock::Unscaled).OnComplete([this, after] { Finish(after); });
  // Released once the new motion is in place, so a waiter that resumes here and calls Show or Hide
  // finds the new state.
  if (former) former->TrySetResult();
  if (_moved && _hidesOthers) isShowing ? WindowStage::Enter(*_moved) : WindowStage::Leave(*_moved);
  isShowing ? ShowStarted() : HideStarted();
}

void UIView::Pose(float share) {
  bool isShowing = _visibility == Visibility::Showing;
  float place = isShowing ? Evaluate(Engine::Ease::OutBack, share) : 1 - Evaluate(Engine::Ease::InQuad, share);
  // With the default fields, place 0.5 gives an offset of -30 and a scale of 0.9.
  Moved().SetAnchoredPosition(_restPosition + _moveFrom * (1 - place));
  Moved().SetScale(_restScale * (_scaleFrom + (1 - _scaleFrom) * place));
  // It is wholly there before it has arrived: its spring is to be seen.
  Owner().GetOrAdd<CanvasGroup>().SetAlpha(isShowing ? std::min(1.f, share * 2.5f) : 1 - share);
}

void UIView::Finish(Visibility visibility) {
  if (_done) {  // hidden ones, too, lie where layout has put them
    Moved().SetAnchoredPosition(_restPosition);
    Moved().SetScale(_restScale);
  }
  _visibility = visibility;
  auto& group = Owner().GetOrAdd<CanvasGroup>();
  group.SetAlpha(IsVisible() ? 1 : 0);
  group.SetBlocksTouches(IsVisible());
  if (auto done = std::exchange(_done, {})) done->TrySetResult();
}

}  // namespace Common
