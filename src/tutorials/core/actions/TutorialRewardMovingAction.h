#pragma once
#include "engine/motion/Animator.h"
#include "tutorials/core/TutorialAction.h"
#include "tutorials/core/views/InfoViews.h"

namespace Common::Tutorial {

struct TutorialRewardMovingActionConfig {
  Common::SkuId SkuId{};
  Engine::Link<Engine::Node> TargetTransform;
  Engine::vec3 TargetPos{0};
  std::string AnimatorName;  ///< the key of an animator's controller
  std::string AnimatorTrigger;
};

/// Shows the icon of a reward and lets an animation move it.
class TutorialRewardMovingAction
    : public PooledTutorialAction<TutorialRewardMovingActionConfig, TutorialMovingRewardView> {
 public:
  TutorialRewardMovingAction() : PooledTutorialAction("TutorialMovingReward") {}

 protected:
  Task<> OnInitializeAction(CancellationToken token) override;
  Task<> OnRunningAction(CancellationToken token) override;

 private:
  Ref<const Engine::AnimatorController> _animatorController;
};

}  // namespace Common::Tutorial
