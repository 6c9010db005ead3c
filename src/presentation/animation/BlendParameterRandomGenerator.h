#pragma once
#include "engine/motion/Animator.h"

namespace Common {

/// Gives a number of the animator on its node another random value each time a state begins.
class BlendParameterRandomGenerator : public Engine::Component {
 public:
  static constexpr float MinValue = 0, MaxValue = 1;
  static void Describe(Fields<BlendParameterRandomGenerator>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override { _listening.Dispose(); }

 private:
  void OnStateEntered(const std::string& state);
  std::string _state, _blendParameter;
  Subscription _listening;
};

}  // namespace Common
