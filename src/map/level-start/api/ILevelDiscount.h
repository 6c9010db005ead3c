#pragma once
#include "base/Event.h"
#include "common/rewards/SkuChange.h"

namespace Features::Map::Data::LevelCost {

/// A discount on the credits that starting a level costs, for some time. It is banked first; its timer starts when the
/// level-start popup shows it.
class ILevelDiscount {
 public:
  virtual ~ILevelDiscount() = default;
  virtual bool IsDiscountExists() const = 0;  ///< time is left, whether the timer runs or not
  virtual bool IsDiscountActive() const = 0;  ///< time is left and the timer runs
  virtual double DiscountCoef() const = 0;    ///< 0.7 for 30% off; 1 without a discount
  virtual int CalculateDiscountLevelCost(int levelCost) const = 0;
  /// The duration is in seconds.
  virtual void SetDiscount(double duration, double discountCoef, Common::SkuChangeSource source) = 0;
  /// Belongs after a level: a player who has no free round left uses the discount from now on.
  virtual void TryToActivateLevelDiscount() = 0;
};

/// The discount's timer runs unless it is waiting or frozen.
class ILevelDiscountTimer {
 public:
  virtual ~ILevelDiscountTimer() = default;
  virtual bool IsFrozen() const = 0;
  virtual bool IsWaiting() const = 0;
  virtual std::int64_t SecondsLeft() const = 0;  ///< negative once the time is over
  virtual void ChangeWaitingState(bool isWaiting) = 0;
  virtual void ChangeFrozenState(bool isFrozen) = 0;
};

/// Announces the credits that the level-start popup asks for, whenever they change.
class ILevelCostNotifier {
 public:
  Event<std::int64_t> LevelCostUpdated;
  void NotifyLevelCostUpdated(std::int64_t levelCost) const { LevelCostUpdated(levelCost); }
};

}  // namespace Features::Map::Data::LevelCost
