#include "playfield/flow/WinFinishPlayfieldState.h"

#include "base/Errors.h"
#include "common/player/queries/PlayerQueries.h"

namespace Features::Playfield {

using Common::GameLevelType;

Task<> WinFinishPlayfieldState::OnShow(CancellationToken token) {
  for (auto& listener : _listeners) listener->OnLevelWon(Payload());
  UpdatePlayerDataByWon();
  co_await CheckLevelUp();
  _saveNotifier->RequestSave();  // before anything that could fail
  co_await RunWonPopup(std::move(token));
  _financeAnalytics->EnableSendingAnalytics();
}

// Back in the level nothing would be left to do.
StackInstruction WinFinishPlayfieldState::AfterFailure() {
  _financeAnalytics->EnableSendingAnalytics();
  return _exitStates->ExitToPlayNextLevel(*_levelIndex, _oldStarsCount, Payload().CountStars);
}

void WinFinishPlayfieldState::UpdatePlayerDataByWon() {
  auto player = _player->Get();
  player->LastLevelLost = false;
  Common::IncrementLevelsWonSinceLastSupportHelpingHand(*player);
  Common::DecrementEasierLevels(*player);
  Common::DecrementProgressLevelsDrawWinningGames(*player);
  _oldStarsCount = _winBehaviour->GetOldStarsCount(*_levelIndex);
  _winBehaviour->UpdateLevelProperty(*_levelIndex, Payload());
  ++player->LevelsWonSinceLastPurchase;
  _player->Update(player);
  _crops->Update(_crops->Get());
}

Task<> WinFinishPlayfieldState::CheckLevelUp() {
  if (!_startLevelConfig->IsProgressLevel()) co_return;
  co_await Children().Run(_checkLevelUp, _player->Get()->LevelIndex);
}

Task<> WinFinishPlayfieldState::RunWonPopup(CancellationToken token) {
  auto key = Finish::GetFinishLevelWithWinPrefabKey(_startLevelConfig->LevelType);
  co_await OpenWindow(key, _background->BackgroundCanvasTransform(), token);
  View().InitOnlyNextButton(IsOnlyNextButton());
  auto stats = Children().Create(_stats);
  co_await stats->Initialize({Self(&View()), Payload()}, token);
  OnTap(View().OnNext, &WinFinishPlayfieldState::OnNextButtonClick);
  OnTap(View().OnReplay, &WinFinishPlayfieldState::OnReplayButtonClick);
  for (auto& reward : Payload().ResultBoneRewards.value_or(ResultBoneRewards())) {
    if (reward.CollectedInCurrentSession) View().InitReward(reward.Type, reward.RewardsCount);
  }
  co_await View().PlayAnim(_oldStarsCount, Payload().CountStars);
  stats->Execute(token).Forget();
}

bool WinFinishPlayfieldState::IsOnlyNextButton() const {
  switch (_startLevelConfig->LevelType) {
    case GameLevelType::MainMap:
      return Common::GetLevelNumber(*_player->Get(), *_levelIndex) < Common::MainMapLevelNumber(ReplayButtonOpenLevel);
    case GameLevelType::Glade: return false;
    case GameLevelType::MastersLeague: return true;
    default: throw InvalidOperation("IsOnlyNextButton is not supported for this level type");
  }
}

Task<> WinFinishPlayfieldState::OnNextButtonClick() {
  co_await _endBehaviour->FinishBehaviour();
  Complete(_exitStates->ExitToPlayNextLevel(*_levelIndex, _oldStarsCount, Payload().CountStars));
}
Task<> WinFinishPlayfieldState::OnReplayButtonClick() {
  co_await _endBehaviour->FinishBehaviour();
  Complete(_exitStates->ExitToRetryPlayLevel(*_levelIndex, _oldStarsCount));
}

}  // namespace Features::Playfield
