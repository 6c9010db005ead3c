#pragma once
#include <map>

#include "common/finance/FinanceProcessor.h"
#include "common/finance/RewardConversion.h"
#include "common/player/records/DailyRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/rewards/RewardRecords.h"
#include "common/rewards/Transactions.h"
#include "common/time/ITimeService.h"
#include "store/retention/goodies/DailyGoodiesConfigs.h"
#include "store/retention/goodies/DailyGoodiesRewardsController.h"

namespace Features::DailyGoodies {

/// One showing of the board.
struct DailyGoodiesDescriptionData {
  int CurrentRewardDay = 1, CurrentRewardWeek = 1;  ///< both counted from 1
  int MissedDays = 0;                               ///< from the current day on, so many were collected and are lost
  Common::RewardsData DrawnGifts;
  Common::RewardList CurrentDailyBonus;                ///< the same with the credits reckoned
  std::map<int, Common::RewardList> CollectedRewards;  ///< of the days before and the lost ones, counted from 0
  int TotalRewardsCount = 0;
};

/// The rules of the board: 28 gifts in four weeks, one for each local date. Skipped days lose the week or the board.
class DailyGoodiesController : public Object {
 public:
  static constexpr int DaysInWeek = 7, WeeksOfRewards = 4;

  struct Needs {
    Ref<IDailyGoodiesRewardsController> Rewards;
    Ref<Common::IRepository<Common::ZezozIzeData>> Record;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::ITimeService> Time;
    Ref<Common::ILevelCostProvider> LevelCost;
  };
  explicit DailyGoodiesController(Needs needs);

  bool IsAvailableToCollectReward() const { return GetMissedDays() != 0; }
  bool AreConfigsValidated() const { return _use.Rewards->CanGetRewards(); }
  /// Draws the gifts of all days anew, but for those of an open crate.
  void UpdateConfigs() const;
  /// A last collection in the future counts as one of now.
  void CheckClockManipulations() const;
  void CheckMissedDays() const;
  DailyGoodiesDescriptionData GetDescriptionDataForCurrentDay() const;
  /// The crate is being opened: what it holds stays until it is collected, also when the game ends before.
  void KeepGifts(const DailyGoodiesDescriptionData& shown) const;
  /// Pays what was shown, also when the gifts have been drawn anew since.
  void CollectDailyBonus(const DailyGoodiesDescriptionData& shown) const;

 private:
  int CurrentDayStreak() const { return _use.Record->Get()->DailyStreak % DailyGoodiesConfigData::DaysTotal; }
  /// Local dates since the last collection: 1 when that was yesterday.
  int GetMissedDays() const;

  Needs _use;
  Subscription _configsUpdated;
};

}  // namespace Features::DailyGoodies
