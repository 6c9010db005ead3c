/*
 * Moves the player's record into a new day and reports it. A synchronised clock, a regained focus
 * and the start itself all lead to UpdateDailyStreakIfAvailable. It lets TryUpdateDailyStreak
 * decide and change the record, and only then sends the events and stores the record. Further
 * triggers on the same date end early, because the record keeps the time of the last counted day.
 */
#include "store/retention/streak/DailyStreakController.h"

#include <fmt/format.h>

#include <chrono>

#include "base/Log.h"
#include "common/analytics/EventFields.h"
#include "common/analytics/EventNames.h"
#include "common/player/queries/CropQueries.h"
#include "common/time/RealTime.h"

namespace Common::DailyStreak {

bool TryUpdateDailyStreak(IUnmappedPlayerDataPart& player, double now) {
  // Cuts the time down to its date: 23:59 and 00:01 are two days though only two minutes apart.
  auto dayOf = [](double time) { return std::chrono::floor<std::chrono::days>(ToDateTime(time)); };
  auto logger = GetLogger<DailyStreakController>();
  auto today = dayOf(now), last = dayOf(player.LastDailyStreakTime);
  auto textOf = [](std::chrono::year_month_day date) {
    return fmt::format("{}-{:02}-{:02}", int(date.year()), unsigned(date.month()), unsigned(date.day()));
  };
  logger->Debug("Date check. Last: " + textOf(std::chrono::year_month_day(last)) +
                " Now: " + textOf(std::chrono::year_month_day(today)));
  if (today == last) return false;
  // The time is written before the comparison, so a record dated ahead is pulled back without
  // counting a day: a last time of 10 June and a now of 8 June leave 8 June and return false.
  if (now <= std::exchange(player.LastDailyStreakTime, now)) {
    logger->Debug("Last daily streak time is bigger than now!");
    return false;
  }

  logger->Debug("Increase daily streak!");
  // At least 1 here, as the dates differ and now is later. From 3 June to 6 June it is 3, while
  // the streak below still grows by 1.
  player.DaysSinceLastSession = (today - last).count();
  player.DailyStreakDay += 1;
  player.DailyBonus = true;
  player.InvitedTodayWhatsapp = player.InvitedTodayMail = player.InvitedTodaySMS = false;
  // Reading the flag also clears it, so one lost level raises the counter only once.
  if (std::exchange(player.LastLevelLost, false)) player.EasierLevelCounter += 1;
  return true;
}

void DailyStreakController::InitializeDailyStreak() {
  auto updateIfSynchronized = [this](bool isFocused) {
    // A focus before the clock is synchronised is skipped; the synchronisation event makes the
    // attempt instead.
    if (isFocused && _use.Time->IsTimeSynchronizedWithServer()) UpdateDailyStreakIfAvailable();
  };
  _synchronized = _use.Time->TimeSynchronizedWithServer.Subscribe(this, [this] { UpdateDailyStreakIfAvailable(); });
  _focused = _use.Lifecycle->ApplicationFocuses.Subscribe(this, updateIfSynchronized);
  updateIfSynchronized(true);  // the login has usually set the clock by now
}

void DailyStreakController::UpdateDailyStreakIfAvailable() {
  auto player = _use.Player->Get();
  // The record already holds the new day when this returns true, so the campaigns below get the
  // raised count.
  if (!TryUpdateDailyStreak(*player, _use.Time->GetCurrentTime())) return;
  _use.Marketing->SendEvent4007CampaignIfFullfilled(int(player->DailyStreakDay));
  _use.Marketing->SendEvent2NdDayRetentionCampaignIfFulfilled(int(player->DailyStreakDay));
  SendUserBankEvent();
  _use.Player->Update(player);
}

void DailyStreakController::SendUserBankEvent() const {
  auto& wallet = *_use.Wallet->Get();
  _use.Analytics->SendAuthorized(
      _use.Events->Create(CommonEventNames::UserBank)
          .With(UserBankEventFields::VipPoints, wallet.VipPoints)
          .With(UserBankEventFields::Level, GetLatestLevel(*_use.Crops->Get(), *_use.Player->Get()).Number())
          .With(UserBankEventFields::Undo, wallet.FreeUndo)
          .With(UserBankEventFields::Wilds, wallet.FreeWild)
          .With(UserBankEventFields::Plus5, wallet.FreePlus5)
          .With(UserBankEventFields::FreeRounds, wallet.FreeRounds)
          .With(UserBankEventFields::WildDrop, wallet.PowerUpWildDrop)
          .With(UserBankEventFields::ClearPlayables, wallet.PowerUpClearPlayables)
          .With(UserBankEventFields::RemoveCardsAtStart, wallet.PowerUpRemoveCardsAtStart)
          .With(UserBankEventFields::RemoveCodeBreaker, wallet.PowerUpRemoveCodeBreaker)
          .With(UserBankEventFields::RemoveSuicide, wallet.PowerUpRemoveSuicide)
          .With(UserBankEventFields::RemoveValueChanger, wallet.PowerUpRemoveValueChanger));
}

}  // namespace Common::DailyStreak
