#include "app/playfield/LoseFinishPlayfieldState.h"

#include "base/Errors.h"
#include "common/player/queries/CropQueries.h"
#include "playfield/views/finish/LeaveViews.h"

namespace Features::Playfield {

Task<> LoseFinishPlayfieldState::OnInitialize(FinishPlayfieldEvent finish, CancellationToken token) {
  _finish = std::move(finish);
  for (auto& listener : _listeners) listener->OnLevelLost(_finish);
  UpdatePlayerDataByLost();
  _saveNotifier->RequestSave();  // before anything that could fail
  try {
    co_await RunLostPopup(std::move(token));
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {  // back in the level nothing would be left to do
    Logger().Error("The result can't be shown", std::current_exception());
    Complete(_exitStates->ExitToPreviousRootState());
  }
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
  Resources().Attach(_assets);
  auto key = Finish::GetFinishLevelWithLosePrefabKey(_startLevelConfig->LevelType);
  auto popup = co_await _assets->LoadAsync<LooseView>(key, token);
  _popup = Self(&popup.MakeUnder(_background->BackgroundCanvasTransform()));
  _popup->InitOnlyOkButton(_startLevelConfig->LevelType == Common::GameLevelType::MastersLeague);
  auto stats = Children().Create(_stats);
  co_await stats->Initialize({_popup, _finish}, token);
  Subscriptions().Attach(_popup->OnRetry.Subscribe(this, &LoseFinishPlayfieldState::OnRetryButtonClick));
  Subscriptions().Attach(_popup->OnExitToMap.Subscribe(this, &LoseFinishPlayfieldState::OnExitButtonClick));
  Subscriptions().Attach(_popup->OnOk.Subscribe(this, &LoseFinishPlayfieldState::OnExitButtonClick));
  co_await _popup->Show();
  stats->Execute(token).Forget();
}

void LoseFinishPlayfieldState::OnRetryButtonClick() { Leave(_exitStates->ExitToRetryPlayLevel(*_levelIndex)); }
void LoseFinishPlayfieldState::OnExitButtonClick() { Leave(_exitStates->ExitToPreviousRootState()); }

void LoseFinishPlayfieldState::Leave(StackInstruction where) {
  if (std::exchange(_isLeaving, true)) return;
  Finish::CloseLevelEndWindow(_popup).Forget();
  Complete(std::move(where));
}

Task<> LoseFinishPlayfieldState::OnStop(bool) {
  if (_popup && !_isLeaving) Finish::CloseLevelEndWindow(_popup).Forget();
  return {};
}

}  // namespace Features::Playfield
