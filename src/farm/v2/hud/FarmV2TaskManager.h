#pragma once
#include "base/Updates.h"
#include "common/finance/FinanceProcessor.h"
#include "common/lifecycle/ITickerProvider.h"
#include "common/time/ITimeService.h"
#include "farm/v2/service/FarmV2Repositories.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgeViews.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/farm/FarmTimeFormatConverter.h"
#include "presentation/windows/OpensViews.h"

// The badge for the tasks of the second farm's season. What it is to open isn't made yet.

namespace Features::FarmV2 {

/// The open tasks of the chapter's first open group.
std::vector<FarmV2SeasonChapterTaskData> GetCurrentTasks(const FarmV2ProgressResponse& progress);

/// Whether the gems suffice for a task.
class FarmV2FarmV2TaskManagerNotificationService : public Object, public IDisposable {
 public:
  FarmV2FarmV2TaskManagerNotificationService(Ref<FarmV2ProgressRepository> progress,
                                             Ref<Common::IFinanceProcessor> finance)
      : _progress(std::move(progress)), _finance(std::move(finance)) {}

  Event<bool> ChangeNotificationState;
  // It follows the gems between these two.
  void Initialize();
  void Dispose() override { _transactions.Dispose(); }
  bool HasNotification() const;

 private:
  Ref<FarmV2ProgressRepository> _progress;
  Ref<Common::IFinanceProcessor> _finance;
  bool _hadNotificationBefore = false;
  Subscription _transactions;
};

class FarmV2FarmV2TaskManagerBadgeObserver : public Object {
 public:
  Event<> BadgeClicked;
  void NotifyAboutClick() { BadgeClicked(); }
};

class FarmV2TaskManagerBadgeView : public Common::BadgeView {
 public:
  Engine::Link<Common::AnimatedTimerView> AnimatedTimerView;
  Engine::Link<Common::BadgeNotificationBellView> NotificationBellView;
  static void Describe(Fields<FarmV2TaskManagerBadgeView>& f);

 protected:
  void OnCreated() override;
};

/// Counts the season down and rings for a task that can be paid. It comes once in a visit, while the season runs.
class FarmV2TaskManagerBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 public:
  static constexpr double DisposeBadgeDelay = 1.5;  // seconds
  struct Needs {
    Ref<FarmV2ProgressRepository> Progress;
    Ref<Common::IBadgesAligner> Aligner;
    Ref<Common::ITickerProvider> Ticker;
    Ref<Common::ITimeService> Time;
    Ref<FarmV2FarmV2TaskManagerBadgeObserver> Observer;
    Ref<FarmV2FarmV2TaskManagerNotificationService> Notifications;
  };
  explicit FarmV2TaskManagerBadgeController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Task<> UpdateBadge() { return _updates.Run(this, &FarmV2TaskManagerBadgeController::UpdateOnce); }
  Task<> UpdateOnce();
  FarmV2SeasonState ReadSeasonState() const;
  Task<> PlaceBadge();
  void Follow(bool isActive);
  void ShowBell(bool needToShow);
  void ShowTime();
  void RemoveBadge();

  Needs _use;
  Ref<Farm::FarmTimeFormatConverter> _timeFormatConverter = std::make_shared<Farm::FarmTimeFormatConverter>();
  Engine::Link<FarmV2TaskManagerBadgeView> _badgeView;
  CancellationToken _token;
  FarmV2SeasonState _seasonState = FarmV2SeasonState::InActive;  // Ended also when only the time is over
  bool _wasPlaced = false, _isFollowing = false, _isDisposeInProgress = false, _isNotificationShowed = false;
  Updates _updates;
  CompositeDisposable _whileActive;
};

}  // namespace Features::FarmV2
