/*
 * Listens, while enabled, to the animator on its node and sets one float parameter to a random
 * value between 0 and 1 whenever the chosen state is entered.
 */
#include "presentation/animation/BlendParameterRandomGenerator.h"

#include "common/random/WeightedPick.h"

namespace Common {

void BlendParameterRandomGenerator::Describe(Fields<BlendParameterRandomGenerator>& f) {
  f("_state", &BlendParameterRandomGenerator::_state);
  f("_blendParameter", &BlendParameterRandomGenerator::_blendParameter);
}

void BlendParameterRandomGenerator::OnEnabled() {
  auto& animator = Owner().GetOrAdd<Engine::Animator>();
  _listening = animator.StateEntered.Subscribe(this, &BlendParameterRandomGenerator::OnStateEntered);
}

void BlendParameterRandomGenerator::OnStateEntered(const std::string& state) {
  // One source serves all components of this type.
  static Random random;
  if (state == _state)
    Owner().Get<Engine::Animator>()->SetFloat(_blendParameter, NextFloat(random, MinValue, MaxValue));
}

}  // namespace Common
