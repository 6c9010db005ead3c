/*
 * Places the store's badge, keeps it up to date and takes it away again. Each change of the store
 * leads to UpdateOnce, which compares what should be shown with what is there. While a badge
 * stands, the ticker drives its timer and the notification service its bell and tooltip. Loading
 * suspends, so the code after a wait checks again whether the controller has stopped or the badge
 * has gone.
 */
#include "farm/deco/badge/DecoStoreBadge.h"

#include "base/WhenAll.h"
#include "engine/scene/LinkFields.h"
#include "farm/deco/api/DecoAddressableNames.h"
#include "farm/deco/service/DecoItems.h"

namespace Features::Deco {

void DecoCollectionStoreBadgeView::Describe(Fields<DecoCollectionStoreBadgeView>& f) {
  f.Base<BadgeView>();
  f("_lobbyBadgeAnimatedTimerView", &DecoCollectionStoreBadgeView::AnimatedTimerView);
  f("_badgeNotificationBellView", &DecoCollectionStoreBadgeView::BadgeNotificationBellView);
  f("_badgeTooltipView", &DecoCollectionStoreBadgeView::BadgeTooltipView);
}

Task<> DecoCollectionBaseBadgeController::OnInitialize(CancellationToken) {
  Subscriptions().Attach([this] {
    // Cancelling comes before the removal, so that a PlaceBadge still waiting for its view gives
    // up instead of adding a badge that nobody would remove.
    _stopped.Cancel();
    RemoveBadge();
  });
  Listen(_use.Store->StateChanged, [this] { UpdateBadge().Forget(); });
  return UpdateBadge();
}

bool DecoCollectionBaseBadgeController::IsOpen() const {
  auto status = _use.Store->Status();
  return status == DecoStoreFeatureStatus::Active || status == DecoStoreFeatureStatus::Ended;
}

Task<> DecoCollectionBaseBadgeController::UpdateOnce() {
  if (_stopped.IsCancelled()) co_return;
  bool isShown = IsOpen() && _use.Store->IsFeatureFlagEnabled() && _use.Store->IsFeatureDependencyReady() &&
                 IsAvailableInCurrentScene();
  if (!isShown) {
    RemoveBadge();
  } else if (!_badge) {
    co_await PlaceBadge();
  }
}

Task<> DecoCollectionBaseBadgeController::PlaceBadge() {
  auto state = _use.State->Get();
  if (!state) co_return;
  auto key = DecoAddressableNames::GetDecoStoreBadgeKey(state->CollectionId);
  Common::ViewTemplate<DecoCollectionStoreBadgeView> badge;
  try {
    badge = co_await Assets().LoadAsync<DecoCollectionStoreBadgeView>(key, _stopped.Token());
    co_await _timeFormat->UpdateLocales();
  } catch (const std::exception& failure) {
    // After a stop the exception is just the expected end of the loading, so it isn't logged.
    if (!_stopped.IsCancelled())
      Logger().Error(fmt::format("Object (key = {}) prewarm error: {}", key, failure.what()));
    co_return;
  }
  if (_stopped.IsCancelled()) co_return;
  _badge = _use.Aligner->AddBadge(badge, Common::BadgeType::DecoStore);
  if (!_badge) co_return;
  // The new view's bell hasn't rung yet. With a value left from an earlier badge, ShowBell would
  // take the first ring for a repetition and skip it.
  _isShowedNotification = false;
  auto& news = *_use.Notifications;
  news.Initialize();
  _whilePlaced.Attach(_badge->OnBadgeClick.Subscribe(this, [this] {
    // The badge can outlast a change of status for a moment, so the click asks again.
    if (IsOpen()) _use.Requests->RequestOpen(true);
  }));
  _whilePlaced.Attach(news.ChangeNotificationState.Subscribe(this, &DecoCollectionBaseBadgeController::ShowBell));
  _whilePlaced.Attach(news.ShowTooltipRequested.Subscribe(this, [this](auto& ids) { ShowTooltip(ids).Forget(); }));
  _whilePlaced.Attach(_use.Ticker->TickElapsed.Subscribe(this, &DecoCollectionBaseBadgeController::OnTick));
  OnTick();
  // The service reports changes from now on, so the starting state has to be fetched here.
  ShowBell(news.HasNotification());
}

void DecoCollectionBaseBadgeController::RemoveBadge() {
  // Emptying the field first makes a second call harmless and lets late callbacks see that there
  // is no badge.
  auto badge = std::exchange(_badge, nullptr);
  if (!badge) return;
  _whilePlaced.Clear();
  _use.Notifications->Dispose();
  _use.Aligner->RemoveBadge(badge->OwnerLink(), Common::BadgeType::DecoStore);
}

void DecoCollectionBaseBadgeController::OnTick() {
  if (!_badge) return;
  double time = _use.Store->GetTimeToEnd();
  auto& timer = *_badge->AnimatedTimerView;
  auto state = Farm::FarmTimeFormatConverter::StateAt(time);
  // The timer animates its change of state once the controller runs; before that it takes the
  // state at once.
  CurrentState() == ControllerState::Running ? timer.UpdateStateAsync(state).Forget() : timer.UpdateState(state);
  timer.UpdateText(_timeFormat->FormatTime(time));
}

void DecoCollectionBaseBadgeController::ShowBell(bool hasNotification) {
  bool rings = hasNotification && IsOpen();
  // Without a badge the exchange isn't reached, so the remembered state stays as it was.
  if (!_badge || std::exchange(_isShowedNotification, rings) == rings) return;
  auto& bell = *_badge->BadgeNotificationBellView;
  (rings ? bell.ShowAsync(_stopped.Token()) : bell.HideAsync(_stopped.Token())).Forget();
}

// The ids are taken by value because the event hands over a reference, while this task goes on
// after the event has returned.
Task<> DecoCollectionBaseBadgeController::ShowTooltip(std::vector<int> decoIds) {
  auto state = _use.State->Get();
  if (!state) co_return;
  std::vector<Task<Engine::Sprite>> loads;
  for (int id : decoIds) {
    loads.push_back(
        GetDecoIcon(Assets(), DecoAddressableNames::GetItemIconKey(state->CollectionId, id), _stopped.Token()));
  }
  auto icons = co_await WhenAll(std::move(loads));
  if (_badge) co_await _badge->BadgeTooltipView->Show(icons, _stopped.Token());
}

}  // namespace Features::Deco
