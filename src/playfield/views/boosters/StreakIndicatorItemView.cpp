/*
 * Shows one place of a row in three independent layers: a coloured mark, the fading of the whole
 * item, and a carrot. The visible status changes as soon as a fade is requested, so callers that
 * lay out the row read the target and not the current alpha.
 */
#include "playfield/views/boosters/StreakIndicatorItemView.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace Features::Playfield::Views {

void StreakIndicatorItemView::Describe(Fields<StreakIndicatorItemView>& f) {
  f("_indicator", &StreakIndicatorItemView::_indicator);
  f("_canvasGroup", &StreakIndicatorItemView::_canvasGroup);
  f("_indicatorBlack", &StreakIndicatorItemView::_indicatorBlack);
  f("_indicatorRed", &StreakIndicatorItemView::_indicatorRed);
  f("_carrotAnimator", &StreakIndicatorItemView::_carrotAnimator);
}

void StreakIndicatorItemView::SetMark(Data::Cards::CardSuitColorType color) {
  using enum Data::Cards::CardSuitColorType;
  auto& mark = _indicator->Owner();
  bool isMarked = color == BLACK || color == RED;
  if (isMarked) _indicator->SetPicture(color == RED ? _indicatorRed : _indicatorBlack);
  // Only a mark that was hidden pops up; a change of colour just swaps the picture. The scale is
  // reduced before the node is activated, so it doesn't flash at full size.
  if (isMarked && !mark.IsActive()) {
    mark.SetScale(Engine::vec3(0.4f));
    ScaleTo(mark, 1, 0.22f).By(Engine::Ease::OutBack);
  }
  mark.SetActive(isMarked);
}

void StreakIndicatorItemView::SetVisible(bool isVisible) {
  _isVisibleStatus = isVisible;
  _canvasGroup->SetAlpha(isVisible);  // also when the state is the same: a fade may have been cancelled midway
}
Task<> StreakIndicatorItemView::TrySetVisible(bool isVisible, CancellationToken token) {
  constexpr float kDuration = 0.05f, kUntilRowHasGrown = 0.35f;
  // Nothing is faded when the target is the same, and the task returned is already empty.
  if (std::exchange(_isVisibleStatus, isVisible) == isVisible) return {};
  return FadeTo(*_canvasGroup, isVisible, kDuration).After(isVisible ? kUntilRowHasGrown : 0).Await(token);
}

bool StreakIndicatorItemView::IsCarrotVisible() const { return _carrotAnimator->Owner().IsActive(); }
void StreakIndicatorItemView::SetCarrotActive(bool active) { _carrotAnimator->Owner().SetActive(active); }
Task<> StreakIndicatorItemView::PlayCarrotShowAnimation() {
  _carrotAnimator->Play("show");
  co_await _carrotAnimator->WaitForChain(Destroyed());
  // Set only once the clip is through; StreakMeterView waits for this flag before it restarts the
  // carrots together.
  _isCarrotShowAnimationFinished = true;
}
void StreakIndicatorItemView::PlayCarrotIdleAnimation() { _carrotAnimator->Play("idle"); }

}  // namespace Features::Playfield::Views
