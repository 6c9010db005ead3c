#pragma once
#include "common/flags/IUserOnlineStatusProvider.h"
#include "farm/season/api/FarmPrizes.h"
#include "farm/season/api/IFarmAnalytics.h"
#include "farm/season/api/IFarmProgressService.h"
#include "farm/season/api/IFarmService.h"
#include "session/sync/api/Sync.h"

namespace Features::Farm {

/// The exchange of an ended season's gems. Its record is written before the request and erased after the grant, so
/// neither a lost answer nor a closed game loses the rewards, whatever the farm's status has become. One for the
/// application.
class SeasonExchange : public Object {
 public:
  struct Needs {
    Ref<IFarmService> Farm;
    Ref<IFarmProgressService> Progress;
    Ref<SeasonProgressRepository> Season;
    Ref<Common::IRepository<FarmExchangeData>> Stored;
    Ref<Common::IRepository<FarmEndChapterRewardData>> ChapterReward;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::ISyncService> Sync;
    Ref<IFarmAnalytics> Analytics;
    Ref<FarmPrizes> Prizes;
  };
  explicit SeasonExchange(Needs needs);

  /// There is something to exchange or to pay, and nothing stands against it now.
  bool IsDue() const;
  /// It is due, and Fetch hasn't been called since the farm's status last changed.
  bool IsUntried() const { return !_isTried && IsDue(); }
  /// Asks the server unless its answer is stored. None when nothing is due or the request fails.
  Task<Ref<const FarmExchangeData>> Fetch(CancellationToken token);
  void Grant(const FarmExchangeData& exchange);

 private:
  Needs _use;
  bool _isTried = false;
  Subscription _statuses;
};

}  // namespace Features::Farm
