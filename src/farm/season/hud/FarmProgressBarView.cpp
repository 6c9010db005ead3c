/*
 * Drives the chapter's progress bar: its slider, texts, icon, gift and animations. Progress is set
 * either at once by SetProgress or over time by PlayChangeValueAnimation; both store the amount
 * and maximum first, because the slider's share and the text are worked out from those fields.
 * Tokens of the animations are linked to the view's destruction, so nothing waits on a view that
 * is gone.
 */
#include "farm/season/hud/FarmProgressBarView.h"

#include <fmt/format.h>

#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "presentation/localization/Terms.h"

namespace Features::Farm {

using Common::Sample;

void FarmProgressBarGiftView::Describe(Fields<FarmProgressBarGiftView>& f) {
  f("_animator", &FarmProgressBarGiftView::_animator);
}

Task<> FarmProgressBarGiftView::Play(const char* trigger, CancellationToken token) {
  // An inactive gift gives a finished task, so Show and PlayChangeValueAnimation, which wait for
  // bar and gift together, aren't held up by it.
  if (!Owner().IsActiveInTree()) return {};
  return TriggerAsync(_animator, trigger, GetLinkedToken(std::move(token), Destroyed()), Sample::Now);
}

void FarmProgressBarView::Describe(Fields<FarmProgressBarView>& f) {
  f("_animator", &FarmProgressBarView::_animator);
  f("_infoButton", &FarmProgressBarView::_infoButton);
  f("_progressBarButton", &FarmProgressBarView::_progressBarButton);
  f("_slider", &FarmProgressBarView::_slider);
  f("_chapterNumber", &FarmProgressBarView::_chapterNumber);
  f("_progressText", &FarmProgressBarView::_progressText);
  f("_giftView", &FarmProgressBarView::_giftView);
  f("_chapterIcon", &FarmProgressBarView::_chapterIcon);
  f("_chapterNumberText", &FarmProgressBarView::_chapterNumberText);
  // This is how the text changes in the course of the NextProgress animation;
  // PlayChangeValueAnimation itself never writes it.
  f.Raises<&FarmProgressBarView::UpdateProgressText>("UpdateProgressText", "NextProgress", 0.4f);
}

void FarmProgressBarView::OnCreated() {
  Bind(_infoButton, InfoButtonClick);
  Bind(_progressBarButton, ProgressBarButtonClick);
}

Engine::Node& FarmProgressBarView::GetRectTransform() const { return _progressBarButton->Owner(); }

Task<> FarmProgressBarView::Show(CancellationToken token) {
  token = GetLinkedToken(std::move(token), Destroyed());
  return WhenAll(TaskList(TriggerAsync(_animator, "ShowProgressBar", token, Sample::Now), _giftView->Show(token)));
}

Task<> FarmProgressBarView::PlayChangeValueAnimation(int newAmount, int max, CancellationToken token) {
  constexpr float kSliderChangeDurationSec = 1;
  _amount = newAmount;
  _max = max;
  token = GetLinkedToken(std::move(token), Destroyed());
  // A fill still under way would go on moving the slider towards its old target.
  Engine::KillTweens(_slider);
  // The target is a share between 0 and 1: 2 of 5 tasks give 0.4, and a maximum of 0 gives 0.
  auto filling =
      TweenTo(*_slider, &Engine::Slider::Value, &Engine::Slider::SetValue, Share(), kSliderChangeDurationSec);
  // The text, gift and slider move together, and the task ends with the last of them. On
  // cancellation the slider is brought to its end value, so it doesn't stop halfway.
  return WhenAll(TaskList(TriggerAsync(_animator, "NextProgress", token, Sample::Now), _giftView->Shake(token),
                          filling.Await(token, Engine::OnCancel::CompleteAndEnd)));
}

void FarmProgressBarView::UpdateProgressText() { _progressText->Set(fmt::format("{}/{}", _amount, _max)); }

void FarmProgressBarView::SetProgress(int amount, int max) {
  _amount = amount;
  _max = max;
  // The tween has to go first, or it would overwrite the value set on the next line.
  Engine::KillTweens(_slider);
  _slider->SetValue(Share());
  UpdateProgressText();
}

void FarmProgressBarView::SetCompleted(bool isCompleted) { _animator->SetBool("Completed", isCompleted); }

// Replaces the text that SetProgress wrote, so it has to come after it. The chapter's number stays
// hidden until SetChapterNumberText shows it again.
Task<> FarmProgressBarView::SetAllCompleted() {
  auto text = co_await Common::GetTranslation(Common::Localization::Farm::ProgressBar_Completed);
  _progressText->Set(text);
  _chapterNumberText->SetActive(false);
}

void FarmProgressBarView::SetChapterNumberText(int chapterId) {
  _chapterNumberText->SetActive(true);
  _chapterNumber->Set(std::to_string(chapterId));
}

void FarmProgressBarView::SetChapterIcon(const Engine::Sprite& sprite) { _chapterIcon->SetPicture(sprite); }

}  // namespace Features::Farm
