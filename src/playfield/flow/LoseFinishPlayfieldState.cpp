/*
 * Carries a lost level from the record to the player's choice. OnOpen writes the loss, then
 * prepares the window, its statistics and its buttons; OnShow starts the extra parts, shows the
 * window and sets the statistics going. A tap completes the state with a retry or with the way
 * back.
 */
#include "playfield/flow/LoseFinishPlayfieldState.h"

#include "common/player/queries/CropQueries.h"
#include "playfield/flow/LevelListeners.h"
#include "playfield/flow/StartParts.h"

namespace Features::Playfield {

Task<> LoseFinishPlayfieldState::OnOpen(CancellationToken token) {
  TellListeners(_use.Listeners, &ILevelListener::OnLevelLost, Payload());
  UpdatePlayerDataByLost();
  _use.Save->RequestSave();  // before anything that could fail

  // LevelSceneController loads the prefab of this key ahead when the level starts.
  auto key = Finish::GetFinishLevelWithLosePrefabKey(_use.Start->LevelType);
  co_await OpenWindow(key, _use.Background->BackgroundCanvasTransform(), token);
  View().InitOnlyOkButton(_use.Start->LevelType == Common::GameLevelType::MastersLeague);
  if (_use.Start->LevelType == Common::GameLevelType::Glade) View().InitForGlade();
  // Initialized while the window is still hidden and executed in OnShow, once the window has come.
  _statsController = Children().Create(_use.Stats);
  co_await _statsController->Initialize({Self(&View()), Payload()}, token);
  OnTap(View().OnRetry, &LoseFinishPlayfieldState::OnRetryButtonClick);
  OnTap(View().OnExitToMap, &LoseFinishPlayfieldState::OnExitButtonClick);
  OnTap(View().OnOk, &LoseFinishPlayfieldState::OnExitButtonClick);
}

Task<> LoseFinishPlayfieldState::OnShow(CancellationToken token) {
  co_await StartParts(Self(this), _use.Parts, {Self(&View()), Payload()}, token);
  co_await View().Show();
  _statsController->Execute(token).Forget();
  _use.FinanceAnalytics->EnableSendingAnalytics();
}

// Back in the level nothing would be left to do.
StackInstruction LoseFinishPlayfieldState::AfterFailure() {
  _use.FinanceAnalytics->EnableSendingAnalytics();
  return _use.ExitStates->ExitToPreviousRootState();
}

void LoseFinishPlayfieldState::UpdatePlayerDataByLost() {
  Update(*_use.Player, [this](Common::IUnmappedPlayerDataPart& player) {
    player.LastLevelLost = true;
    TryIncrementStatsLevelOnLost(player);
  });
}

void LoseFinishPlayfieldState::TryIncrementStatsLevelOnLost(Common::IUnmappedPlayerDataPart& player) {
  if (!_use.Start->IsProgressLevel()) return;
  // Counts each loss of a progress level, whichever attempt it was.
  ++player.ProgressLevelsNotWonOnFirstTryCounter;
  auto level = Common::GetPlayerLevelProperty(*_use.Crops->Get(), player.LevelIndex);
  // NumStarted of 1 and no extra card raise both counters. With an extra card, or with NumStarted
  // of 2, the counter above goes up alone.
  if (!Payload().IsUsedAnyExtraCard && level->NumStarted == 1) {
    ++player.ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay;
  }
}

void LoseFinishPlayfieldState::OnRetryButtonClick() {
  Complete(_use.ExitStates->ExitToRetryPlayLevel(*_use.LevelIndex));
}
void LoseFinishPlayfieldState::OnExitButtonClick() { Complete(_use.ExitStates->ExitToPreviousRootState()); }

}  // namespace Features::Playfield
