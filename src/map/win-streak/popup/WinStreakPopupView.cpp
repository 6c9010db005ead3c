/*
 * Fills the popup window for one kind of streak and plays its entrance. Init must have ended
 * before Present starts, because it stores the kind and the carrots by which Present picks its
 * path. A plain showing opens the window and moves the bar up to the stage held. A transition
 * first explains the new kind, waits until that has been hidden, and then fills in the free
 * carrots.
 */
#include "map/win-streak/popup/WinStreakPopupView.h"

#include "base/Fields.h"
#include "base/NextOf.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/scene/LinkFields.h"
#include "map/win-streak/api/WinStreakTerms.h"
#include "map/win-streak/rules/WinStreakStatusProvider.h"

namespace Features::WinStreak {

void WinStreakPopupView::Describe(Fields<WinStreakPopupView>& f) {
  f.Base<UIWindow>();
  f("_closeButton", &WinStreakPopupView::_closeButton);
  f("_playButton", &WinStreakPopupView::_playButton);
  f("_infoPopupButton", &WinStreakPopupView::_infoPopupButton);
  f("_timerView", &WinStreakPopupView::_timerView);
  f("_panelParentAnimator", &WinStreakPopupView::_panelParentAnimator);
  f("_goldPanelSprite", &WinStreakPopupView::_goldPanelSprite);
  f("_woodPanelSprite", &WinStreakPopupView::_woodPanelSprite);
  f("_panelImage", &WinStreakPopupView::_panelImage);
  f("_panelText", &WinStreakPopupView::_panelText);
  f("_transitionPartView", &WinStreakPopupView::_transitionPartView);
  f("_bunnyAnimationsPartView", &WinStreakPopupView::_bunnyAnimationsPartView);
  f("_freeCarrotsView", &WinStreakPopupView::_freeCarrotsView);
  f("_progressBarsView", &WinStreakPopupView::_progressBarsView);
  f("_defaultProgressBarAnimationDuration", &WinStreakPopupView::_defaultProgressBarAnimationDuration);
  f("_defaultStateAnimationDuration", &WinStreakPopupView::_defaultStateAnimationDuration);
}

void WinStreakPopupView::OnCreated() {
  UIWindow::OnCreated();
  Bind(_closeButton, CloseClicked);
  Bind(_playButton, PlayClicked);
  Bind(_infoPopupButton, InfoPopupClicked);
}

Task<> WinStreakPopupView::Init(Common::WinStreakType type, int carrots) {
  using namespace Common::Localization::WinStreak;
  _streakType = type;
  _carrotsCount = carrots;
  // A timed streak gets the timer, the wood panel and the tip about the timer; any other gets the
  // gold panel and the permanent tip.
  bool isTimed = IsTimed(type);
  _timerView->Owner().SetActive(isTimed);
  _panelImage->SetPicture(isTimed ? _woodPanelSprite : _goldPanelSprite);
  auto panel = co_await GetTranslation(isTimed ? WinStreakMainPopup_WoodBadge_Text : WinStreakMainPopup_GoldBadge_Text);
  auto tip = co_await GetTranslation(isTimed ? CarrotTipTimer_Text : CarrotTipPermanent_Text);
  _panelText->Set(panel);
  _freeCarrotsView->SetTipText(tip);
}

Task<> WinStreakPopupView::Present(int freeCarrots, CancellationToken token) {
  if (IsTransition(_streakType)) co_return co_await PresentTransition(freeCarrots, token);
  // The bar is set one stage back before the window shows, so that there is a way left to move.
  // With 3 carrots it starts at index 1 and then moves to index 2.
  _progressBarsView->SetProgressValue(_carrotsCount);
  auto showing = Show();
  ShowPanel(token).Forget();
  co_await std::move(showing);
  // Without carrots the index would be -1, and there is no stage to move to or mark.
  if (_carrotsCount < 1) co_return;
  // Not awaited, so the popup can be used while the bar still moves. With the default durations
  // the mark is given a delay of 0.46 - 0.3 = 0.16 seconds.
  _progressBarsView
      ->PlayProgressAnimation(_carrotsCount - 1,
                              {_defaultProgressBarAnimationDuration, MarkDelay(), false, Engine::Ease::OutSine}, token)
      .Forget();
}

Task<> WinStreakPopupView::PresentTransition(int freeCarrots, CancellationToken token) {
  _progressBarsView->SetCurrentProgress(_carrotsCount - 1, MarkDelay(), token);
  co_await Show();
  co_await _transitionPartView->Show(_streakType, token);
  co_await NextOf(_transitionPartView->TransitionAnimationFinished, token);
  // Started before the check, so the panel also appears when there is nothing to grant.
  auto panel = ShowPanel(token);
  if (freeCarrots < 1) co_return;
  co_await std::move(panel);
  _bunnyAnimationsPartView->ForceJump();
  // _carrotsCount is still the number given to Init, so a grant made meanwhile is not counted
  // twice: 2 held and 3 free run from 2 to 5.
  co_await _freeCarrotsView->ShowFreeCarrotsAnimation(_carrotsCount, _carrotsCount + freeCarrots,
                                                      _defaultStateAnimationDuration, token);
}

Task<> WinStreakPopupView::ShowPanel(CancellationToken token) {
  _panelParentAnimator->Owner().SetActive(true);
  return Common::TriggerAsync(_panelParentAnimator, "Show", std::move(token), Common::Sample::Now);
}

void WinStreakPopupView::TapAnywhere() {
  // Both parts hear of every tap and decide for themselves whether it counts.
  _transitionPartView->HideTransition();
  _freeCarrotsView->HideFreeCarrotsPanel();
}

}  // namespace Features::WinStreak
