#pragma once
#include "engine/motion/Animator.h"
#include "presentation/animation/AnimationAdapter.h"

namespace Common {

/// Plays the states of the animator on its node by triggers of their names. A trigger "Walk" loops when the animator
/// has a switch "Walk_loop".
class FBXAnimation : public AnimationAdapter {
 public:
  static void Describe(Fields<FBXAnimation>&) {}
  void SetAnimation(const std::string& animationName, bool loop) override;
  std::optional<std::string> GetCurrentAnimationName() const override { return _currentAnimationTrigger; }
  bool IsComplete() const override;

 protected:
  void StopPlaying() override;
  void ResetPose() override;

 private:
  Engine::Animator& Moves() const;
  mutable Engine::Link<Engine::Animator> _animator;
  std::optional<std::string> _currentAnimationTrigger;
};

}  // namespace Common
