/*
 * Runs the badge for the season's tasks: a countdown to the season's end and a bell that shows
 * when the player's gems suffice for an open task. GetCurrentTasks picks the tasks from the stored
 * progress, and the notification service compares the cheapest of them with the gems. The
 * controller reads the season's state on each tick, places the badge once and listens to ticks and
 * bell changes while the season is active. When the season or its time is over, the badge stays
 * for a short delay and is then removed.
 */
#include "farm/v2/hud/FarmV2TaskManager.h"

#include "engine/scene/LinkFields.h"
#include "farm/v2/service/FarmV2Names.h"

namespace Features::FarmV2 {

// Gives copies of the tasks, so the caller may keep them after the progress has changed. Without a
// season, a chapter or an open group the list is empty.
std::vector<FarmV2SeasonChapterTaskData> GetCurrentTasks(const FarmV2ProgressResponse& progress) {
  if (!progress.SeasonArea || !progress.SeasonArea->CurrentChapter) return {};
  auto& groups = progress.SeasonArea->CurrentChapter->TaskGroups;
  auto group =
      std::ranges::find(groups, FarmV2SeasonChapterTaskGroupState::Active, &FarmV2SeasonChapterTaskGroupData::State);
  // Later open groups are not looked at, even if this one turns out to have no open task.
  if (group == groups.end()) return {};
  auto tasks = group->Tasks;
  std::erase_if(tasks, [](auto& task) { return task.State != FarmV2SeasonChapterTaskState::Active; });
  return tasks;
}

void FarmV2FarmV2TaskManagerNotificationService::Initialize() {
  _transactions = _finance->TransactionProcessed.Subscribe(this, [this](const Common::ITransaction& transaction) {
    // Tasks are paid in gems, so other transactions can't change the answer.
    if (transaction.Kind != Common::RewardSkuId::Gems) return;
    bool hasNotification = HasNotification();
    // Raises the event just when the answer flips. Two gem gains in a row that both leave enough
    // for a task raise it at most once.
    if (std::exchange(_hadNotificationBefore, hasNotification) != hasNotification)
      ChangeNotificationState(hasNotification);
  });
}

bool FarmV2FarmV2TaskManagerNotificationService::HasNotification() const {
  auto progress = _progress->Get();
  if (!progress) return false;
  auto tasks = GetCurrentTasks(*progress);
  if (tasks.empty()) return false;
  // If the cheapest task is out of reach, all are. With prices 30, 10 and 20 the gems are compared
  // with 10. The list must not be empty here, which the line above ensures.
  auto cheapest = std::ranges::min_element(tasks, {}, &FarmV2SeasonChapterTaskData::Price);
  return _finance->IsEnough(Common::PriceWithAmount(Common::RewardSkuId::Gems, cheapest->Price));
}

void FarmV2TaskManagerBadgeView::Describe(Fields<FarmV2TaskManagerBadgeView>& f) {
  f.Base<BadgeView>();
  f("_animatedTimerView", &FarmV2TaskManagerBadgeView::AnimatedTimerView);
  f("_notificationBellView", &FarmV2TaskManagerBadgeView::NotificationBellView);
}

void FarmV2TaskManagerBadgeView::OnCreated() {
  BadgeView::OnCreated();
  // The bell starts hidden, which matches the controller's _isNotificationShowed being false at
  // first.
  NotificationBellView->Owner().SetActive(false);
}

Task<> FarmV2TaskManagerBadgeController::OnInitialize(CancellationToken) {
  _token = GetCancellationToken();
  Subscriptions().Attach([this] {
    Follow(false);
    RemoveBadge();
  });
  return UpdateBadge();
}

// A missing farm or season counts as inactive, so no badge is placed for it.
FarmV2SeasonState FarmV2TaskManagerBadgeController::ReadSeasonState() const {
  auto progress = _use.Progress->Get();
  return progress && progress->SeasonArea ? progress->SeasonArea->SeasonState : FarmV2SeasonState::InActive;
}

Task<> FarmV2TaskManagerBadgeController::UpdateOnce() {
  _seasonState = ReadSeasonState();
  bool isActive = _seasonState == FarmV2SeasonState::Active;
  // Placed at most once in the controller's life. After its removal the badge doesn't return, even
  // if the season becomes active again.
  if (isActive && !_wasPlaced) co_await PlaceBadge();
  // Follows the state from the stored progress, not the one that ShowTime may set below.
  Follow(isActive);
  if (!_badgeView) co_return;
  ShowBell(_use.Notifications->HasNotification());
  ShowTime();
  // ShowTime may just have changed the state to Ended, so it is read again here. The exchange lets
  // a single update start the removal, while later ones leave.
  if (_seasonState == FarmV2SeasonState::Active || std::exchange(_isDisposeInProgress, true)) co_return;
  // Leaves the ended timer in view for a moment before the badge goes.
  co_await Delay(DisposeBadgeDelay, _token);
  RemoveBadge();
}

Task<> FarmV2TaskManagerBadgeController::PlaceBadge() {
  Logger().Information("Task Manager: Badge prefab loading started");
  auto loaded =
      co_await Assets().LoadAsync<FarmV2TaskManagerBadgeView>(FarmV2AddressablesNames::TaskManagerBadgeKey, _token);
  // The formatter's texts must be there before ShowTime first formats a time.
  co_await _timeFormatConverter->UpdateLocales();
  _token.ThrowIfCancelled();
  Logger().Information("Task Manager: Badge prefab loaded");
  // Set after the load, so a load that throws can be tried again, but before the aligner is asked,
  // so a full row is not.
  _wasPlaced = true;
  _badgeView = _use.Aligner->AddBadge(loaded, Common::BadgeType::TaskManager);
  if (!_badgeView) co_return;  // the row is full
  Listen(_badgeView->OnBadgeClick, [this] {
    // The badge can still be clicked during the delay before its removal, and such clicks are
    // ignored.
    if (_seasonState == FarmV2SeasonState::Active) _use.Observer->NotifyAboutClick();
  });
  Logger().Information("Task Manager: Badge added to aligner");
}

// Starts or ends the subscriptions that last as long as the active season. Calls that change
// nothing return at once, so each tick may call it.
void FarmV2TaskManagerBadgeController::Follow(bool isActive) {
  if (std::exchange(_isFollowing, isActive) == isActive) return;
  if (!isActive) {
    _use.Notifications->Dispose();
    return _whileActive.Clear();
  }
  _use.Notifications->Initialize();
  _whileActive.Attach(_use.Ticker->TickElapsed.Subscribe(this, [this] { UpdateBadge().Forget(); }));
  _whileActive.Attach(
      _use.Notifications->ChangeNotificationState.Subscribe(this, &FarmV2TaskManagerBadgeController::ShowBell));
}

void FarmV2TaskManagerBadgeController::ShowBell(bool needToShow) {
  // The view is tested first, so without a badge the flag isn't changed. The bell is animated just
  // when its state really changes.
  if (!_badgeView || std::exchange(_isNotificationShowed, needToShow) == needToShow) return;
  auto& bell = *_badgeView->NotificationBellView;
  (needToShow ? bell.ShowAsync(_token) : bell.HideAsync(_token)).Forget();
}

void FarmV2TaskManagerBadgeController::ShowTime() {
  auto progress = _use.Progress->Get();
  if (_seasonState != FarmV2SeasonState::Active || !progress || !progress->SeasonArea) return;
  // The end date is in milliseconds and the clock in seconds. An end of 90000 at time 30.5 leaves
  // 59.5 seconds, and the background is then chosen for 60.
  double time = double(progress->SeasonArea->SeasonEndDateMs) / 1000 - _use.Time->GetCurrentTime();
  auto& timer = *_badgeView->AnimatedTimerView;
  // Clamped, so a clock past the end shows zero instead of a negative time.
  timer.UpdateText(_timeFormatConverter->FormatTime(std::max(0., time)));
  auto state =
      time <= 0 ? Common::TimerBackgroundState::Ended : Farm::FarmTimeFormatConverter::StateAt(std::ceil(time));
  // While the controller isn't running yet, the background is set at once, unless the end is
  // close.
  bool isAnimated = state == Common::TimerBackgroundState::CloseToEnd || CurrentState() == ControllerState::Running;
  isAnimated ? timer.UpdateStateAsync(state).Forget() : timer.UpdateState(state);
  // The stored progress may still call the season active. Setting Ended here stops clicks and lets
  // UpdateOnce remove the badge.
  if (time <= 0) _seasonState = FarmV2SeasonState::Ended;
}

void FarmV2TaskManagerBadgeController::RemoveBadge() {
  // Emptied first, so the delayed removal and the one on disposal can both run without removing
  // the badge twice.
  auto view = std::exchange(_badgeView, nullptr);
  if (!view) return;
  _use.Aligner->RemoveBadge(view->OwnerLink(), Common::BadgeType::TaskManager);
  Logger().Information("Task Manager: Badge removed from aligner");
}

}  // namespace Features::FarmV2
