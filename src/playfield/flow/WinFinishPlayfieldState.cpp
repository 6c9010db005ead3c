#include "playfield/flow/WinFinishPlayfieldState.h"

#include "base/Errors.h"
#include "common/player/queries/PlayerQueries.h"
#include "playfield/flow/LevelListeners.h"
#include "playfield/flow/StartParts.h"

namespace Features::Playfield {

using Common::GameLevelType;

Task<> WinFinishPlayfieldState::OnShow(CancellationToken token) {
  TellListeners(_use.Listeners, &ILevelListener::OnLevelWon, Payload());
  UpdatePlayerDataByWon();
  co_await CheckLevelUp();
  _use.Save->RequestSave();  // before anything that could fail
  co_await RunWonPopup(std::move(token));
  _use.FinanceAnalytics->EnableSendingAnalytics();
}

// Back in the level nothing would be left to do.
StackInstruction WinFinishPlayfieldState::AfterFailure() {
  _use.FinanceAnalytics->EnableSendingAnalytics();
  return _use.ExitStates->ExitToPlayNextLevel(*_use.LevelIndex, _oldStarsCount, Payload().CountStars);
}

void WinFinishPlayfieldState::UpdatePlayerDataByWon() {
  auto player = _use.Player->Get();
  player->LastLevelLost = false;
  Common::IncrementLevelsWonSinceLastSupportHelpingHand(*player);
  Common::DecrementEasierLevels(*player);
  Common::DecrementProgressLevelsDrawWinningGames(*player);
  _oldStarsCount = _use.WinBehaviour->GetOldStarsCount(*_use.LevelIndex);
  _use.WinBehaviour->UpdateLevelProperty(*_use.LevelIndex, Payload());
  _use.Purchases->IncrementLevelsWonSinceLastPurchase();
  _use.Player->Update(player);
  _use.Crops->Update(_use.Crops->Get());
}

Task<> WinFinishPlayfieldState::CheckLevelUp() {
  if (!_use.Start->IsProgressLevel()) co_return;
  co_await Children().Run(_use.CheckLevelUp, _use.Player->Get()->LevelIndex);
}

Task<> WinFinishPlayfieldState::RunWonPopup(CancellationToken token) {
  auto key = Finish::GetFinishLevelWithWinPrefabKey(_use.Start->LevelType);
  co_await OpenWindow(key, _use.Background->BackgroundCanvasTransform(), token);
  View().InitOnlyNextButton(IsOnlyNextButton());
  auto stats = Children().Create(_use.Stats);
  co_await stats->Initialize({Self(&View()), Payload()}, token);
  co_await StartParts(Self(this), _use.Parts, {Self(&View()), Payload()}, token);
  OnTap(View().OnNext, &WinFinishPlayfieldState::OnNextButtonClick);
  OnTap(View().OnReplay, &WinFinishPlayfieldState::OnReplayButtonClick);
  for (auto& reward : Payload().ResultBoneRewards.value_or(ResultBoneRewards())) {
    if (reward.CollectedInCurrentSession) View().InitReward(reward.Type, reward.RewardsCount);
  }
  co_await View().PlayAnim(_oldStarsCount, Payload().CountStars);
  stats->Execute(token).Forget();
}

bool WinFinishPlayfieldState::IsOnlyNextButton() const {
  switch (_use.Start->LevelType) {
    case GameLevelType::MainMap:
      return Common::GetLevelNumber(*_use.Player->Get(), *_use.LevelIndex) <
             Common::MainMapLevelNumber(ReplayButtonOpenLevel);
    case GameLevelType::Glade: return false;
    case GameLevelType::MastersLeague: return true;
    default: throw InvalidOperation("IsOnlyNextButton is not supported for this level type");
  }
}

Task<> WinFinishPlayfieldState::OnNextButtonClick() {
  co_await _use.EndBehaviour->FinishBehaviour();
  Complete(_use.ExitStates->ExitToPlayNextLevel(*_use.LevelIndex, _oldStarsCount, Payload().CountStars));
}
Task<> WinFinishPlayfieldState::OnReplayButtonClick() {
  co_await _use.EndBehaviour->FinishBehaviour();
  Complete(_use.ExitStates->ExitToRetryPlayLevel(*_use.LevelIndex, _oldStarsCount));
}

}  // namespace Features::Playfield
