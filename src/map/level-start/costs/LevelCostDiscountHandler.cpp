/*
 * Runs a timed discount on level costs out of the player's record. SetDiscount stores it paused,
 * with its whole duration as deposit; once it is neither waiting nor frozen, ChangeTimer turns the
 * deposit into an end time, and a later pause turns it back. Finished levels lower a count, and
 * the tick handler ends an active discount when none are left. Methods work on copies of the
 * record, so a change holds only after Store.
 */
#include "map/level-start/costs/LevelCostDiscountHandler.h"

namespace Features::Map::Data::LevelCost {

using namespace Common;

static bool IsTimerPaused(const LevelCostDiscountData& record) {
  return record.DiscountTimerIsFrozen || !record.DiscountTimerWasStarted;
}

Task<> LevelCostDiscountHandler::Initialize() {
  _ticks = _use.Ticker->TickElapsed.Subscribe(this, &LevelCostDiscountHandler::EndWhenLevelsAreUsedUp);
  return {};
}

LevelCostDiscountData LevelCostDiscountHandler::Record() const {
  auto stored = _use.Discount->Get();
  return stored ? *stored : Data();
}

void LevelCostDiscountHandler::Store(Data record) { _use.Discount->Update(std::make_shared<Data>(std::move(record))); }

std::int64_t LevelCostDiscountHandler::SecondsLeft() const {
  auto record = Record();
  // Rounded to whole seconds, so with 0.4 left it gives 0: DiscountCoef then returns 1 although
  // IsDiscountActive still holds. Negative once a running timer is past its end.
  return std::llrint(IsTimerPaused(record) ? record.DepositTimeLeft
                                           : record.EndTimestamp - _use.Time->GetCurrentTime());
}

bool LevelCostDiscountHandler::IsDiscountActive() const {
  auto record = Record();
  return !IsTimerPaused(record) && record.EndTimestamp > _use.Time->GetCurrentTime();
}

int LevelCostDiscountHandler::CalculateDiscountLevelCost(int levelCost) const {
  return IsDiscountActive() ? int(std::lrint(DiscountCoef() * levelCost)) : levelCost;
}

void LevelCostDiscountHandler::SetDiscount(double duration, double discountCoef, SkuChangeSource source) {
  constexpr double kLevelsPerMinute = 2;
  auto record = Record();
  // The duration is in seconds: 1800 allows 2 * 1800 / 60 = 60 levels.
  record.AnticheatLevelCountLeft = std::llrint(kLevelsPerMinute * duration / 60);
  record.EndTimestamp = 0;
  record.DiscountTimerWasStarted = false;
  StoreWithDeposit(record, discountCoef, duration, source);
}

void LevelCostDiscountHandler::StoreWithDeposit(Data record, double discountCoef, double deposit,
                                                SkuChangeSource source) {
  Data reported;
  reported.DepositTimeLeft = record.DepositTimeLeft = deposit;
  reported.DiscountCoef = record.DiscountCoef = discountCoef;
  // Must precede Store, because Record() still gives the state before the change here.
  _use.Analytics->BalanceUpdate(source, Record(), reported);
  Store(std::move(record));
}

void LevelCostDiscountHandler::ChangeWaitingState(bool isWaiting) {
  auto record = Record();
  record.DiscountTimerWasStarted = !isWaiting;
  ChangeTimer(std::move(record));
}

void LevelCostDiscountHandler::ChangeFrozenState(bool isFrozen) {
  auto record = Record();
  record.DiscountTimerIsFrozen = isFrozen;
  ChangeTimer(std::move(record));
}

void LevelCostDiscountHandler::ChangeTimer(Data record) {
  // Freezing a discount that is still waiting, for example, changes only a flag: it is paused
  // before and after, so no time is converted.
  if (IsTimerPaused(record) == IsTimerPaused(Record())) return Store(std::move(record));
  double now = _use.Time->GetCurrentTime(), deposit = 0;
  if (IsTimerPaused(record)) {
    // With an end of 1000 and a clock at 940 the deposit is 60; resumed at 2000, the end becomes
    // 2060.
    deposit = std::rint(std::exchange(record.EndTimestamp, 0) - now);
  } else {
    record.EndTimestamp = now + record.DepositTimeLeft;
  }
  StoreWithDeposit(record, record.DiscountCoef, deposit, SkuChangeSource::Discount);
  _use.Saves->RequestSave();
}

void LevelCostDiscountHandler::EndWhenLevelsAreUsedUp() {
  auto record = Record();
  if (!IsDiscountActive() || record.AnticheatLevelCountLeft > 0) return;
  record.AnticheatLevelCountLeft = 0;
  record.EndTimestamp = 0;
  StoreWithDeposit(record, 1, 0, SkuChangeSource::Discount);
  _use.Saves->RequestSave();
}

void LevelCostDiscountHandler::TryToActivateLevelDiscount() {
  if (!IsDiscountExists()) return;
  if (_use.Finance->IsEnough(*_use.Modes->GetFreeRoundPrice()) || _use.Modes->IsFreeRoundDiscountActive()) return;
  ChangeFrozenState(false);
  // Read again, since ChangeFrozenState may have just stored a new record that an older copy would
  // overwrite.
  auto record = Record();
  --record.AnticheatLevelCountLeft;
  Store(std::move(record));
}

}  // namespace Features::Map::Data::LevelCost
