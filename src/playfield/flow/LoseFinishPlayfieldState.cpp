#include "playfield/flow/LoseFinishPlayfieldState.h"

#include "base/Errors.h"
#include "common/player/queries/CropQueries.h"

namespace Features::Playfield {

Task<> LoseFinishPlayfieldState::OnOpen(CancellationToken token) {
  for (auto& listener : _listeners) listener->OnLevelLost(Payload());
  UpdatePlayerDataByLost();
  _saveNotifier->RequestSave();  // before anything that could fail

  auto key = Finish::GetFinishLevelWithLosePrefabKey(_startLevelConfig->LevelType);
  co_await OpenWindow(key, _background->BackgroundCanvasTransform(), token);
  View().InitOnlyOkButton(_startLevelConfig->LevelType == Common::GameLevelType::MastersLeague);
  _statsController = Children().Create(_stats);
  co_await _statsController->Initialize({Self(&View()), Payload()}, token);
  OnTap(View().OnRetry, &LoseFinishPlayfieldState::OnRetryButtonClick);
  OnTap(View().OnExitToMap, &LoseFinishPlayfieldState::OnExitButtonClick);
  OnTap(View().OnOk, &LoseFinishPlayfieldState::OnExitButtonClick);
}

Task<> LoseFinishPlayfieldState::OnShow(CancellationToken token) {
  co_await View().Show();
  _statsController->Execute(token).Forget();
  _financeAnalytics->EnableSendingAnalytics();
}

// Back in the level nothing would be left to do.
StackInstruction LoseFinishPlayfieldState::AfterFailure() {
  _financeAnalytics->EnableSendingAnalytics();
  return _exitStates->ExitToPreviousRootState();
}

void LoseFinishPlayfieldState::UpdatePlayerDataByLost() {
  Update(*_player, [this](Common::IUnmappedPlayerDataPart& player) {
    player.LastLevelLost = true;
    TryIncrementStatsLevelOnLost(player);
  });
}

void LoseFinishPlayfieldState::TryIncrementStatsLevelOnLost(Common::IUnmappedPlayerDataPart& player) {
  if (!_startLevelConfig->IsProgressLevel()) return;
  ++player.ProgressLevelsNotWonOnFirstTryCounter;
  auto level = Common::GetPlayerLevelProperty(*_crops->Get(), player.LevelIndex);
  if (!Payload().IsUsedAnyExtraCard && level->NumStarted == 1) {
    ++player.ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay;
  }
}

void LoseFinishPlayfieldState::OnRetryButtonClick() { Complete(_exitStates->ExitToRetryPlayLevel(*_levelIndex)); }
void LoseFinishPlayfieldState::OnExitButtonClick() { Complete(_exitStates->ExitToPreviousRootState()); }

}  // namespace Features::Playfield
