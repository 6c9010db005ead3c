#pragma once
#include "common/finance/FinanceAnalytics.h"
#include "common/finance/FinanceProcessor.h"
#include "common/lifecycle/ITickerProvider.h"
#include "common/player/records/DailyRecords.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/startup/Initialize.h"
#include "common/time/ITimeService.h"
#include "map/level-start/api/ILevelDiscount.h"
#include "map/level-start/api/IModesFacade.h"

namespace Features::Map::Data::LevelCost {

/// Keeps the discount in the player's record. While the timer is paused the time left is a deposit, while it runs an
/// end. So that turning the clock back gains little, a discount also ends after two levels for each of its minutes.
class LevelCostDiscountHandler : public Object,
                                 public ILevelDiscount,
                                 public ILevelDiscountTimer,
                                 public Common::IPostBaseInitialize {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::LevelCostDiscountData>> Discount;
    Ref<Common::ITimeService> Time;
    Ref<Common::IRequestSaveNotifier> Saves;
    Ref<Modes::IModesFacade> Modes;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IFinanceAnalytics> Analytics;
    Ref<Common::ITickerProvider> Ticker;
  };
  explicit LevelCostDiscountHandler(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;

  bool IsDiscountExists() const override { return SecondsLeft() > 0; }
  bool IsDiscountActive() const override;
  double DiscountCoef() const override { return IsDiscountExists() ? Record().DiscountCoef : 1; }
  int CalculateDiscountLevelCost(int levelCost) const override;
  void SetDiscount(double duration, double discountCoef, Common::SkuChangeSource source) override;
  void TryToActivateLevelDiscount() override;

  bool IsFrozen() const override { return Record().DiscountTimerIsFrozen; }
  bool IsWaiting() const override { return !Record().DiscountTimerWasStarted; }
  std::int64_t SecondsLeft() const override;
  void ChangeWaitingState(bool isWaiting) override;
  void ChangeFrozenState(bool isFrozen) override;

 private:
  using Data = Common::LevelCostDiscountData;
  /// A copy; of a player who never had a discount, an empty one.
  Data Record() const;
  void Store(Data record);
  void ChangeTimer(Data record);
  void StoreWithDeposit(Data record, double discountCoef, double deposit, Common::SkuChangeSource source);
  void EndWhenLevelsAreUsedUp();

  Needs _use;
  Subscription _ticks;
};

}  // namespace Features::Map::Data::LevelCost
