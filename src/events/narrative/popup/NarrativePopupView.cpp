/*
 * Runs the story's window and the window that explains it. The popup hands most of its display to
 * two parts: the progress bar, a field of its own, and the picture, which arrives later through
 * SetFeatureContainer. Completing the story uses that picture, so SetFeatureContainer has to come
 * before SetProgress with a full balance and before PlayCompletionAnimation. Button clicks leave
 * as the window's events, bound once in OnCreated.
 */
#include "events/narrative/popup/NarrativePopupView.h"

#include "base/WhenAll.h"
#include "engine/motion/Tween.h"
#include "events/narrative/NarrativeConstants.h"

namespace Features::Narrative {

void NarrativePopupView::Describe(Fields<NarrativePopupView>& f) {
  f.Base<ClosableWindow>();
  f("_letsGoButton", &NarrativePopupView::_letsGoButton);
  f("_missionsButton", &NarrativePopupView::_missionsButton);
  f("_infoButton", &NarrativePopupView::_infoButton);
  f("_tooltipCloseArea", &NarrativePopupView::_tooltipCloseArea);
  f("_featureContainer", &NarrativePopupView::_featureContainer);
  f("_completedRibbon", &NarrativePopupView::_completedRibbon);
  f("_titleText", &NarrativePopupView::_titleText);
  f("_titleGroup", &NarrativePopupView::_titleGroup);
  f("_letsGoGroup", &NarrativePopupView::_letsGoGroup);
  f("_timerView", &NarrativePopupView::_timerView);
  f("_progressBar", &NarrativePopupView::_progressBar);
  f("_completionAudio", &NarrativePopupView::_completionAudio);
}

void NarrativePopupView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_letsGoButton, LetsGoButtonClicked);
  Bind(_missionsButton, MissionsButtonClicked);
  Bind(_infoButton, InfoButtonClicked);
  Bind(_tooltipCloseArea, TooltipCloseScreenButtonClicked);
}

void NarrativePopupView::SetFeatureContainer(NarrativeBaseFeatureView& featureView) {
  _featureView = featureView;
  // First among its siblings, so the container's other children come after the picture.
  featureView.Owner().SetSiblingIndex(0);
}

void NarrativePopupView::SetProgress(int energyBalance, int energyCap, int notCollectedEnergy) {
  // With a balance of 7, a cap of 10 and 3 not collected, the bar shows 4/10 and the button is
  // hidden. With 10, 10 and 0 the button is hidden too, and the code below the return shows the
  // completed story.
  _progressBar->SetProgress(energyBalance - notCollectedEnergy, energyCap);
  SetLetsGoButtonVisible(notCollectedEnergy == 0 && energyBalance != energyCap);
  if (notCollectedEnergy != 0 || energyBalance != energyCap) return;
  ShowCompletedRibbon();
  _progressBar->Owner().SetActive(false);
  _featureView->SetCompletedStateImmediately();
}

Task<> NarrativePopupView::ShowWithGiftBoxes(bool isFirstShowing, CancellationToken token) {
  if (!isFirstShowing) _progressBar->SetGiftBoxesVisible();
  co_await Show();
  // Show takes no token, so a cancellation during it is noticed only here, before the boxes start.
  token.ThrowIfCancelled();
  if (isFirstShowing) co_await _progressBar->ShowGiftBoxes(token);
}

static Task<> AnimateCanvasGroupVisibility(Engine::CanvasGroup& group, bool isVisible, CancellationToken token) {
  group.Owner().SetActive(true);
  group.SetAlpha(isVisible ? 0 : 1);
  // Set before the fade, so a group that is fading out takes no more input. It stays active at
  // alpha 0 afterwards.
  group.SetInteractable(isVisible);
  return FadeTo(group, isVisible ? 1 : 0, NarrativeConstants::PopupFadeAnimationTime).Await(std::move(token));
}

Task<> NarrativePopupView::AnimateLetsGoButtonVisibility(bool isVisible, CancellationToken token) {
  return AnimateCanvasGroupVisibility(*_letsGoGroup, isVisible, std::move(token));
}

Task<> NarrativePopupView::PlayCompletionAnimation(CancellationToken token) {
  _completionAudio->Play();
  // All three run at the same time, and the task ends with the slowest.
  return WhenAll(TaskList(_featureView->SetCompletedState(token), AnimateLetsGoButtonVisibility(false, token),
                          AnimateCanvasGroupVisibility(_progressBar->CanvasGroup(), false, token)));
}

Task<> NarrativePopupView::FadeTitle(bool isVisible, float seconds) {
  // Without this an earlier fade would go on writing the same alpha as the new one.
  Engine::KillTweens(_titleGroup);
  return FadeTo(*_titleGroup, isVisible ? 1 : 0, seconds).Await(Destroyed());
}

// ---- the explanation

void NarrativeInfoPopupView::Describe(Fields<NarrativeInfoPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_shinyAnimator", &NarrativeInfoPopupView::_shinyAnimator);
  f("_shinyAudio", &NarrativeInfoPopupView::_shinyAudio);
}

void NarrativeInfoPopupView::OnCreated() {
  ClosableWindow::OnCreated();
  _shines = _shinyAnimator->ShinyAnimationStarted.Subscribe(this, [this] { _shinyAudio->Play(); });
}

}  // namespace Features::Narrative
