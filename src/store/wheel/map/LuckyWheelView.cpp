/*
 * Turns animation events into tasks that can be awaited, and switches a wheel between its three
 * looks. The events either raise MovedAround and MovingFinished or set two flags, for which the
 * two tasks wait. PlayOpeningAnimation has to be started before WaitForEndOfAnimation, because it
 * resets the flags and sets the trigger.
 */
#include "store/wheel/map/LuckyWheelView.h"

#include "base/FrameLoop.h"

namespace Features::Map::Views::LuckyWheel {

void LuckyWheelOpeningAnimationView::Describe(Fields<LuckyWheelOpeningAnimationView>& f) {
  using View = LuckyWheelOpeningAnimationView;
  f("_animationParent", &View::_animationParent);
  f("_openingParticlesParent", &View::_openingParticlesParent);
  f("_animator", &View::_animator);
  f.Raises<&View::OnMovedAround>("OnMovedAround", "wheel_unlock", 0.2f);
  f.Raises<&View::OnMovingFinished>("OnMovingFinished", "wheel_unlock", 0.5f);
  f.Raises<&View::OnOpeningAnimationFinished>("OnOpeningAnimationFinished", "wheel_unlock", 0.8f);
  f.Raises<&View::OnAnimationFinished>("OnAnimationFinished", "wheel_unlock");
}

Task<> LuckyWheelOpeningAnimationView::PlayOpeningAnimation(CancellationToken token) {
  // Both flags are cleared before the trigger; left over from an earlier playing, they would end
  // the waits at once.
  _isOpeningAnimationPlayed = _isOpeningAnimationFinished = false;
  _openingParticlesParent->SetActive(true);
  _animator->SetTrigger("wheel_unlock");
  co_await WaitUntil([this] { return _isOpeningAnimationPlayed; }, token);
  _openingParticlesParent->SetActive(false);
}

// The flag stays set, so this also ends if the animation was over before the call.
Task<> LuckyWheelOpeningAnimationView::WaitForEndOfAnimation(CancellationToken token) {
  co_await WaitUntil([this] { return _isOpeningAnimationFinished; }, token);
}

void LuckyWheelView::Describe(Fields<LuckyWheelView>& f) {
  f("_closedState", &LuckyWheelView::_closedState);
  f("_doneState", &LuckyWheelView::_doneState);
  f("_openingState", &LuckyWheelView::_openingState);
}

void LuckyWheelView::SetState(Common::WheelState state) const {
  _closedState->SetActive(state == Common::WheelState::Closed);
  // OpeningAnimation() goes by this node's activity to return the view or null.
  _openingState->Owner().SetActive(state == Common::WheelState::Opening);
  _doneState->SetActive(state == Common::WheelState::Opened);
}

}  // namespace Features::Map::Views::LuckyWheel
