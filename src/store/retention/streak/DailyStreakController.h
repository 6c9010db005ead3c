#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/analytics/IBiAnalyticsService.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/time/ITimeService.h"

namespace Common::DailyStreak {

/// Moves the record into a new day, by UTC dates. False when no new day has begun. Missed days don't reset the count.
bool TryUpdateDailyStreak(IUnmappedPlayerDataPart& player, double now);

/// Counts the days on which the game was played, at the first moment of each with a synchronised clock.
class DailyStreakController : public Object {
 public:
  struct Needs {
    Ref<IRepository<IUnmappedPlayerDataPart>> Player;
    Ref<IRepository<IWalletDataPart>> Wallet;
    Ref<IRepository<ICropDataPart>> Crops;
    Ref<IApplicationLifecycleNotifier> Lifecycle;
    Ref<ITimeService> Time;
    Ref<IAnalyticsStream> Analytics;
    Ref<CommonEventFactory> Events;
    Ref<IBiAnalyticsService> Marketing;
  };
  explicit DailyStreakController(Needs needs) : _use(std::move(needs)) {}

  void InitializeDailyStreak();
  void UpdateDailyStreakIfAvailable();

 private:
  void SendUserBankEvent() const;

  Needs _use;
  Subscription _synchronized, _focused;
};

}  // namespace Common::DailyStreak
