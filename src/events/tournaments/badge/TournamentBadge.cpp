/*
 * Keeps the tournament's badge in step with the service's data: the controller decides whether a
 * badge is due, places it, works out its state and rank, and removes it again. Data updates, ticks
 * and the end of the tournament all ask for a refresh, and UpdateOnce makes one pass through these
 * steps. The view only draws what it is told, and repaints its pictures and colours when the state
 * changes but its time on every update. _view is empty while no badge is placed, and _isBadgeShown
 * tells whether its show animation has been started.
 */
#include "events/tournaments/badge/TournamentBadge.h"

#include "base/RaisedFlag.h"
#include "common/animation/AnimatorTasks.h"
#include "common/localization/Localization.h"
#include "common/time/TimeFormat.h"
#include "engine/scene/LinkFields.h"
#include "events/tournaments/api/TournamentEvents.h"
#include "events/tournaments/api/TournamentTerms.h"
#include "events/tournaments/service/TournamentAssetsHandler.h"
#include "presentation/localization/Terms.h"

namespace Features::Tournaments {

using namespace Common;

// The border is needed in hours for the time format and in seconds for the state: 5 * 3600 =
// 18000.
static constexpr double kLastHours = 5, kSecondsPerHour = 3600;

// ---- the view

void TournamentBadgeView::Describe(Fields<TournamentBadgeView>& f) {
  using T = TournamentBadgeView;
  f.Base<TimerBadgeView>();
  f("_activeView", &T::_activeView);
  f("_thresholdView", &T::_thresholdView);
  f("_ranksContainer", &T::_ranksContainer);
  f("_rankText", &T::_rankText);
  f("_recentRankText", &T::_recentRankText);
  f("_timeText", &T::_timeText);
  f("_backgroundImage", &T::_backgroundImage);
  f("_activeSprite", &T::_activeSprite);
  f("_endedSoonSprite", &T::_endedSoonSprite);
  f("_endedSprite", &T::_endedSprite);
  f("_badgeAnimator", &T::_badgeAnimator);
  f("_defaultTextColor", &T::_defaultTextColor);
  f("_endedSoonTextColor", &T::_endedSoonTextColor);
  f("_endedTextColor", &T::_endedTextColor);
  f("_offlineColor", &T::_offlineColor);
  f("_thingsToColor", &T::_thingsToColor);
}

Task<> TournamentBadgeView::LoadBadgeTextsTranslation() {
  using namespace Localization::CommonTerms;
  auto ended = co_await GetTranslation(Localization::Tournament::TournamentEnded);
  auto days = co_await GetTranslation(Common_Time_DaysShortcut);
  auto hours = co_await GetTranslation(Common_Time_HoursShortcut);
  auto minutes = co_await GetTranslation(Common_Time_MinutesShortcut);
  // Assigned only after all four have loaded, so the texts change together, and a failed load
  // leaves the old ones untouched.
  _endedString = ended;
  _daysTranslation = days;
  _hoursTranslation = hours;
  _minutesTranslation = minutes;
}

Task<> TournamentBadgeView::Show() {
  Owner().SetActive(true);
  return PlayAsync(_badgeAnimator, "Show", Destroyed());
}

Task<> TournamentBadgeView::Hide() {
  try {
    // A view destroyed during the animation cancels it. That is swallowed here so that RemoveBadge
    // can carry on after its wait.
    co_await PlayAsync(_badgeAnimator, "Hide", Destroyed());
  } catch (const OperationCanceled&) {  // gone all the sooner
  }
}

void TournamentBadgeView::SetRankEnabled(bool isEnabled) {
  _isRankEnabled = isEnabled;
  _ranksContainer->SetActive(isEnabled);
}

Task<> TournamentBadgeView::PlayUpdateToNewRankAnimation(std::int32_t recentRank, std::int32_t newRank) {
  // Both numbers are written before the animation starts, as it shows the old and the new rank.
  UpdateRankText(newRank);
  _recentRankText->Set(std::to_string(recentRank));
  SetRankEnabled(true);
  return PlayAsync(_badgeAnimator, "ChangeRank", Destroyed());
}

void TournamentBadgeView::UpdateBadge(double seconds, TournamentBadgeState state) {
  // The first state to differ from the current one triggers a repaint; with the same state only
  // the time is written.
  if (std::exchange(_currentState, state) != state) ShowState(state);
  UpdateTimer(seconds);
}

void TournamentBadgeView::ShowState(TournamentBadgeState state) {
  using enum TournamentBadgeState;
  bool isOffline = state == Offline || state == OfflineReward || state == LastHoursOffline;
  bool isOver = state == Reward || state == OfflineReward;
  bool isLastHours = state == LastHoursThreshold || state == LastHoursLeaderboard || state == LastHoursOffline;
  // Plain Offline and None match no branch and keep the picture that was there before.
  if (isOver) {
    _backgroundImage->SetPicture(_endedSprite);
  } else if (isLastHours) {
    _backgroundImage->SetPicture(_endedSoonSprite);
  } else if (state == Threshold || state == Leaderboard) {
    _backgroundImage->SetPicture(_activeSprite);
  }
  if (state != None) {
    // Once over or offline, the state no longer tells whether the player is on the board, so
    // _isRankEnabled decides. In the last hours offline, a player with a rank still sees the rank
    // panel.
    bool isOnBoard = state == Leaderboard || state == LastHoursLeaderboard || ((isOver || isOffline) && _isRankEnabled);
    _activeView->SetActive(isOnBoard);
    _thresholdView->SetActive(!isOnBoard);
  }
  // The tint is multiplied in, so a vector of ones leaves colours as they are. LastHoursOffline
  // gives _endedSoonTextColor times _offlineColor.
  auto tint = isOffline ? _offlineColor : Engine::vec4(1);
  _timeText->SetColor((isOver ? _endedTextColor : isLastHours ? _endedSoonTextColor : _defaultTextColor) * tint);
  for (auto& thing : _thingsToColor) thing->SetColor(tint);
}

std::string TournamentBadgeView::FormatTime(double seconds) const {
  if (seconds <= 0) return _endedString;
  return ToFormatTimeWithShortFormatAboveBorder(ToTimeSpan(seconds), kLastHours,
                                                {_daysTranslation, _hoursTranslation, _minutesTranslation});
}

// ---- the controller

TournamentDataState TournamentBadgeController::DataState() const {
  auto data = _use.Service->CurrentTournamentData();
  return data ? data->State : TournamentDataState::Absent;
}

Task<> TournamentBadgeController::OnInitialize(CancellationToken) {
  Listen(_use.Service->TournamentDataUpdated, [this] {
    // A placed badge is refreshed even when the service is no longer active, as it may have to
    // change or go.
    if (_use.Service->IsActive() || _view) UpdateBadgeAsync().Forget();
  });
  return UpdateBadgeAsync();
}

Task<> TournamentBadgeController::OnStop(bool isForced) {
  co_await RemoveBadge(false);
  co_await BadgeBaseController::OnStop(isForced);
}

bool TournamentBadgeController::HandleEvent(const ControllerEvent& event) {
  if (!event.As<TournamentEndedEvent>()) return BadgeBaseController::HandleEvent(event);
  // The event counts as handled even without a badge, and then leaves no mark for a later one.
  if (!_view) return true;
  _hasTournamentEnded = true;
  UpdateBadgeAsync().Forget();
  return true;
}

Task<> TournamentBadgeController::UpdateOnce() {
  if (std::exchange(_hasTournamentEnded, false)) co_await RemoveBadge(true);  // the next one gets a badge of its own
  // Without data there is nothing to draw; a badge already placed stays as it is.
  if (!_use.Service->IsFeatureAvailable() || !_use.Service->CurrentTournamentData()) co_return;
  if (!_view && IsBadgeDue()) co_await PlaceBadge();
  if (!_view) co_return;
  // A badge that was never shown needs no farewell and isn't removed here.
  if (DataState() == TournamentDataState::Absent && _isBadgeShown) co_return co_await RemoveBadge(true);
  UpdateBadge();
  // While data is loading, a new badge stays placed but inactive, and a later pass shows it.
  if (_isBadgeShown || DataState() == TournamentDataState::Loading) co_return;
  // Set before the wait, so that a pass during the animation doesn't start it again.
  _isBadgeShown = true;
  co_await _view->Show();
}

bool TournamentBadgeController::IsBadgeDue() const {
  using enum TournamentDataState;
  auto state = DataState();
  if (state == Absent || state == Loading) return false;
  // Error and Offline bring no proof of a running tournament, so the stored end time and the time
  // left have to vouch for it.
  if (state != Error && state != Offline) return true;
  auto& stored = _use.Player->Get()->TournamentProperties;
  return stored && stored->EndTime > 0 && _use.Service->GetSecondsTillFinish() > 0;
}

Task<> TournamentBadgeController::PlaceBadge() {
  auto token = GetCancellationToken();
  auto badge = co_await Assets().LoadAsync<TournamentBadgeView>(TournamentAddressablesNames::TournamentBadgeKey, token);
  // The controller may have been stopped during the load; without this check a badge would be
  // added that nobody removes.
  token.ThrowIfCancelled();
  _view = _use.Aligner->AddBadge(badge, BadgeType::Tournament);
  if (!_view) co_return;  // no room; the next update tries again
  // Inactive until UpdateOnce has given it its state and calls Show.
  _view->Owner().SetActive(false);
  _whilePlaced.push_back(_view->OnBadgeClick.Subscribe(this, &TournamentBadgeController::OnTournamentBadgeClicked));
  _whilePlaced.push_back(_use.Ticker->TickElapsed.Subscribe(this, [this] { UpdateBadgeAsync().Forget(); }));
  // Awaited before the first UpdateBadge of this pass, whose time text is built from these
  // strings.
  co_await _view->LoadBadgeTextsTranslation();
}

void TournamentBadgeController::UpdateBadge() {
  if (DataState() == TournamentDataState::Loading) return;
  using enum TournamentBadgeState;
  double time = _use.Service->GetSecondsTillFinish();
  auto state = BadgeStateNow(time);
  auto recent = _use.Service->RecentRank();
  if (state == Leaderboard || state == LastHoursLeaderboard || state == Reward) {
    UpdateRank();
  } else if ((state == Offline || state == OfflineReward || state == LastHoursOffline) && recent) {
    _view->UpdateRankText(*recent);
  }
  auto& run = _use.Service->CurrentTournamentData()->TournamentRun;
  // Has to come before the view's UpdateBadge, which reads the flag when it picks the panel. A
  // known recent rank is enough even after the end; being on the board counts only while time is
  // left.
  _view->SetRankEnabled(recent.has_value() || (time > 0 && run && run->IsInBoard));
  _view->UpdateBadge(time, state);
}

TournamentBadgeState TournamentBadgeController::BadgeStateNow(double secondsLeft) const {
  using enum TournamentBadgeState;
  auto over = _use.Online->IsOnline() ? Reward : OfflineReward;
  // Tested before the data's state, so a finished countdown shows the end even if the data still
  // says Leaderboard or Error.
  if (secondsLeft == 0) return over;
  // 17999 s are last hours, 18000 s are not yet.
  bool isLastHours = secondsLeft < kLastHours * kSecondsPerHour;
  switch (DataState()) {
    case TournamentDataState::Threshold: return isLastHours ? LastHoursThreshold : Threshold;
    case TournamentDataState::Leaderboard: return isLastHours ? LastHoursLeaderboard : Leaderboard;
    case TournamentDataState::Reward:
    case TournamentDataState::Lose: return over;
    // An error keeps the current look, so this needs a placed view; UpdateOnce returns earlier
    // without one.
    case TournamentDataState::Error: return _view->CurrentState();
    case TournamentDataState::Offline: return isLastHours ? LastHoursOffline : Offline;
    default: return None;
  }
}

void TournamentBadgeController::UpdateRank() {
  auto* player = _use.Service->CurrentTournamentData()->SelfCompetitor();
  if (!player || !player->Rank || _rankAnimationInProgress) return;
  auto recent = _use.Service->RecentRank();
  // Recent rank 7 and new rank 4 on a shown badge play the change from 7 to 4. Before it is shown,
  // 7 is written instead, so that the change can still be played on a later pass.
  if (recent && *recent != *player->Rank && _isBadgeShown) return ShowNewRank(*recent, *player->Rank).Forget();
  _view->UpdateRankText(recent.value_or(*player->Rank));
}

Task<> TournamentBadgeController::ShowNewRank(std::int32_t recentRank, std::int32_t newRank) {
  // Keeps the controller alive until the animation ends, as the caller forgets the task and the
  // raised flag is a member.
  auto keep = Self(this);
  RaisedFlag animation(_rankAnimationInProgress);
  _use.Service->UpdateRecentRank();
  co_await _view->PlayUpdateToNewRankAnimation(recentRank, newRank);
}

Task<> TournamentBadgeController::RemoveBadge(bool shouldPlayAnimation) {
  // Dropped first, so no tick or click reaches the controller while the badge is hiding.
  _whilePlaced.clear();
  _isBadgeShown = false;
  // Taken out before the wait, so other passes see no badge and a second removal finds nothing to
  // do.
  auto view = std::exchange(_view, {});
  if (!view) co_return;
  if (shouldPlayAnimation) co_await view->Hide();
  // Checked again, as the view may have been destroyed during the animation.
  if (view) _use.Aligner->RemoveBadge(view->OwnerLink(), BadgeType::Tournament);
}

void TournamentBadgeController::OnTournamentBadgeClicked() {
  _use.Analytics->SendLobbyBadgeClickEvent();
  BubbleEvent(StateMirrorEvent(*this, TournamentBadgeClickedEvent()));
}

}  // namespace Features::Tournaments
