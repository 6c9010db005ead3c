/*
 * Turns the end of a level into events for analytics, the game's services and, if present,
 * marketing. A finish sends "level_ended", and a win or a loss adds events of its own; a quit does
 * both in one call. The values come from the shared LevelEndedData, which must be up to date
 * before a handler runs, and from the player's repositories at the moment of sending.
 */
#include "playfield/finish/report/LevelReporter.h"

#include "common/analytics/EventFields.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/queries/LevelNumbers.h"

namespace Features::Playfield::Events {

// Sends two events named "level_ended" with the same LevelEndEventUid: the full one to analytics,
// a short one to the game's services. The shared id lets the two be matched.
void LevelReporter::SendLevelEndedEvents() {
  auto start = _use.Start->CurrentValue();
  auto player = _use.Player->Get();
  // May be null if the player has no entry for this level; it then counts as not replayed.
  auto played = Common::TryGetPlayerLevelProperty(*_use.Crops->Get(), player->LevelIndex);
  auto dice = _use.Dice->Get();
  auto full = _use.EventFactory->Create("level_ended", start->LevelEndEventUid);
  // The facts are built inside the call because they hold references: temporaries made in these
  // arguments live until the call returns.
  AddLevelEndedFields(full, {.Level = *_use.Record,
                             .Deal = *_use.Deal->CurrentValue(),
                             .Start = *start,
                             .Player = *player,
                             .Wallet = *_use.Wallet->Get(),
                             .HelpName = _use.Help->UsesEasierLevelString,
                             .Now = _use.Time->GetCurrentTime(),
                             .DiceBalance = dice ? dice->DiceBalance : 0,
                             .IsOnline = _use.Online->IsOnline(),
                             .IsPiggyActive = _use.Piggy && _use.Piggy->IsPiggyActive(),
                             .IsReplayed = played && played->NumWon > 0,
                             .IsWinWithFirstTry = GetIsWinWithFirstTry()});
  _use.Analytics->SendAuthorized(std::move(full));
  _use.Analytics->Flush();
  _use.GameEvents->SendAuthorized(
      _use.EventFactory->Create("level_ended", start->LevelEndEventUid)
          .With(Common::PlayerDataEventFields::Level, Common::GetCurrentLevel(*player).Number())
          .With("IsOnline", int(_use.Online->IsOnline()))
          .With(Common::BonusEventFields::CreditsGained, _use.Record->TotalReward)
          .With("mode", _use.Record->GameCostMode));
}

bool LevelReporter::GetIsWinWithFirstTry() const {
  // The end type is tested first, so a loss or a quit is never a first-try win, whatever the crops
  // say.
  return _use.Record->LevelEndType == LevelEndType::Won &&
         Common::IsFirstTry(_use.Start->CurrentValue()->LevelType, *_use.Crops->Get(), *_use.Player->Get());
}

void LevelReporter::OnLevelWon(const FinishPlayfieldEvent&) {
  SendLevelWonEvent();
  if (_use.Start->CurrentValue()->IsProgressLevel()) SendLevelUpEvents();
}

void LevelReporter::SendLevelWonEvent() {
  auto& record = *_use.Record;
  // A league win is a different event on a different stream, without level number, deal or
  // boosters; the return keeps "level_won" from being sent too.
  if (_use.Start->CurrentValue()->LevelType == Common::GameLevelType::MastersLeague) {
    return _use.GameEvents->SendAuthorized(
        _use.EventFactory->Create("masters_league_won").With("stars", record.CountStars));
  }
  auto event = Create("level_won").With("duration", record.Duration).With("stars", record.CountStars);
  AddDeal(event);
  SendWithBoosters(std::move(event));
}

/// Sent for a win that opens the next level.
void LevelReporter::SendLevelUpEvents() {
  auto player = _use.Player->Get();
  auto next = Common::GetNextIndex(*player, player->LevelIndex);
  // No next level, or one already open, means nothing was unlocked, as when an old level is won
  // again. The check works only while the crops do not yet show the next level as open.
  if (!next.IsValid() || Common::IsLevelEnabled(*_use.Crops->Get(), next)) return;
  _use.Analytics->SendAuthorized(Create("level_up"));
  // Marketing is optional, so "level_up" goes out before this test.
  if (!_use.Marketing) return;
  _use.Marketing->SendEventLevelCompleted(Common::GetCurrentLevel(*player).Number());
  // A crop is complete when the next level lies in another one: going from crop 3 to crop 4
  // reports crop 3.
  if (next.CropIndex != player->LevelIndex.CropIndex)
    _use.Marketing->SendEventCropCompleted(player->LevelIndex.CropIndex);
}

void LevelReporter::OnLevelLost(const FinishPlayfieldEvent&) {
  auto event = Create("level_lost").With("duration", _use.Record->Duration);
  AddDeal(event);
  SendWithBoosters(std::move(event).With("cards_pf", _use.Record->PlayfieldCardsCount));
}

void LevelReporter::OnLevelQuit() {
  // Must come first: it lets the world update the record from which all that follows is read.
  Quitting();
  auto& record = *_use.Record;
  // An empty stack with cards still on the board counts as a loss: 0 and 5 give "level_lostquit",
  // 2 and 5 give "level_quit".
  bool isAsGoodAsLost = record.StackCardsCount == 0 && record.PlayfieldCardsCount > 0;
  auto event = Create(isAsGoodAsLost ? "level_lostquit" : "level_quit").With("duration", record.Duration);
  AddDeal(event);
  SendWithBoosters(
      std::move(event).With("cards_pf", record.PlayfieldCardsCount).With("cards_st", record.StackCardsCount));
  SendLevelEndedEvents();
}

EventStream::Event LevelReporter::Create(const char* name) const {
  return _use.EventFactory->Create(name).With(Common::PlayerDataEventFields::Level,
                                              Common::GetCurrentLevel(*_use.Player->Get()).Number());
}
void LevelReporter::AddDeal(EventStream::Event& event) const {
  event.With("easy", _use.Help->UsesEasierLevelIndex).With("alt", int(_use.Deal->CurrentValue()->UsesAlternativeLevel));
}
void LevelReporter::SendWithBoosters(EventStream::Event event) const {
  event.With("used_wilds", _use.Record->WildUsedCount).With("used_plus5", _use.Record->Plus5UsedCount);
  _use.Analytics->SendAuthorized(std::move(event));
}

}  // namespace Features::Playfield::Events
