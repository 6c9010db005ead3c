/*
 * Drives the moving parts of the league's popup: the tabs with their icons, the price of a level,
 * the wheel, the confetti and the timer. The popup turns clicks on its three tabs into one event
 * that names the tab, but changes no tab by itself; the Update methods do that when called. Most
 * work that spans several frames takes a cancellation token, and the price uses a running number,
 * so that a newer request can overrule an older one.
 */
#include "events/leagues/views/MasterLeagueStateView.h"

#include "common/animation/AnimatorTasks.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"
#include "events/leagues/LeagueTerms.h"

namespace Features::MasterLeagues {

using Common::TriggerAsync;
namespace Terms = Common::Localization::MasterLeagues;

// ---- tabs

void NotificationIconView::SetShown(bool isShown) {
  // A repeated request is dropped, so an animation under way isn't restarted. The flag starts as
  // false, so a first call with false leaves the node as it is.
  if (std::exchange(_isShown, isShown) == isShown) return;
  // The old motion is cancelled and a fresh source put in its place before a token is taken.
  // Otherwise a hide still running could switch off an icon that has just been shown again.
  std::exchange(_motion, {}).Cancel();
  if (!isShown) return Hide(_motion.Token()).Forget();
  Owner().SetActive(true);
  TriggerAsync(_animator, "Show", _motion.Token(), Common::Sample::Now).Forget();
}

Task<> NotificationIconView::Hide(CancellationToken token) {
  co_await TriggerAsync(_animator, "Hide", token, Common::Sample::Now);
  // The wait may outlast the icon or be overtaken by a new show, hence both checks before the node
  // goes off.
  if (!token.IsCancelled() && OwnerLink()) Owner().SetActive(false);
}

void MasterLeaguesTabButton::Describe(Fields<MasterLeaguesTabButton>& f) {
  f("_tabButton", &MasterLeaguesTabButton::_tabButton);
  f("_activeState", &MasterLeaguesTabButton::_activeState);
  f("_passiveState", &MasterLeaguesTabButton::_passiveState);
  f("_notificationIcon", &MasterLeaguesTabButton::_notificationIcon);
}

void MasterLeaguesTabButton::SetActiveState(bool isActive) {
  _activeState->SetActive(isActive);
  _passiveState->SetActive(!isActive);
}

void MasterLeaguesTabButton::SetNotificationIconActive(bool isActive) {
  if (_notificationIcon) _notificationIcon->SetShown(isActive);
}

// ---- the price

void MasterLeaguesLevelCostView::Describe(Fields<MasterLeaguesLevelCostView>& f) {
  f("_levelCostText", &MasterLeaguesLevelCostView::_levelCostText);
  f("_coinImage", &MasterLeaguesLevelCostView::_coinImage);
}

// Translations load asynchronously, so two calls can overlap and finish in the other order. The
// number taken at the start lets the latest call write; an older one ends without touching the
// texts.
Task<> MasterLeaguesLevelCostView::SetLevelCost(int creditsCost, std::int64_t freeRoundsCount) {
  int change = ++_changes;
  std::vector<std::string> parts;
  if (freeRoundsCount == 0) {
    parts = {co_await Common::GetTranslation(Terms::LevelCost), Common::ScientificNotation::ToShortString(creditsCost)};
  } else {
    parts = {co_await Common::GetTranslation(Terms::LevelCostFree, {freeRoundsCount})};
  }
  if (change != _changes || !OwnerLink()) co_return;
  _coinImage->SetActive(freeRoundsCount == 0);
  // Parts go to the texts by position. With 3 free rounds there is one part: the first text gets
  // it, the others are hidden. With a price there are two, the words and the shortened number.
  for (size_t i = 0; i < _levelCostText.size(); ++i) {
    _levelCostText[i]->Owner().SetActive(i < parts.size());
    if (i < parts.size()) _levelCostText[i]->Set(parts[i]);
  }
}

// ---- the wheel

void MasterLeagueWheelView::Describe(Fields<MasterLeagueWheelView>& f) {
  f("_luckyWheelContainer", &MasterLeagueWheelView::_luckyWheelContainer);
  f("_luckyWheelAnimator", &MasterLeagueWheelView::_luckyWheelAnimator);
  f("_luckyWheelProgressText", &MasterLeagueWheelView::_luckyWheelProgressText);
  f("_luckyWheelProgressBarImages", &MasterLeagueWheelView::_luckyWheelProgressBarImages);
}

void MasterLeagueWheelView::SetText(int currentProgress, int maxProgress) {
  _luckyWheelProgressText->Set(std::to_string(currentProgress) + "/" + std::to_string(maxProgress));
}

// The tweens are started, not awaited, and get no token, so cancelling the caller's token doesn't
// stop the bars.
void MasterLeagueWheelView::Fill(float share, float seconds) {
  for (auto& bar : _luckyWheelProgressBarImages) {
    Engine::TweenTo(*bar, &Engine::Image::FillAmount, &Engine::Image::SetFillAmount, share, seconds);
  }
}

void MasterLeagueWheelView::UpdateWheelUI(int currentProgress, int maxProgress) {
  _luckyWheelContainer->SetActive(true);
  SetText(currentProgress, maxProgress);
  // The casts keep the fraction: 3 of 5 fills 0.6, where whole numbers would give 0. maxProgress
  // must not be zero.
  for (auto& bar : _luckyWheelProgressBarImages) bar->SetFillAmount(float(currentProgress) / float(maxProgress));
}

// Text and bars keep the old progress during the delay, then change along with the animator's
// trigger. The task waits for the animator, not for the bars.
Task<> MasterLeagueWheelView::ShowWheelIncreaseAnimation(int currentProgress, int maxProgress,
                                                         CancellationToken token) {
  co_await Delay(WheelIncreaseDelay, token);
  SetText(currentProgress, maxProgress);
  Fill(float(currentProgress) / float(maxProgress), WheelIncreaseDuration);
  co_await TriggerAsync(_luckyWheelAnimator, "plus_level", token);
}

Task<> MasterLeagueWheelView::WaitForWheelIncreaseAnimationFinished(CancellationToken token) {
  // Waits by the clock, 1 + 3 = 4 seconds, without asking the animator. A longer animation needs a
  // larger constant too.
  return Delay(WheelIncreaseDelay + IncreaseWheelProgressAnimationDuration, std::move(token));
}

Task<> MasterLeagueWheelView::ShowWheelIntroAnimation(CancellationToken token) {
  return TriggerAsync(_luckyWheelAnimator, "plus_level", std::move(token));
}

// The counter drops to zero at once while the bars run back over a second; the returned task
// follows the animator alone.
Task<> MasterLeagueWheelView::ShowWheelOutroAnimation(int maxProgress, CancellationToken token) {
  SetText(0, maxProgress);
  Fill(0, WheelResetDuration);
  return TriggerAsync(_luckyWheelAnimator, "compl_level", std::move(token));
}

// ---- confetti

void MasterLeaguesConfettiView::Describe(Fields<MasterLeaguesConfettiView>& f) {
  f("_particle", &MasterLeaguesConfettiView::_particle);
  f("_emissionTime", &MasterLeaguesConfettiView::_emissionTime);
  f("_emissionPause", &MasterLeaguesConfettiView::_emissionPause);
}

// A second call while the loop runs does nothing. The node is switched on here, and Stop doesn't
// switch it off again.
void MasterLeaguesConfettiView::Play() {
  if (_playing) return;
  Owner().SetActive(true);
  Loop(_playing.emplace().Token()).Forget();
}

// The loop has no exit of its own; it ends when a Delay is cancelled through the token.
Task<> MasterLeaguesConfettiView::Loop(CancellationToken token) {
  while (true) {
    _particle->Emits = true;
    co_await Delay(_emissionTime, token);
    _particle->Emits = false;
    co_await Delay(_emissionPause, token);
  }
}

// Also runs when the node is disabled, when the link to the particles may already be empty.
// _playing is cleared along with the cancel, so that a later Play can start a new loop.
void MasterLeaguesConfettiView::Stop() {
  if (_particle) _particle->Emits = false;
  if (auto playing = std::exchange(_playing, std::nullopt)) playing->Cancel();
}

// ---- the timer

void MasterLeaguesTimerView::Describe(Fields<MasterLeaguesTimerView>& f) {
  f.Base<TimerView>();
  f("_fetchingText", &MasterLeaguesTimerView::_fetchingText);
}

Task<> MasterLeaguesTimerView::LoadTimerTextsTranslation() {
  co_await LoadUnitTranslations();
  EndedTranslation = co_await Common::GetTranslation(Terms::LeagueEndedText);
}

void MasterLeaguesTimerView::UpdateTimer(double time) {
  constexpr double kHour = 3600;
  // The look is chosen before the base class writes the time. With a limit of 5 hours, 18000
  // seconds still get the monospaced text, while 18001, zero and negative times get the simple
  // one.
  time <= 0 || time / kHour > _hoursOfClock ? SetSimpleText() : SetMonoSpaceText();
  TimerView::UpdateTimer(time);
}

void MasterLeaguesTimerView::SetFetchingText() {
  SetSimpleText();
  _fetchingText->Set("--:--:--");
}

// ---- the popup

void MasterLeagueStateView::Describe(Fields<MasterLeagueStateView>& f) {
  using T = MasterLeagueStateView;
  f.Base<UIWindow>();
  f("_okButton", &T::_okButton);
  f("_mastersLeagueTab", &T::_mastersLeagueTab);
  f("_monthlyLeagueTab", &T::_monthlyLeagueTab);
  f("_profileTab", &T::_profileTab);
  f("_statesHolder", &T::StatesHolder);
  f("_missionsHolder", &T::MissionsHolder);
  f("_playButtonLevelCostView", &T::_playButtonLevelCostView);
  f("_wheelView", &T::_wheelView);
  f("_timer", &T::_timer);
  f("_leagueStatusArea", &T::_leagueStatusArea);
  f("_rewardParticles", &T::_rewardParticles);
  f("_rewardParticlesStartAudio", &T::_rewardParticlesStartAudio);
}

void MasterLeagueStateView::OnCreated() {
  using enum MasterLeaguesTabType;
  UIWindow::OnCreated();
  Bind(_okButton, OkClicked);
  // A tab button reports just that it was clicked; the lambda adds which tab it is. The tab is
  // captured by value, since the parameter is gone by the time of the click.
  auto tell = [this](const Engine::Link<MasterLeaguesTabButton>& button, MasterLeaguesTabType tab) {
    _tabs.push_back(button->TabClicked.Subscribe(this, [this, tab] { TabClicked(tab); }));
  };
  tell(_mastersLeagueTab, MastersLeague);
  tell(_monthlyLeagueTab, MonthlyLeague);
  tell(_profileTab, Statistic);
}

void MasterLeagueStateView::UpdateTabsIsActive(MasterLeaguesTabType tab) {
  using enum MasterLeaguesTabType;
  _mastersLeagueTab->SetActiveState(tab == MastersLeague);
  _monthlyLeagueTab->SetActiveState(tab == MonthlyLeague);
  _profileTab->SetActiveState(tab == Statistic);
}

// With prizes in both leagues and the masters' tab open, the monthly icon alone shows; on the
// statistic tab both do. The profile tab gets no icon from here.
void MasterLeagueStateView::UpdateNotificationIcons(MasterLeaguesTabType tab, bool hasMastersReward,
                                                    bool hasMonthlyReward) {
  using enum MasterLeaguesTabType;
  _mastersLeagueTab->SetNotificationIconActive(hasMastersReward && tab != MastersLeague);
  _monthlyLeagueTab->SetNotificationIconActive(hasMonthlyReward && tab != MonthlyLeague);
}

}  // namespace Features::MasterLeagues
