/*
 * Animates parts of the streak's popup: the notice of a change of type, the bunny, the progress
 * bar with its marks, and the tip for free carrots. Except for the bunny, they raise events when a
 * step has ended, so that others can wait for it. The free carrots drive the bar stage by stage
 * through PlayProgressAnimation. Stages count from 0, so stage 0 is the first carrot and a
 * negative one leaves the bar empty.
 */
#include "map/win-streak/popup/WinStreakPopupParts.h"

#include <fmt/format.h>

#include "base/Fields.h"
#include "base/Log.h"
#include "base/NextOf.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/scene/LinkFields.h"
#include "map/win-streak/api/WinStreakTerms.h"
#include "presentation/windows/WindowStage.h"

namespace Features::WinStreak {

using Common::TriggerAsync;

// ---- the transition

void WinStreakTransitionPartView::Describe(Fields<WinStreakTransitionPartView>& f) {
  f("_animator", &WinStreakTransitionPartView::_animator);
  f("_firstCarrotAnimator", &WinStreakTransitionPartView::_firstCarrotAnimator);
  f("_secondCarrotAnimator", &WinStreakTransitionPartView::_secondCarrotAnimator);
  f("_titleText", &WinStreakTransitionPartView::_titleText);
  f("_descriptionText", &WinStreakTransitionPartView::_descriptionText);
}

Task<> WinStreakTransitionPartView::Show(Common::WinStreakType winStreakType, CancellationToken token) {
  using namespace Common::Localization::WinStreak;
  // Kept for Hide, which runs later and gets no token of its own.
  _token = token;
  bool isToTimed = winStreakType == Common::WinStreakType::TransitionToCrm;
  auto title = co_await GetTranslation(isToTimed ? TipPermanent_TitleText : TipTimer_TitleText);
  auto description = co_await GetTranslation(isToTimed ? TipPermanent_Text : TipTimer_Text);
  _titleText->Set(title);
  _descriptionText->Set(description);
  // The carrots stand for the cheapest mode, which only a timed streak has.
  const Engine::Link<Engine::Animator> carrots[] = {_firstCarrotAnimator, _secondCarrotAnimator};
  // The opposite of the final state: towards a timed streak the carrots start hidden and are then
  // shown, otherwise they start visible and are hidden one after the other.
  for (auto& carrot : carrots) carrot->Owner().SetActive(!isToTimed);
  Owner().SetActive(true);
  Common::WindowStage::Enter(Owner());
  co_await TriggerAsync(_animator, "popup_show", token, Common::Sample::Now);
  for (auto& carrot : carrots) {
    carrot->Owner().SetActive(true);
    co_await TriggerAsync(carrot, isToTimed ? "show" : "hide", token, Common::Sample::Now);
  }
  _isTransitionAnimationFinished = true;
}

// Ignored until Show has played to its end. The exchange makes a second call do nothing, so Hide
// runs once per Show.
void WinStreakTransitionPartView::HideTransition() {
  if (std::exchange(_isTransitionAnimationFinished, false)) Hide().Forget();
}

Task<> WinStreakTransitionPartView::Hide() {
  Common::WindowStage::Leave(Owner());
  co_await TriggerAsync(_animator, "popup_hide", _token);
  Owner().SetActive(false);
  TransitionAnimationFinished();
}

// ---- the bunny

static std::vector<std::string> SecondBunnyRow() {
  // Each transition clip must stand between the poses it names. The first row ends at idle05, from
  // which this row's opening transition leads on, and this one ends at idle01, where the first
  // begins.
  return {"transition_from_1_2_5_6_to_4",
          "idle04",
          "idle04",
          "transition_from_4_to_1_2_5_6",
          "idle06",
          "transition_from_1_2_5_6_to_4",
          "idle04",
          "idle04",
          "transition_from_4_to_3",
          "idle03",
          "idle03",
          "transition_from_3_to_1_2_5_6",
          "idle01"};
}

WinStreakPopupBunnyAnimationsPartView::WinStreakPopupBunnyAnimationsPartView()
    : _routine({BunnyRoutine::Row({"idle01", "idle01", "idle02", "idle01", "idle01", "transition_from_1_2_5_6_to_3",
                                   "idle03", "idle03", "transition_from_3_to_4", "idle04", "idle04",
                                   "transition_from_4_to_1_2_5_6", "idle05"}),
                BunnyRoutine::Row(SecondBunnyRow())}) {}

void WinStreakPopupBunnyAnimationsPartView::Describe(Fields<WinStreakPopupBunnyAnimationsPartView>& f) {
  f("_animationAdapter", &WinStreakPopupBunnyAnimationsPartView::_animationAdapter);
}

// Works on a fresh copy, so the routine's own second row stays without the added idle05.
void WinStreakPopupBunnyAnimationsPartView::ForceJump() {
  auto row = SecondBunnyRow();
  row.insert(row.begin(), "idle05");
  _routine.Interrupt(BunnyRoutine::Row(std::move(row)));
}

// ---- the bar

void WinStreakProgressBarsView::Describe(Fields<WinStreakProgressBarsView>& f) {
  f("_progressBar", &WinStreakProgressBarsView::_progressBar);
  f("_progressBarPositions", &WinStreakProgressBarsView::_progressBarPositions);
  f("_statesAnimators", &WinStreakProgressBarsView::_statesAnimators);
}

float WinStreakProgressBarsView::GetValueForSlider(int carrotsIndex) const {
  // Tested before the cast, which would turn -1 into a huge index and log a warning for a bar that
  // is just empty.
  if (carrotsIndex < 0) return 0;
  if (size_t(carrotsIndex) < _progressBarPositions.size()) return _progressBarPositions[size_t(carrotsIndex)];
  GetLogger<WinStreakProgressBarsView>()->Warning(
      fmt::format("No position value is found for carrots {}", carrotsIndex));
  return 0;
}

void WinStreakProgressBarsView::SetCurrentProgress(int carrotsIndex, float delay, CancellationToken token) {
  _progressBar->SetValue(GetValueForSlider(carrotsIndex));
  SetMark(carrotsIndex, true, delay, std::move(token)).Forget();
}

Task<> WinStreakProgressBarsView::PlayProgressAnimation(int carrotsIndex, Move move, CancellationToken token) {
  using Engine::Slider;
  // The marks run beside the bar and aren't awaited, so ProgressBarMoveFinished speaks only of the
  // slider.
  SetMark(carrotsIndex, true, move.MarkDelay, token).Forget();
  if (move.HidesPreviousMark) SetMark(carrotsIndex - 1, false, 0, token).Forget();
  ProgressBarMoveStarted();
  co_await TweenTo(*_progressBar, &Slider::Value, &Slider::SetValue, GetValueForSlider(carrotsIndex), move.Time)
      .By(move.Ease)
      .Await(token, Engine::OnCancel::CompleteAndEnd);
  ProgressBarMoveFinished();
}

Task<> WinStreakProgressBarsView::SetMark(int index, bool isShown, float delay, CancellationToken token) {
  // A negative index becomes huge in the cast, so this one test drops both ends of the range, such
  // as the mark before stage 0.
  if (size_t(index) >= _statesAnimators.size()) co_return;
  auto mark = _statesAnimators[size_t(index)];
  if (delay > 0) co_await Delay(delay, token);
  // An animator needs an active node to play, so the mark is switched on even when it is to be
  // hidden, and off after its clip.
  mark->Owner().SetActive(true);
  co_await Common::PlayAsync(mark, isShown ? "state_show" : "state_hide", token);
  mark->Owner().SetActive(isShown);
}

// ---- free carrots

void WinStreakFreeCarrotsView::Describe(Fields<WinStreakFreeCarrotsView>& f) {
  f("_freeCarrotsTip", &WinStreakFreeCarrotsView::_freeCarrotsTip);
  f("_tipText", &WinStreakFreeCarrotsView::_tipText);
  f("_freeCarrotsTipSlots", &WinStreakFreeCarrotsView::_freeCarrotsTipSlots);
  f("_progressBarsView", &WinStreakFreeCarrotsView::_progressBarsView);
  f("_stageDurations", &WinStreakFreeCarrotsView::_stageDurations);
  f("_maxFreeCarrotsAnimationTime", &WinStreakFreeCarrotsView::_maxFreeCarrotsAnimationTime);
}

// Going from 1 carrot to 4 plays stages 1, 2 and 3, with the tip at slot 3. toCarrots must be at
// least 1 and have a slot, or at() throws.
Task<> WinStreakFreeCarrotsView::ShowFreeCarrotsAnimation(int fromCarrots, int toCarrots, float markDuration,
                                                          CancellationToken token) {
  auto& tip = _freeCarrotsTip->Owner();
  tip.SetWorldPosition(_freeCarrotsTipSlots.at(size_t(toCarrots - 1))->WorldPosition());
  tip.SetActive(true);
  TriggerAsync(_freeCarrotsTip, "popup_show", token, Common::Sample::Now).Forget();

  float sum = 0;
  for (int index = fromCarrots; index < toCarrots; ++index) sum += TimeOfStage(index);
  // Stages are sped up alike when their sum exceeds the limit, and never slowed down. Three stages
  // of 2 seconds with a limit of 3 give 6 / 3 = 2, so each takes 1 second.
  float haste = std::max(1.f, sum / _maxFreeCarrotsAnimationTime);
  for (int index = fromCarrots; index < toCarrots; ++index) {
    float time = TimeOfStage(index) / haste;
    // The mark starts markDuration before the bar arrives: 0.6 seconds in, for a stage of 1 and a
    // mark of 0.4. If the stage is shorter than the mark, the delay is negative and SetMark starts
    // at once.
    co_await _progressBarsView->PlayProgressAnimation(index, {time, time - markDuration, true, Engine::Ease::Linear},
                                                      token);
    // Keeps a cancelled run from going on to the next stage when the tween's await has ended
    // without throwing.
    token.ThrowIfCancelled();
  }
  FreeCarrotsShowAnimationFinished();

  // The tip stays up until a hide is requested.
  co_await NextOf(_hideRequested, token);
  co_await TriggerAsync(_freeCarrotsTip, "popup_hide", token);
  _freeCarrotsTip->Owner().SetActive(false);
  FreeCarrotsHideAnimationFinished();
}

}  // namespace Features::WinStreak
