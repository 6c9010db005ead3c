/*
 * Links the buttons and the image of the info windows to their fields, and starts the animations
 * that show them.
 */
#include "tutorials/core/views/InfoViews.h"

#include "common/animation/AnimatorTasks.h"

namespace Common::Tutorial {

void WelcomePopupView::Describe(Fields<WelcomePopupView>& f) {
  f("_letsPlayButton", &WelcomePopupView::_letsPlayButton);
  f("_backgroundButton", &WelcomePopupView::_backgroundButton);
}

void WelcomePopupView::OnCreated() {
  UIWindow::OnCreated();
  // Both buttons raise the same event, so listeners can't tell which one was tapped.
  for (auto& button : {_letsPlayButton, _backgroundButton}) {
    Bind(button, OnLetsPlayButtonClick);
  }
}

void TutorialWinStreakInfoView::Describe(Fields<TutorialWinStreakInfoView>& f) {
  f("_closeButton", &TutorialWinStreakInfoView::_closeButton);
}

// The name must match one in the animator on this node; the piggy's view uses a different one.
Task<> TutorialWinStreakInfoView::Show(CancellationToken token) {
  return PlayAsync(Owner().Get<Engine::Animator>(), "Show", std::move(token));
}

Task<> TutorialPiggyInfoView::Show(CancellationToken token) {
  return PlayAsync(Owner().Get<Engine::Animator>(), "ThreeIconsShow", std::move(token));
}

void TutorialMovingRewardView::Describe(Fields<TutorialMovingRewardView>& f) {
  f("_rewardImage", &TutorialMovingRewardView::_rewardImage);
}

}  // namespace Common::Tutorial
