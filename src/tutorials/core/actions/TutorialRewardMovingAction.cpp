/*
 * Loads the animator controller while the action initializes, and running hands it to the view
 * before raising the trigger. Icon and place are set before the fade starts, so the view doesn't
 * appear with old ones.
 */
#include "tutorials/core/actions/TutorialRewardMovingAction.h"

namespace Common::Tutorial {

Task<> TutorialRewardMovingAction::OnInitializeAction(CancellationToken token) {
  _animatorController = co_await Assets().LoadAsync<Engine::AnimatorController>(Config().AnimatorName, token);
}

Task<> TutorialRewardMovingAction::OnRunningAction(CancellationToken) {
  auto& view = TakeView(*Config().TargetTransform);
  auto& animator = *view.Owner().Get<Engine::Animator>();
  animator.SetController(_animatorController);
  animator.SetTrigger(Config().AnimatorTrigger);
  view.SetSkuId(Config().SkuId);
  view.Owner().SetWorldPosition(Config().TargetPos);
  return view.FadeTo(1, TutorialView::ShowDuration);
}

}  // namespace Common::Tutorial
