/*
 * Drives the animator on its node by setting a trigger named like the animation, and remembers
 * that name as the current one. Completion and the current name rest on it, so stopping and
 * resetting forget it. With a controller, names and loops are checked against its parameters and
 * clips.
 */
#include "presentation/animation/FBXAnimation.h"

namespace Common {

Engine::Animator& FBXAnimation::Moves() const {
  if (!_animator) _animator = Owner().GetOrAdd<Engine::Animator>();
  return *_animator;
}

void FBXAnimation::SetAnimation(const std::string& animationName, bool loop) {
  auto& animator = Moves();
  // StopPlaying leaves the speed at 0.
  animator.Speed = 1;
  // Without a controller any name will do.
  auto controller = animator.Controller();
  auto declares = [&](std::string_view name, Engine::AnimatorParameter::Type kind) {
    return std::ranges::any_of(animator.Parameters(), [&](auto& p) { return p.Name == name && p.Kind == kind; });
  };
  using enum Engine::AnimatorParameter::Type;
  if (controller && !declares(animationName, Trigger) && !controller->FindClip(animationName)) {
    throw ArgumentError("There is no animation \"" + animationName + "\".", "animationName");
  }
  animator.SetTrigger(animationName);
  _currentAnimationTrigger = animationName;
  if (!controller) return;
  std::string loopName = animationName + "_loop";
  if (declares(loopName, Bool)) {
    // Set for false too, so that a switch left on by an earlier loop is turned off.
    animator.SetBool(loopName, loop);
  } else if (loop) {
    throw ArgumentError("Animation \"" + animationName +
                            "\" has not loop transition in the AnimationController. Please add Bool Parameter \"" +
                            loopName + "\" what run this loop animation",
                        "loop");
  }
}

bool FBXAnimation::IsComplete() const {
  if (!_currentAnimationTrigger) return true;
  // A time of 1 stands for one full round whatever the clip's length, and during a transition
  // nothing counts as complete.
  return !Moves().IsInTransition() && Moves().Current().Time >= 1;
}

void FBXAnimation::StopPlaying() {
  Moves().Speed = 0;
  _currentAnimationTrigger.reset();
}

void FBXAnimation::ResetPose() {
  Moves().Rebind();
  _currentAnimationTrigger.reset();
}

}  // namespace Common
