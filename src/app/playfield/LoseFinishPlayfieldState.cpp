#include "app/playfield/LoseFinishPlayfieldState.h"

#include "common/player/queries/CropQueries.h"

namespace Features::Playfield {

Task<> LoseFinishPlayfieldState::OnInitialize(FinishPlayfieldEvent finish, CancellationToken token) {
  _finish = std::move(finish);
  for (auto& listener : _listeners) listener->OnLevelLost(_finish);
  UpdatePlayerDataByLost();
  _saveNotifier->RequestSave();  // before anything that could fail
  co_await RunLostPopup(std::move(token));
  _financeAnalytics->EnableSendingAnalytics();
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
  if (!_finish.IsUsedAnyExtraCard && level->NumStarted == 1) {
    ++player.ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay;
  }
}

Task<> LoseFinishPlayfieldState::RunLostPopup(CancellationToken token) {
  using Common::GetTranslation;
  Subscriptions().Attach(_popup->ButtonClicked.Subscribe(
      this, [this](int index) { index == 0 ? OnExitButtonClick() : OnRetryButtonClick(); }));
  co_await _popup->Open({_background->BackgroundCanvasTransform(),
                         GetTranslation("Popups/LevelEndLoosePopup/Title", "Playfield"),
                         GetTranslation("Popups/LevelEndLoosePopup/SubTitle", "Playfield"),
                         {{.TextKey = {"Popups/LevelEndLoosePopup/BtnToMap", "Playfield"}},
                          {.TextKey = {"Popups/LevelEndLoosePopup/Retry", "Playfield"}}},
                         Common::PopupClosing::ButtonsOnly},
                        token);
  co_await _popup->View().Show();
}

void LoseFinishPlayfieldState::OnRetryButtonClick() { Complete(_exitStates->ExitToRetryPlayLevel(*_levelIndex)); }
void LoseFinishPlayfieldState::OnExitButtonClick() { Complete(_exitStates->ExitToPreviousRootState()); }

Task<> LoseFinishPlayfieldState::OnStop(bool isForced) {
  _popup->Close(isForced).Forget();
  return {};
}

}  // namespace Features::Playfield
