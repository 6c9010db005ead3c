/*
 * Keeps one badge on the map in step with the farm's status. Status changes, ticks of the active
 * phase and the end of the wait for the book ask for an update, and UpdateOnce decides from the
 * current status and the stored progress whether to load, place, refresh or remove. The template
 * comes first, since the badge is built from it and stands only while it belongs to the stored
 * season. News for the bell and the tooltip comes separately, and shows nothing while there is no
 * badge.
 */
#include "farm/season/badge/FarmLobbyBadge.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "engine/scene/LinkFields.h"
#include "farm/season/api/FarmAddressablesNames.h"
#include "framework/states/StateMirrorEvent.h"
#include "presentation/localization/Terms.h"

namespace Features::Farm {

void FarmLobbyBadgeView::Describe(Fields<FarmLobbyBadgeView>& f) {
  f.Base<BadgeView>();
  f("_lobbyBadgeAnimatedTimerView", &FarmLobbyBadgeView::AnimatedTimerView);
  f("_badgeNotificationBellView", &FarmLobbyBadgeView::BadgeNotificationBellView);
  f("_badgeTooltipView", &FarmLobbyBadgeView::BadgeTooltipView);
}

Task<> FarmLobbyBadgeController::OnInitialize(CancellationToken) {
  // Cancelling comes first, so that pending loads and the wait for the book are told to stop
  // before the badge is taken away.
  Subscriptions().Attach([this] {
    _stopped.Cancel();
    FollowWhileActive(false);
    RemoveBadge();
  });
  Listen(_use.Farm->UpdateStatus, [this](FarmStatus) { UpdateBadge().Forget(); });
  return UpdateBadge();
}

Task<> FarmLobbyBadgeController::UpdateOnce() {
  using enum FarmStatus;
  if (auto progress = _use.Stored->Get();
      progress && _use.Farm->FarmStatus() != Disable && progress->SeasonId != _seasonId) {
    co_await LoadTemplate(progress->SeasonId);
    // LoadTemplate awaits the translations without the token, so a stop during them is noticed
    // only here, before a badge could be placed again.
    _stopped.Token().ThrowIfCancelled();
  }
  // Read again, because the status and the stored progress may have changed during the load.
  auto status = _use.Farm->FarmStatus();
  auto progress = _use.Stored->Get();
  FollowWhileActive(status == Active);
  // When the load for a new season fails, _seasonId keeps the old number. The old template then no
  // longer counts, and its badge goes.
  bool hasTemplate = _farmLobbyBadgePrefab && progress && progress->SeasonId == _seasonId;
  // Ended and both loading statuses keep the badge; ShowTime gives them their text.
  if (status == Disable || status == Exchange || !hasTemplate) co_return RemoveBadge();
  if (!_farmLobbyBadgeView) PlaceBadge();
  if (!_farmLobbyBadgeView) co_return;
  ShowBell(_use.Notifications->HasNotification());
  ShowTime(status);
}

Task<> FarmLobbyBadgeController::LoadTemplate(int seasonId) {
  namespace Terms = Common::Localization::Farm;
  Logger().Information("Farm Lobby Badge prefab load started");
  auto key = FarmAddressablesNames::GetFarmLobbyBadgeKey(seasonId);
  // Only content that is already on the device is used, so the badge never starts a download.
  // Leaving early keeps _seasonId as it was, and the next update tries again.
  if (!_use.Content->Has(key) || co_await Assets().GetAssetsDownloadSize(_stopped.Token(), {key}) > 0)
    co_return Logger().Information("Farm Lobby Badge prefab load failed");
  auto loaded = co_await Assets().LoadAsync<FarmLobbyBadgeView>(key, _stopped.Token());
  Logger().Information("Farm Lobby Badge prefab loaded");
  _loadingLocale = co_await Common::GetTranslation(Terms::FarmBadge_Timer_Loading);
  _retryLocale = co_await Common::GetTranslation(Terms::FarmBadge_Timer_Retry);
  co_await _timeFormatConverter->UpdateLocales();
  // The old badge stays until the new template and texts are ready. Nothing is awaited from here
  // on, so the template and its season change together.
  RemoveBadge();
  _farmLobbyBadgePrefab = loaded;
  _seasonId = seasonId;
}

void FarmLobbyBadgeController::PlaceBadge() {
  if (_hasFoundNoRoom) return;
  if (HasBook()) {
    // Updates may come often while the book stands; the flag lets only the first of them start a
    // wait.
    if (!std::exchange(_isWaitingForBook, true)) WaitForBook().Forget();
    return;
  }
  _farmLobbyBadgeView = _use.Aligner->AddBadge(_farmLobbyBadgePrefab, Common::BadgeType::MyFarm);
  _hasFoundNoRoom = !_farmLobbyBadgeView;
  if (_hasFoundNoRoom) return;
  // A new view starts without a ringing bell; a flag left over from the last view would make
  // ShowBell skip it.
  _isShowedNotification = false;
  Listen(_farmLobbyBadgeView->OnBadgeClick, &FarmLobbyBadgeController::OnBadgeClick);
  Logger().Information("Farm Lobby Badge Added to Aligner");
}

bool FarmLobbyBadgeController::HasBook() const { return _use.Aligner->GetAlignedBadge(Common::BadgeType::HallOfFarms); }

Task<> FarmLobbyBadgeController::WaitForBook() {
  co_await WaitUntil([this] { return !HasBook(); }, _stopped.Token());
  _isWaitingForBook = false;
  co_await UpdateBadge();
}

void FarmLobbyBadgeController::RemoveBadge() {
  // Cleared even without a view, so the aligner is asked again once a phase without the badge or a
  // new template has come between.
  _hasFoundNoRoom = false;
  auto view = std::exchange(_farmLobbyBadgeView, nullptr);
  if (!view) return;
  _use.Aligner->RemoveBadge(view->OwnerLink(), Common::BadgeType::MyFarm);
  Logger().Information("Farm Lobby Badge Removed from Aligner");
}

void FarmLobbyBadgeController::FollowWhileActive(bool isActive) {
  // Each update calls this, so a repeated value must not subscribe a second time.
  if (std::exchange(_isFollowing, isActive) == isActive) return;
  auto& news = *_use.Notifications;
  if (!isActive) {
    news.Dispose();
    return _whileActive.Clear();
  }
  news.Initialize();
  _whileActive.Attach(_use.Ticker->TickElapsed.Subscribe(this, [this] { UpdateBadge().Forget(); }));
  _whileActive.Attach(news.ChangeNotificationState.Subscribe(this, &FarmLobbyBadgeController::ShowBell));
  _whileActive.Attach(news.ShowTooltipRequested.Subscribe(this, [this](auto& ids) { ShowTooltip(ids).Forget(); }));
}

void FarmLobbyBadgeController::ShowTime(FarmStatus status) {
  using enum FarmStatus;
  // Outside the active phase the time counts as 0, whatever the progress service would say.
  double time = status == Active ? _use.Progress->GetTimeToEnd() : 0;
  auto& timer = *_farmLobbyBadgeView->AnimatedTimerView;
  timer.UpdateText(status == FarmAssetsLoadingInProgress ? _loadingLocale
                   : status == FarmAssetsLoadingFailed   ? _retryLocale
                                                         : _timeFormatConverter->FormatTime(time));
  auto state = FarmTimeFormatConverter::StateAt(time);
  // Close to the end the timer is animated even before the controller runs; other states are then
  // set at once.
  bool isAnimated = state == Common::TimerBackgroundState::CloseToEnd || CurrentState() == ControllerState::Running;
  isAnimated ? timer.UpdateStateAsync(state).Forget() : timer.UpdateState(state);
}

void FarmLobbyBadgeController::ShowBell(bool hasNotification) {
  bool rings = hasNotification && _use.Farm->FarmStatus() == FarmStatus::Active;
  // Only a change starts an animation. Without a view the flag is left alone, as the check for the
  // view comes first.
  if (!_farmLobbyBadgeView || std::exchange(_isShowedNotification, rings) == rings) return;
  auto& bell = *_farmLobbyBadgeView->BadgeNotificationBellView;
  (rings ? bell.ShowAsync(_stopped.Token()) : bell.HideAsync(_stopped.Token())).Forget();
}

// Takes a copy of the ids, because the event's list is gone by the time the pictures have loaded.
Task<> FarmLobbyBadgeController::ShowTooltip(std::vector<int> decoIds) {
  std::vector<Task<Engine::Sprite>> loads;
  for (int id : decoIds)
    loads.push_back(_use.Pictures->LoadSpriteByReward(Common::DecoItemReward(id), _stopped.Token()));
  auto icons = co_await WhenAll(std::move(loads));
  // The badge may have been removed while the pictures loaded.
  if (_farmLobbyBadgeView) co_await _farmLobbyBadgeView->BadgeTooltipView->Show(icons, _stopped.Token());
}

void FarmLobbyBadgeController::OnBadgeClick() {
  // Read once before the retry, so a click that starts a retry does not also open the farm.
  auto status = _use.Farm->FarmStatus();
  if (status == FarmStatus::FarmAssetsLoadingFailed) _use.Farm->TriggerUpdateFarmStatusByUserAction();
  if (status != FarmStatus::Active) return;
  _use.Analytics->SendFarmLobbyBadgeImpressionClick();
  BubbleEvent(StateMirrorEvent(*this, Common::RequestFarmStateEvent(_use.Costs->CurrentValue())));
}

}  // namespace Features::Farm
