#include "playfield/flow/WinFinishPlayfieldState.h"

#include "base/Errors.h"
#include "common/player/queries/LevelNumbers.h"
#include "playfield/flow/PlayfieldStateMachine.h"
#include "playfield/flow/StartParts.h"

namespace Features::Playfield {

using Common::GameLevelType;

Task<> WinFinishPlayfieldState::OnShow(CancellationToken token) {
  _oldStarsCount = PlayfieldStateMachine::Of(*this).StarsBeforeWin;
  co_await RunWonPopup(std::move(token));
  _use.FinanceAnalytics->EnableSendingAnalytics();
}

// Back in the level nothing would be left to do.
StackInstruction WinFinishPlayfieldState::AfterFailure() {
  _use.FinanceAnalytics->EnableSendingAnalytics();
  return _use.ExitStates->ExitToPlayNextLevel(*_use.LevelIndex, _oldStarsCount, Payload().CountStars);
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
