/*
 * Follows the state of the pass and adds or removes one badge to match it. An update of the config
 * starts the load, the load ends in the setup, and each tick renews the timer or removes the badge
 * once the trail isn't ready. Requests to show a notification or progress first wait for the
 * badge. The view and the loading flag are shared by all these paths, so every step checks them
 * anew after a wait.
 */
#include "events/pass/MissionsBadgeController.h"

#include "base/FrameLoop.h"

namespace Features::Missions {

using namespace Common;

Task<> MissionsBadgeController::OnInitialize(CancellationToken token) {
  Listen(_use.Notifier->ConfigUpdated, &MissionsBadgeController::OnFarmerPassUpdated);
  Listen(_use.Notifier->GoldenTicketStatusChanged, [this] { SetupBadgeSkin(); });
  Listen(_use.Ticker->TickElapsed, &MissionsBadgeController::OnTickElapsed);
  // Linked to the token given, but also cancelled when the subscriptions end, so a load under way
  // can't add a badge to a controller that has gone.
  auto stopped = CancellationSource::Linked({token});
  _token = stopped.Token();
  Subscriptions().Attach([this, stopped] {
    stopped.Cancel();
    RemoveBadge();
  });
  // The handler may keep this task longer than the controller lives. The weak reference turns a
  // late call into an empty task.
  _use.ShowProgress->SetTask([weak = Weak<MissionsBadgeController>(Self(this))](CancellationToken showing) {
    auto self = weak.lock();
    return self ? self->ShowProgress(std::move(showing)) : Task<>();
  });
  return {};
}

Task<> MissionsBadgeController::Running(CancellationToken) {
  // The pass may have been ready before the listeners were attached, so its state is looked at
  // once without waiting for an update.
  OnFarmerPassUpdated();
  return {};
}

void MissionsBadgeController::OnFarmerPassUpdated() {
  if (!_use.Pass->IsMyTrailReady()) {
    // While a load is running or a badge stands, a further update starts no second load.
    RemoveBadge();
  } else if (!_view && !_isLoading) {
    LoadAndSetupMissionsBadge().Forget();
  }
  SetupBadgeSkin();  // the next pass begins without the golden trail
  if (!_use.Missions->HasActiveMissions() && _use.Trail->HasRegularMilestones()) _use.Analytics->SendNoMissionsEvent();
}

Task<> MissionsBadgeController::LoadAndSetupMissionsBadge() {
  _isLoading = true;
  // The task is forgotten by its caller, so failures are logged here. The flag is cleared after
  // them too, which lets the next update try again.
  try {
    if (!_use.PassAssets->AreAssetsReady()) co_await _use.PassAssets->WaitUntilAssetsReady(_token);
    co_await _converter->UpdateLocales();
    _token.ThrowIfCancelled();
    // The template outlives the badge, so a later pass skips this load.
    if (!_template) _template = co_await Assets().LoadAsync<MissionsBadgeView>("MissionsBadge", _token);
  } catch (const OperationCanceled&) {
    Logger().Warning(BadgesConstants::MessageCanceled);
  } catch (...) {
    Logger().Error(BadgesConstants::MessageError, std::current_exception());
  }
  _isLoading = false;
  if (_template && !_token.IsCancelled()) SetupMissionsBadge();
}

void MissionsBadgeController::SetupMissionsBadge() {
  auto* view = _use.Aligner->AddBadge(*_template, BadgeType());
  // With no view the state stays as before, and the next update tries again.
  if (!view) return;
  _view = *view;
  SetupBadgeSkin();
  _use.Notifier->BadgeShown();
  _clicks = view->OnBadgeClick.Subscribe(this, &MissionsBadgeController::OnBadgeClicked);
  // Fills the timer without waiting for a tick, and removes the badge again if the pass ended
  // during the load.
  OnTickElapsed();
}

void MissionsBadgeController::SetupBadgeSkin() const {
  if (_view) _view->SetupSkin(_use.Trail->IsGoldenTrailActive());
}

void MissionsBadgeController::RemoveBadge() {
  // The member is emptied first, so a repeated or nested call finds nothing and BadgeHidden is
  // told once for each badge.
  auto view = std::exchange(_view, {});
  if (!view) return;
  _clicks.Dispose();
  _use.Aligner->RemoveBadge(view->Owner(), BadgeType());
  _use.Notifier->BadgeHidden();
}

void MissionsBadgeController::OnTickElapsed() {
  constexpr double kLastHour = 3600;
  if (!_view) return;
  if (!_use.Pass->IsMyTrailReady()) return RemoveBadge();
  double left = _use.Missions->GetTimeToEnd();
  using enum TimerBackgroundState;
  _view->TimerView().UpdateText(_converter->FormatTime(left));
  // Exactly 3600 seconds left still look default, 3599 are close to the end, and 0 or less is
  // ended.
  _view->TimerView().UpdateStateAsync(left <= 0 ? Ended : left < kLastHour ? CloseToEnd : Default).Forget();
}

void MissionsBadgeController::OnBadgeClicked() {
  if (!_use.Pass->IsMyTrailReady()) return;
  _use.Analytics->SendImpressionClickEvent(FarmerPassImpressionEventNames::BadgeClick);
  _use.Popup->RequestMissionsPopup(MissionsPopupRequestSource::LobbyBadgeClick);
}

bool MissionsBadgeController::HandleEvent(const ControllerEvent& event) {
  // The event still goes on to the base class, whose answer is the result.
  if (_view && event.As<MissionsPopupClosedEvent>()) _view->HideNotificationAsync().Forget();
  if (event.As<MissionsShowNotificationEvent>()) ShowNotification().Forget();
  return BadgeBaseController::HandleEvent(event);
}

Task<> MissionsBadgeController::WaitForBadge(CancellationToken token) const {
  Deadline longest(1, Clock::Scaled);  // a download may take minutes
  // Before the controller runs no load has begun, so the flag alone would wrongly count as loaded.
  auto hasLoaded = [this] { return CurrentState() == ControllerState::Running && !_isLoading; };
  // The wait may also end by the deadline, so callers check the view afterwards.
  co_await WaitUntil([&] { return hasLoaded() || longest.IsOver(); }, std::move(token));
}

Task<> MissionsBadgeController::ShowNotification() {
  co_await WaitForBadge(_token);
  if (_view) co_await _view->ShowNotificationAsync();
}

Task<> MissionsBadgeController::ShowProgress(CancellationToken token) {
  co_await WaitForBadge(token);
  if (_view) co_await ShowProgressOf(_view->Owner(), token);
}

Task<> MissionsBadgeController::ShowProgressOf(Engine::Link<Engine::Node> badge, CancellationToken token) {
  return Children().RunToDispose(_use.Progress, badge, {.Token = std::move(token)});
}

}  // namespace Features::Missions
