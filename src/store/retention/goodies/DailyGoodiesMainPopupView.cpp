/*
 * Runs the popup in two modes. In the week mode it swipes from the end of the board back to the
 * current week, then plays the lost days and the new gift. SwitchToRewardMode cuts that sequence
 * short, opens the crate and shows the gifts that Init has put aside. Input on the gifts is held
 * back until they have fully appeared, and again once they are being taken.
 */
#include "store/retention/goodies/DailyGoodiesMainPopupView.h"

#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "common/rewards/RewardValue.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"
#include "presentation/rewards/RewardOrder.h"

namespace Features::DailyGoodies {

using MainPopup = DailyGoodiesMainPopupView;

void DailyGoodiesWeekNumberView::Describe(Fields<DailyGoodiesWeekNumberView>& f) {
  f("_finishedImage", &DailyGoodiesWeekNumberView::_finishedImage);
  f("_focusedImage", &DailyGoodiesWeekNumberView::_focusedImage);
}

// Scale and highlight change together over the same time and are not awaited. Taking the focus
// away returns the number to scale 1, whether it was focused or not.
void DailyGoodiesWeekNumberView::Focus(bool isFocused, float seconds) const {
  constexpr float kFocusedScale = 1.33f;
  Engine::ScaleTo(Owner(), isFocused ? kFocusedScale : 1, seconds).By(Engine::Ease::InOutQuart);
  Engine::FadeTo(*_focusedImage, isFocused ? 1 : 0, seconds).By(Engine::Ease::InOutQuart);
}

void MainPopup::Describe(Fields<MainPopup>& f) {
  f.Base<UIWindow>();
  f("_weekNumbersList", &MainPopup::_weekNumbersList);
  f("_weeksModeView", &MainPopup::_weeksModeView);
  f("_collectableRewardsView", &MainPopup::_collectableRewardsView);
  f("_collectableRewardsAnimator", &MainPopup::_collectableRewardsAnimator);
  f("_continueButton", &MainPopup::_continueButton);
  f("_titleText", &MainPopup::_titleText);
  f("_confetti", &MainPopup::_confetti);
  f("_creditsHeap", &MainPopup::_creditsHeap);
  f("_startAudio", &MainPopup::_startAudio);
  f("_openCrateAudio", &MainPopup::_openCrateAudio);
  f("_swipeAudio", &MainPopup::_swipeAudio);
}

Task<> MainPopup::Init(DailyGoodiesDescriptionData board, Common::ViewTemplate<Engine::Node> week,
                       Ref<Common::IRewardFormatConverterFacade> formats) {
  // The gifts and the week are copied out first, because the board is moved into the weeks view at
  // the end.
  _rewardsData = Common::GetSortedRewards(board.CurrentDailyBonus);
  _creditsHeap->SetActive(GetRewardValue(_rewardsData, Common::RewardSkuId::Credits) > 0);
  _currentWeek = board.CurrentRewardWeek;
  _collectableRewardsView->SetRewardFormatConverter(std::move(formats));
  // Weeks before the current one count as finished: in week 3 these are numbers 1 and 2.
  for (int number = 1; auto& view : _weekNumbersList) view->Init(number++ < _currentWeek);
  return _weeksModeView->InitCrates(std::move(board), std::move(week));
}

Task<> MainPopup::PlayFocusOnCurrentDayAnimation(CancellationToken token) {
  constexpr int kLastWeek = DailyGoodiesController::WeeksOfRewards;
  constexpr float kFocusTime = 0.6f, kFocusOnPenultWeekTime = 0.77f;
  // The animation starts with the last week in focus, so its number is lit before the first swipe.
  _weekNumbersList.back()->Focus(true, kFocusTime / 2);
  _startAudio->Play();
  co_await _weeksModeView->PlayShowStartAnimation(token);
  // From week 2 the swipes go to 3 in 0.77 seconds and to 2 in 0.6. In week 4 the maximum gives 4,
  // so there is a single pass that focuses the last week again.
  for (int week = std::max(kLastWeek - 1, _currentWeek); week >= _currentWeek; --week) {
    co_await FocusOnWeek(week, week == kLastWeek - 1 ? kFocusOnPenultWeekTime : kFocusTime, token);
  }
  // Lost days roll back before the new gift is presented, and only once the current week is in
  // view.
  co_await _weeksModeView->PlayMissedDaysAnimation(token);
  co_await _weeksModeView->PlayNewGiftAnimation(token);
}

// Not a coroutine: the sound and the numbers start at the call, and the returned task covers only
// the movement of the weeks.
Task<> MainPopup::FocusOnWeek(int weekNumber, float time, CancellationToken token) {
  _swipeAudio->Play();
  for (int number = 1; auto& view : _weekNumbersList) view->Focus(number++ == weekNumber, time);
  return _weeksModeView->GetMoveContentToWeekAnimation(time, weekNumber, std::move(token));
}

Task<> MainPopup::SwitchToRewardMode(CancellationToken token) {
  // Cancelled first, so that the opening does not run against swipes still in progress. The
  // opening itself uses the caller's token and is not affected.
  _skipAnimation.Cancel();
  // With the button gone, a second tap cannot start the switch again.
  _continueButton->Owner().SetActive(false);
  _titleText->Set(_weeksModeView->CurrentDayText());
  _openCrateAudio->Play();
  co_await _weeksModeView->PlayOpenCrateAnimation(token);

  _confetti->SetActive(true);
  _collectableRewardsView->Owner().SetActive(true);
  _collectableRewardsView->SetInteractable(false);
  // Both the gifts' own showing and the animator's have to end before the player may collect.
  co_await WhenAll(
      TaskList(_collectableRewardsView->Show(_rewardsData, token),
               Common::TriggerAsync(_collectableRewardsAnimator, "prize_showing", token, Common::Sample::Now)));
  _collectableRewardsView->SetInteractable(true);
}

Task<> MainPopup::TakeRewards(CancellationToken token) {
  // Locked before the gifts start to leave, so that a second tap does not take them twice; nothing
  // here unlocks them again.
  _collectableRewardsView->SetInteractable(false);
  return _collectableRewardsView->TakeRewards(std::move(token));
}

}  // namespace Features::DailyGoodies
