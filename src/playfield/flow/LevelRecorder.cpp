#include "playfield/flow/LevelRecorder.h"

#include "common/player/queries/LevelNumbers.h"
#include "playfield/flow/LevelListeners.h"

namespace Features::Playfield {

void LevelRecorder::OnStarting(const RequestPlayfieldStatePayload& request) {
  _use.FinanceAnalytics->DisableSendingAnalytics();  // until the end of the level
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
  auto& start = request.StartLevelConfig;
  auto event = _use.Events->Create("level_start")
                   .With("level", Common::GetCurrentLevel(*_use.Player->Get()).Number())
                   .With("easy", _use.HelpingHand->UsesEasierLevelIndex)
                   .With("alt", int(request.LevelProperty->UsesAlternativeLevel))
                   .With("free", int(start.WasPaidWithFreeRounds))
                   .With("win_streak_current_progress", _use.Carrots ? _use.Carrots->CarrotsCount() : 0);
  if (start.CreditsMultiplierFactor > 1) event.With("multiplier", start.CreditsMultiplierFactor);
  event.With("booster_wild_drop", int(start.PowerUpWildDrop))
      .With("booster_clear_playables", int(start.PowerUpClearPlayables))
      .With("booster_remove_cards_at_start", int(start.PowerUpRemoveCardsAtStart))
      .With("booster_remove_codebreaker", int(start.PowerUpRemoveCodeBreaker))
      .With("booster_remove_suicide", int(start.PowerUpRemoveSuicide))
      .With("booster_remove_value_changer", int(start.PowerUpRemoveValueChanger));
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
