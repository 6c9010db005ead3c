/*
 * Starts animator states and lets coroutines wait for their end. The starting functions check the
 * token, enable the animator and then change it; once the wait is over, Rest switches it off
 * unless something loops.
 */
#include "common/animation/AnimatorTasks.h"

#include "base/FrameLoop.h"

namespace Common {
using Engine::Animator;
using Engine::Link;

static void Rest(Animator& animator) {
  animator.SetEnabled(std::ranges::any_of(animator.PlayingClips(), &Animator::Playing::Loops));
}

Task<> PlayAsync(Link<Animator> animator, std::string state, CancellationToken token, float startTime) {
  token.ThrowIfCancelled();
  // An earlier Rest may have left it disabled.
  animator->SetEnabled(true);
  animator->Play(state, startTime);
  // Whatever takes its place is waited for as well: a rest would stop it.
  while (animator->Current().Time < 1) {
    co_await NextFrame(token);
    if (!animator->IsActiveAndEnabled()) co_return;  // its time stands still
  }
  Rest(*animator);
}

static Task<> Follow(Link<Animator> animator, Sample sample, CancellationToken token) {
  if (sample == Sample::Now) animator->Advance(0);
  // If this is cancelled, the exception skips Rest and the animator stays enabled.
  co_await animator->WaitForChain(token);
  Rest(*animator);
}

Task<> TriggerAsync(Link<Animator> animator, std::string trigger, CancellationToken token, Sample sample) {
  token.ThrowIfCancelled();
  animator->SetEnabled(true);
  animator->SetTrigger(trigger);
  co_await Follow(animator, sample, token);
}

Task<> SetIntAsync(Link<Animator> animator, std::string parameter, int value, CancellationToken token, Sample sample) {
  token.ThrowIfCancelled();
  animator->SetEnabled(true);
  animator->SetInt(parameter, value);
  co_await Follow(animator, sample, token);
}

Task<> WaitCurrentStateIsEndedAsync(Link<Animator> animator, CancellationToken token) {
  co_await NextFrame(token, FramePoint::PostLateUpdate);
  // The animator may have been destroyed during the frame.
  if (!animator) co_return;
  co_await Delay(GetCurrentStateTimeLeft(animator->Current()), token, Clock::Scaled, FramePoint::PostLateUpdate);
}

float GetCurrentStateTimeLeft(const Animator::State& state) {
  // Counts within the current loop: with Length 2 and Time 3.25, a quarter is done and 1.5
  // remains. A whole Time such as 1 gives the full Length.
  return state.Length * (1 - std::abs(state.Time - std::trunc(state.Time)));
}

}  // namespace Common
