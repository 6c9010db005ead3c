/*
 * Drives the looks of the badge and of the trail's timer. Showing or hiding a notification starts
 * a run that cancels the one before, then plays the badge's animation and the bell in opposite
 * orders. The timer picks one of three text fields and a matching background from the seconds
 * left. Neither view counts time itself: the caller has to pass the current value again and again.
 */
#include "events/pass/MissionsBadgeViews.h"

#include "common/animation/AnimatorTasks.h"
#include "common/localization/Localization.h"
#include "common/time/TimeFormat.h"
#include "presentation/localization/Terms.h"

namespace Features::Missions {

using namespace Common;

void MissionsBadgeNotificationView::Describe(Fields<MissionsBadgeNotificationView>& f) {
  // The quoted names are the keys of the fields and are separate from the members' names, so
  // renaming a member must leave them alone.
  f("_defaultStateName", &MissionsBadgeNotificationView::_defaultStateName);
  f("_completedStateName", &MissionsBadgeNotificationView::_completedStateName);
  f("_badgeAnimator", &MissionsBadgeNotificationView::_badgeAnimator);
}

Task<> MissionsBadgeNotificationView::Switch(bool isCompleted, CancellationToken token) {
  // The new state is noted before the animation starts. A second call for the same state returns
  // at once, even while the first is still playing.
  if (std::exchange(_inCompletedState, isCompleted) == isCompleted) co_return;
  co_await PlayAsync(_badgeAnimator, isCompleted ? _completedStateName : _defaultStateName, token);
  // The state may have been switched back during the animation; the loop must not start over the
  // default look.
  if (!_inCompletedState) co_return;
  _badgeAnimator->SetEnabled(true);
  _badgeAnimator->Play("news");  // a hop now and then
}

// ---- the badge

void MissionsBadgeView::BadgeSkinConfig::Describe(Fields<BadgeSkinConfig>& f) {
  f("BackgroundSprite", &BadgeSkinConfig::BackgroundSprite);
  f("TimerSprite", &BadgeSkinConfig::TimerSprite);
}

void MissionsBadgeView::Describe(Fields<MissionsBadgeView>& f) {
  // Brings in the fields of the base view, which would otherwise be missing from the description.
  f.Base<BadgeView>();
  f("_bellView", &MissionsBadgeView::_bellView);
  f("_timerView", &MissionsBadgeView::_timerView);
  f("_badgeView", &MissionsBadgeView::_badgeView);
  f("_bellShowAudio", &MissionsBadgeView::_bellShowAudio);
  f("_backgroundGraphic", &MissionsBadgeView::_backgroundGraphic);
  f("_commonBadgeSkinConfig", &MissionsBadgeView::_commonBadgeSkinConfig);
  f("_goldenBadgeSkinConfig", &MissionsBadgeView::_goldenBadgeSkinConfig);
}

void MissionsBadgeView::SetupSkin(bool hasGoldenTicket) const {
  // Reads both configs on each call, so the skin can change while the badge is shown.
  auto& skin = hasGoldenTicket ? _goldenBadgeSkinConfig : _commonBadgeSkinConfig;
  _backgroundGraphic->SetPicture(skin.BackgroundSprite);
  _timerView->SetDefaultSprite(skin.TimerSprite);
}

CancellationToken MissionsBadgeView::BeginRun() {
  // The new source is in place before the old one is cancelled, so code woken by the cancellation
  // already finds the new run. The link to Destroyed ends a run together with the view.
  std::exchange(_tokenSource, CancellationSource::Linked({Destroyed()})).Cancel();
  return _tokenSource.Token();
}

Task<> MissionsBadgeView::ShowNotificationAsync() {
  auto token = BeginRun();
  co_await _badgeView->ShowCompletedStateAsync(token);
  // The step before returns at once if the state was already right, without looking at the token.
  // This check keeps a replaced run from ringing the bell.
  token.ThrowIfCancelled();
  _bellShowAudio->Play();
  co_await _bellView->ShowAsync(token);
}

Task<> MissionsBadgeView::HideNotificationAsync() {
  auto token = BeginRun();
  // The bell goes first and the completed look after it, the reverse of showing.
  co_await _bellView->HideAsync(token);
  token.ThrowIfCancelled();
  co_await _badgeView->HideCompletedStateAsync(token);
}

// ---- the trail's timer

void TrailTimerView::Describe(Fields<TrailTimerView>& f) {
  f("HoursToMakeTimerRed", &TrailTimerView::HoursToMakeTimerRed);
  f("_defaultSprite", &TrailTimerView::_defaultSprite);
  f("_redSprite", &TrailTimerView::_redSprite);
  f("_greySprite", &TrailTimerView::_greySprite);
  f("_backGroundImage", &TrailTimerView::_backGroundImage);
  f("_timerField", &TrailTimerView::_timerField);
  f("_timerMonoField", &TrailTimerView::_timerMonoField);
  f("_endedField", &TrailTimerView::_endedField);
}

Task<> TrailTimerView::SetupTimer(double time) {
  namespace Words = Localization::CommonTerms;
  // The three words have to be there before UpdateTimer uses them; until then they are empty
  // strings.
  _daysTranslation = co_await GetTranslation(Words::Common_Time_DaysShortcut);
  _hoursTranslation = co_await GetTranslation(Words::Common_Time_HoursShortcut);
  _minutesTranslation = co_await GetTranslation(Words::Common_Time_MinutesShortcut);
  UpdateTimer(time);
}

void TrailTimerView::UpdateTimer(double time) const {
  if (time <= 0) return SetTimerEnded();
  // With the initial 5 hours the limit is 18,000 seconds: 17,999 is red, while 18,000 still shows
  // the default look.
  if (time < HoursToMakeTimerRed * 3600.) {
    _timerMonoField->Set(ToFormatTimeWithoutDays(ToTimeSpan(time)));
    return SetTimerRed();
  }
  // Only this format needs the translated words; the red one is made without them.
  _timerField->Set(ToFormatTimeShort(ToTimeSpan(time), {_daysTranslation, _hoursTranslation, _minutesTranslation}));
  SetTimerDefault();
}

void TrailTimerView::SetLook(const Engine::Link<Engine::Text>& shown, const Engine::Sprite& background) const {
  // Goes through all three fields, so exactly the one shown is active whatever was visible before.
  for (auto& field : {_timerField, _timerMonoField, _endedField}) field->Owner().SetActive(field.Get() == shown.Get());
  _backGroundImage->SetPicture(background);
}

}  // namespace Features::Missions
