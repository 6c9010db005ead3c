/*
 * Opens explaining panels under a given node and shows them when run. Initialization opens the
 * panel and, the welcome popup aside, leaves it inactive; running activates and shows it, so it
 * needs the _view of a finished initialization. Two of the panels then wait for a click, while the
 * two for the piggy end their running as soon as the panel is shown.
 */
#include "tutorials/core/actions/InfoActions.h"

#include "base/NextOf.h"
#include "presentation/windows/WindowStage.h"

namespace Common::Tutorial {

Task<> TutorialWelcomePopupAction::OnInitialize(Engine::Link<Engine::Node> targetTransform, CancellationToken token) {
  _view = co_await OpenView<WelcomePopupView>("WelcomePopup", targetTransform, token);
}

Task<> TutorialWelcomePopupAction::Running(CancellationToken token) {
  // The wait is set up before the showing, so that a click during it counts too.
  auto clicked = NextOf(_view->OnLetsPlayButtonClick, token);
  co_await _view->Show();
  co_await std::move(clicked);
  co_await _view->Hide();
}

Task<> TutorialWinStreakInfoAction::OnInitialize(TutorialWinStreakInfoActionConfig config, CancellationToken token) {
  _view = co_await OpenView<TutorialWinStreakInfoView>("WinStreakInfoTutorialContainer", config.TargetTransform, token);
  _view->Owner().SetPosition({150, -5, 0});
  _view->Owner().SetActive(false);
}

Task<> TutorialWinStreakInfoAction::Running(CancellationToken token) {
  _view->Owner().SetActive(true);
  WindowStage::Enter(_view->Owner());
  co_await _view->Show(token);
  co_await NextOf(_view->CloseButton().Clicked, token);
}

Task<> TutorialPiggyInfoAction::OnInitialize(TutorialPiggyInfoActionConfig config, CancellationToken token) {
  _view = co_await OpenView<TutorialPiggyInfoView>("PiggyInfoTutorialContainer", config.TargetTransform, token);
  _view->Owner().SetPosition({config.IsLeftSided ? -400 : 400, 100, 0});
  _view->Owner().SetActive(false);
}

Task<> TutorialPiggyInfoAction::Running(CancellationToken token) {
  _view->Owner().SetActive(true);
  return _view->Show(std::move(token));
}

Task<> TutorialPiggyNotAGoodDealAction::OnInitialize(Engine::Link<Engine::Node> targetTransform,
                                                     CancellationToken token) {
  _view =
      co_await OpenView<TutorialPiggyNotAGoodDealView>("PiggyNotAGoodDealTutorialContainer", targetTransform, token);
  // Transparent from the start, as Running fades it in from here.
  _view->CanvasGroup().SetAlpha(0);
  _view->Owner().SetActive(false);
}

/// The piggy's window stays behind it: the lesson points at the savings there.
Task<> TutorialPiggyNotAGoodDealAction::Running(CancellationToken token) {
  _view->Owner().SetActive(true);
  return _view->FadeTo(1, TutorialView::ShowDuration, std::move(token));
}

Task<> TutorialPiggyNotAGoodDealAction::OnStop(bool) {
  // The view is missing when initialization didn't get that far, and its node may be gone already;
  // then there is nothing to fade.
  return _view && _view->OwnerLink() ? _view->FadeTo(0, TutorialView::HideDuration) : Task<>();
}

}  // namespace Common::Tutorial
