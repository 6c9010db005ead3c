/*
 * Moves and fades the pointers of lessons: an arrow that bounces beside its target, and a hand
 * that taps on it. The arrow's show and hide both end its running tweens first, so a bounce has to
 * be started after Show. The hand measures what it covers on the screen and turns around its tip
 * when it would reach below the lower edge.
 */
#include "tutorials/core/views/PointerViews.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/motion/Tween.h"

namespace Common::Tutorial {

void TutorialAnimatedArrowView::AnimationConfig::Describe(Fields<AnimationConfig>& f) {
  f("ShowDuration", &AnimationConfig::ShowDuration);
  f("HideDuration", &AnimationConfig::HideDuration);
  f("BounceDuration", &AnimationConfig::BounceDuration);
  f("BounceOffsetX", &AnimationConfig::BounceOffsetX);
  f("LoopsNum", &AnimationConfig::LoopsNum);
  f("VisibleAlpha", &AnimationConfig::VisibleAlpha);
  f("InvisibleAlpha", &AnimationConfig::InvisibleAlpha);
}

void TutorialAnimatedArrowView::Describe(Fields<TutorialAnimatedArrowView>& f) {
  f("_animationConfig", &TutorialAnimatedArrowView::_animationConfig);
}

Task<> TutorialAnimatedArrowView::Show() {
  // Otherwise a fade that is still running would go on changing the alpha set below.
  Engine::KillTweens(Owner());
  CanvasGroup().SetAlpha(float(_animationConfig.InvisibleAlpha));
  return FadeTo(float(_animationConfig.VisibleAlpha), _animationConfig.ShowDuration);
}

void TutorialAnimatedArrowView::StartBounce() {
  constexpr float kLeastTurn = 1e-3f;
  bool isTurned = glm::length(Owner().WorldEuler()) > kLeastTurn;
  // An arrow that isn't turned swings to the left, from x 100 to 70 with the default offset; a
  // turned one swings to the right, to 130.
  float offset = float(isTurned ? -_animationConfig.BounceOffsetX : _animationConfig.BounceOffsetX);
  MoveWorldTo(Owner(), Engine::Along::X, Owner().WorldPosition().x - offset, _animationConfig.BounceDuration)
      .By(Engine::Ease::OutSine)
      .Loop(_animationConfig.LoopsNum, Engine::LoopKind::Yoyo);
}

Task<> TutorialAnimatedArrowView::Hide(bool isForced) {
  Engine::KillTweens(Owner());
  if (isForced) CanvasGroup().SetAlpha(float(_animationConfig.InvisibleAlpha));
  return FadeTo(float(_animationConfig.InvisibleAlpha), _animationConfig.HideDuration);
}

void TutorialHandView::Describe(Fields<TutorialHandView>& f) {
  f("_hand", &TutorialHandView::_hand);
  f("_ripple", &TutorialHandView::_ripple);
}

Engine::Rect TutorialHandView::Reach() const {
  constexpr Engine::Rect kOwn{{-80, -130}, {90, 160}};
  // Starts inside out, so that the first corner replaces both ends.
  Engine::Rect reach{Engine::vec2(INFINITY), Engine::vec2(-INFINITY)};
  // All four corners are needed, since on a turned hand any of them may be the outermost.
  for (auto corner : {kOwn.Min, kOwn.Max, Engine::vec2(kOwn.Min.x, kOwn.Max.y), Engine::vec2(kOwn.Max.x, kOwn.Min.y)}) {
    Engine::vec2 pixel(Owner().ToWorld({corner, 0}));
    reach = {glm::min(reach.Min, pixel), glm::max(reach.Max, pixel)};
  }
  return reach;
}

void TutorialHandView::StayAboveLowerEdge() {
  constexpr float kFromRight = 90, kFromLeft = 270;
  if (Reach().Min.y >= 0) return;
  // Taken before the turn, which moves the ripple along with the hand.
  auto tip = _ripple->WorldPosition();
  // Compares where the hand's upward axis leads. An upright hand leans to neither side and counts
  // as coming from the right.
  bool isFromLeft = Owner().ToWorld({0, 1, 0}).x > Owner().WorldPosition().x;
  Owner().SetEuler({0, 0, isFromLeft ? kFromLeft : kFromRight});
  // Moves the hand back by as much as its tip has shifted: from (500, 100) to (560, 40) means a
  // move by (-60, 60).
  Owner().SetWorldPosition(Owner().WorldPosition() + tip - _ripple->WorldPosition());
}

void TutorialStaticArrowView::Describe(Fields<TutorialStaticArrowView>& f) {
  f("_arrowImage", &TutorialStaticArrowView::_arrowImage);
}

}  // namespace Common::Tutorial
