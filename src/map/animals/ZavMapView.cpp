/*
 * Drives the dog's animations by handing one adapter to three timelines, of which the current one
 * picks what plays next. Requests for a bark or for sleep jump straight to a named frame, while an
 * update waits for the running animation to end and then chooses its successor.
 */
#include "map/animals/ZavMapView.h"

#include "base/FrameLoop.h"
#include "framework/states/StateMachineTools.h"

namespace Features::AnimalsOnMap {

using namespace ZavMapAnimationNames;

ZavMapView::ZavMapView()
    : _randomAnimationTimeline({ZavAnimationTurn, ZavAnimationScratch, ZavAnimationButterfly, ZavAnimationIdleButterfly,
                                ZavAnimationIdleButterfly, ZavAnimationBackToSleep}),
      _sleepAnimationTimeline({ZavAnimationSleep}),
      _transitionAnimationTimeline({ZavAnimationBackToSleep, ZavAnimationWake, ZavAnimationDogBark}) {}

bool ZavMapView::BarkOrSleep(bool shallSleep) {
  auto current = _animationAdapter->GetCurrentAnimationName();
  if (current == ZavAnimationSleep) {
    GoTo(_transitionAnimationTimeline, ZavAnimationWake);
    return false;
  }
  if (current == ZavAnimationBackToSleep || current == ZavAnimationWake) return false;
  if (shallSleep) {
    GoTo(_transitionAnimationTimeline, ZavAnimationBackToSleep);
    return true;
  }
  // Only barks are held back by the clock, not sleep: after a bark at 10.0 a call at 10.5 is
  // refused, one at 11.0 barks.
  double now = FrameLoop::Main().Now();
  if (now < _lastTimeStep + TimeOut) return false;
  GoTo(_transitionAnimationTimeline, ZavAnimationDogBark);
  _lastTimeStep = now;
  return true;
}

void ZavMapView::OnUpdate() {
  if (!_animationAdapter->IsComplete()) return;
  auto ended = _animationAdapter->GetCurrentAnimationName();
  if (ended == ZavAnimationBackToSleep) return GoTo(_sleepAnimationTimeline, ZavAnimationSleep);
  if (ended == ZavAnimationButterfly) return GoTo(_randomAnimationTimeline, ZavAnimationIdleButterfly);
  // The switch has to come before the next frame is asked for, as the transition timeline lists
  // the bark right after waking.
  if (ended == ZavAnimationWake) _currentAnimationTimeline = &_randomAnimationTimeline;
  _currentAnimationTimeline->GoToNextFrame(*_animationAdapter);
}

void ZavMapView::GoTo(Common::IAnimationTimeline& timeline, const char* animation) {
  _currentAnimationTimeline = &timeline;
  timeline.GoToFrame(*_animationAdapter, animation);
}

}  // namespace Features::AnimalsOnMap
