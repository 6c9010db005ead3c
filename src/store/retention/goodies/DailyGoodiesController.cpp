/*
 * Keeps the player's progress on the board in the stored record and derives from it what is shown
 * and paid. New configurations redraw the stored gifts; the clock and missed-day checks then put
 * the streak right before a description is made. That description travels with the showing:
 * KeepGifts pins its gifts when the crate opens, and CollectDailyBonus pays from it and moves the
 * streak on. Since the stored streak can run past the board's 28 days, it is read modulo 28.
 */
#include "store/retention/goodies/DailyGoodiesController.h"

#include <chrono>
#include <vector>

#include "common/data/AdditionalField.h"
#include "common/rewards/SkuChange.h"
#include "common/time/RealTime.h"

namespace Features::DailyGoodies {

/// An additional member of the record: the day, counted from 1, whose crate is open and not collected.
static constexpr auto kOpenCrate = "openCrate";

DailyGoodiesController::DailyGoodiesController(Needs needs) : _use(std::move(needs)) {
  _configsUpdated = _use.Rewards->ConfigsUpdated.Subscribe([this] { UpdateConfigs(); });
}

// Both times are cut to local dates before subtracting, so the hour does not matter: collected at
// 23:50 and asked at 00:10, the result is 1 after only twenty minutes. It is 0 on the same date
// and negative when the last collection lies on a later one.
int DailyGoodiesController::GetMissedDays() const {
  auto dateOf = [](double time) { return std::chrono::floor<std::chrono::days>(Common::ToLocalDateTime(time)); };
  return int((dateOf(_use.Time->GetCurrentTime()) - dateOf(_use.Record->Get()->LastDailyStreakTime)).count());
}

void DailyGoodiesController::UpdateConfigs() const {
  // Without usable configurations the record keeps the gifts and the tolerance it had.
  if (!AreConfigsValidated()) return;
  std::vector<Common::RewardsData> drawn;
  for (int day = 1; day <= DailyGoodiesConfigData::DaysTotal; ++day)
    drawn.push_back(_use.Rewards->GetRewardsForDay(day));
  Update(*_use.Record, [&](auto& record) {
    auto open = size_t(Common::GetAdditionalField<std::int32_t>(record, kOpenCrate));
    // The open crate is counted from 1, and 0 means none. With 8 stored, index 7 is carried over
    // from the old gifts. The bound covers both lists, because either can be the shorter one.
    if (open > 0 && open <= std::min(drawn.size(), record.Rewards.size())) drawn[open - 1] = record.Rewards[open - 1];
    record.Tolerance = _use.Rewards->Tolerance();
    record.Rewards = std::move(drawn);
  });
}

void DailyGoodiesController::CheckClockManipulations() const {
  double now = _use.Time->GetCurrentTime();
  if (_use.Record->Get()->LastDailyStreakTime <= now) return;
  // This has to run before availability is asked, as a negative day count is also not 0. After it
  // the count is 0, and the next gift waits for the next local date.
  Update(*_use.Record, [now](auto& record) { record.LastDailyStreakTime = now; });
}

void DailyGoodiesController::CheckMissedDays() const {
  constexpr double kSecondsInDay = 86'400;
  int skipped = GetMissedDays() - 1;
  if (skipped < 1) return;
  // With a streak of 10, three days of the second week are done and the week starts at 7. Within
  // the tolerance the streak falls back to 7 and DaysMissed becomes 3; beyond it both become 0.
  int daysOfWeek = CurrentDayStreak() % DaysInWeek, weekStart = CurrentDayStreak() - daysOfWeek;
  Update(*_use.Record, [&](auto& record) {
    bool keepsWeeks = skipped <= record.Tolerance;
    record.DailyStreak = keepsWeeks ? weekStart : 0;
    // The maximum keeps the loss still to be shown: if days are skipped again before a collection,
    // the streak already stands at the week's start, and daysOfWeek is 0.
    record.DaysMissed = keepsWeeks ? std::max(record.DaysMissed, daysOfWeek) : 0;
    // Moved to a day ago, the last collection leaves today's gift available, while a second check
    // on the same day finds nothing skipped.
    record.LastDailyStreakTime = _use.Time->GetCurrentTime() - kSecondsInDay;
  });
}

DailyGoodiesDescriptionData DailyGoodiesController::GetDescriptionDataForCurrentDay() const {
  auto record = _use.Record->Get();
  int today = CurrentDayStreak(), levelCost = _use.LevelCost->GetLastLevelCostInCredits();
  DailyGoodiesDescriptionData board;
  board.CurrentRewardDay = today + 1;
  board.CurrentRewardWeek = today / DaysInWeek + 1;
  board.MissedDays = record->DaysMissed;
  board.TotalRewardsCount = int(record->Rewards.size());
  if (today < board.TotalRewardsCount) board.DrawnGifts = record->Rewards[size_t(today)];
  board.CurrentDailyBonus = Common::GetRewards(board.DrawnGifts, levelCost, {});
  // Lost days are included so that the view can show them vanish: with a streak of 7 and 3 missed
  // days, the stored days 0 to 9 are looked up. Their credits are reckoned at the present level
  // cost, not at that of the day they were collected.
  for (int day = 0; day < today + board.MissedDays; ++day) {
    auto stored = record->CollectedRewards.find(std::to_string(day));
    if (stored != record->CollectedRewards.end())
      board.CollectedRewards[day] = Common::GetRewards(stored->second, levelCost, {});
  }
  return board;
}

void DailyGoodiesController::KeepGifts(const DailyGoodiesDescriptionData& shown) const {
  Update(*_use.Record, [&](auto& record) {
    auto today = size_t(shown.CurrentRewardDay - 1);
    // The list may be shorter than today's index, for instance when it is still empty, so it grows
    // first; it is never cut.
    record.Rewards.resize(std::max(record.Rewards.size(), today + 1));
    record.Rewards[today] = shown.DrawnGifts;
    record.AdditionalFields[kOpenCrate] = ToJson(shown.CurrentRewardDay);
  });
  _use.Save->RequestSave();
}

void DailyGoodiesController::CollectDailyBonus(const DailyGoodiesDescriptionData& shown) const {
  Ref<Common::IReward> gifts = std::make_shared<Common::RewardListContainer>(shown.CurrentDailyBonus);
  _use.Finance->Process(gifts, Common::SkuChangeSource::DailyGoodies, false);
  Update(*_use.Record, [&](auto& record) {
    // Stored in the drawn form, not the reckoned one, under the day counted from 0. The place
    // comes from what was shown, not from the streak.
    record.CollectedRewards[std::to_string(shown.CurrentRewardDay - 1)] = shown.DrawnGifts;
    record.LastDailyStreakTime = record.LastDailyStreakCollectedTime = _use.Time->GetCurrentTime();
    record.DailyStreak += 1;
    record.DaysMissed = 0;
    record.AdditionalFields.erase(kOpenCrate);
  });
  _use.Save->RequestSave();
}

}  // namespace Features::DailyGoodies
