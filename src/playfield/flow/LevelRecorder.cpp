/*
 * Brackets a level with bookkeeping: finance analytics go off as it starts and on again as it
 * ends, and a flag in the stored history is true in between. No call checks that another came
 * first, so the caller has to keep the order OnStarting, OnStarted, OnShown, OnEnded. The start
 * event is put together from the player's record, the request and the settings at that moment.
 */
#include "playfield/flow/LevelRecorder.h"

#include "common/player/queries/LevelNumbers.h"
#include "map/data/MapEvents.h"
#include "playfield/flow/LevelListeners.h"

namespace Features::Playfield {

void LevelRecorder::OnStarting(const RequestPlayfieldStatePayload& request) {
  _use.FinanceAnalytics->DisableSendingAnalytics();  // until the end of the level
  // Listeners come before the update below, so during this call the record still holds the index
  // of the level played before.
  for (auto& listener : _use.Listeners) listener->OnLevelStarting(request);
  if (request.StartLevelConfig.IsProgressLevel()) {
    Update(
        *_use.Player, [](auto& player) { player.LastPlayedLevelIndex = player.LevelIndex; },
        Common::UpdateReasonType::Common);
  }
}

void LevelRecorder::OnStarted(const RequestPlayfieldStatePayload& request) {
  SendLevelStartEvent(request);
  UpdateHistoryData(true);
}

void LevelRecorder::OnShown() {
  TellListeners(_use.Listeners, &ILevelListener::OnLevelShown);
  _use.Save->RequestSave();
}

void LevelRecorder::OnEnded() {
  _use.FinanceAnalytics->EnableSendingAnalytics();  // a level that has failed had no last state to do it
  UpdateHistoryData(false);
  _use.Notifier->NotifyPlayfieldStateEnded();
}

void LevelRecorder::SendLevelStartEvent(const RequestPlayfieldStatePayload& request) {
  using namespace Map::Data::Events;
  auto& start = request.StartLevelConfig;
  auto event = _use.Events->Create(MapEventNames::LevelStartEvent)
                   .With(MapEventFields::Level, Common::GetCurrentLevel(*_use.Player->Get()).Number())
                   .With(LevelStartEventFields::Easy, _use.HelpingHand->UsesEasierLevelIndex)
                   .With(LevelStartEventFields::Alternative, int(request.LevelProperty->UsesAlternativeLevel))
                   .With("free", int(start.WasPaidWithFreeRounds))
                   .With("win_streak_current_progress", _use.Carrots ? _use.Carrots->CarrotsCount() : 0);
  // A factor of 1 leaves the field out of the event; a factor of 2 adds it with the value 2.
  if (start.CreditsMultiplierFactor > 1) event.With(LevelStartEventFields::Multiplier, start.CreditsMultiplierFactor);
  AddPowerUpsDataEvent(event, start);
  // The event is moved away here, so every field has to be added above.
  _use.Analytics->SendAsync(std::move(event));
  _use.Analytics->Flush();
}

/// Set while a level runs: the next start of the game tells from it that the game has crashed.
void LevelRecorder::UpdateHistoryData(bool appCrashedInLevel) {
  Update(
      *_use.History, [=](auto& history) { history.AppCrashedInLevel = appCrashedInLevel; },
      Common::UpdateReasonType::Common);
}

}  // namespace Features::Playfield
