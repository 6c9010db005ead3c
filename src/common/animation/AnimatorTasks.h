#pragma once
#include "engine/motion/Animator.h"

// Playing something and waiting until it has been seen. An animator that is left on its last pose is switched off; one
// whose clip loops goes on.

namespace Common {

/// Plays a state to its end, one that loops once. Where another takes its place meanwhile, to the end of that. Ends as
/// well when it is switched off.
Task<> PlayAsync(Engine::Link<Engine::Animator> animator, std::string state, CancellationToken token = {},
                 float startTime = 0);

enum class Sample {
  NextFrame,
  Now,  ///< the change is seen in this frame already
};
/// Sets a trigger and waits for all the states that follow from it.
Task<> TriggerAsync(Engine::Link<Engine::Animator> animator, std::string trigger, CancellationToken token = {},
                    Sample sample = Sample::NextFrame);
Task<> SetIntAsync(Engine::Link<Engine::Animator> animator, std::string parameter, int value,
                   CancellationToken token = {}, Sample sample = Sample::NextFrame);

/// Waits for as long as the present state takes; not at all when the animator has gone.
Task<> WaitCurrentStateIsEndedAsync(Engine::Link<Engine::Animator> animator, CancellationToken token = {});
/// Seconds left of the present round.
float GetCurrentStateTimeLeft(const Engine::Animator::State& state);

}  // namespace Common
