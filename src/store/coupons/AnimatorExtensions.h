#pragma once
#include "base/Task.h"
#include "engine/motion/Animator.h"

// The waits of the coupons' views. Unlike those of common/animation they wait for one state only, and leave the
// animator running: a badge goes on by itself after it is shown.

namespace Features::StoreCoupons::AnimatorExtensions {

/// Ends when the state has played once. It also ends when another state takes its place or the animator is hidden.
Task<> PlayAsync(Engine::Link<Engine::Animator> animator, std::string state, CancellationToken token,
                 int layerIndex = 0);
/// Ends when the state has ended that the animator is in at the end of the frame.
Task<> TriggerAsync(Engine::Link<Engine::Animator> animator, std::string trigger, CancellationToken token);

}  // namespace Features::StoreCoupons::AnimatorExtensions
