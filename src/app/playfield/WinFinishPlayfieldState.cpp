/*
 * Carries a won level from the record to the next state. RunningForResult tells the listeners,
 * updates the player's data, checks for a level-up and requests a save, and only then shows the
 * window. The buttons there complete the state with an exit to the next level or to a replay. The
 * star count from before the win is kept in a member, because the animation and the exits need it
 * after the record has changed.
 */
#include "app/playfield/WinFinishPlayfieldState.h"

#include "base/Errors.h"
#include "common/player/queries/PlayerQueries.h"
#include "playfield/views/finish/WinWindow.h"

namespace Features::Playfield {

using Common::GameLevelType;

Task<> WinFinishPlayfieldState::OnInitialize(FinishPlayfieldEvent finish, CancellationToken) {
  _finish = std::move(finish);
  return {};
}

Task<StackInstruction> WinFinishPlayfieldState::RunningForResult(CancellationToken token) {
  for (auto& listener : _listeners) listener->OnLevelWon(_finish);
  UpdatePlayerDataByWon();
  co_await CheckLevelUp();
  _saveNotifier->RequestSave();  // before anything that could fail
  try {
    co_await RunWonPopup(token);
  } catch (const OperationCanceled&) {
    // Cancellation isn't a failure of the window, so it must not end in the exit below.
    throw;
  } catch (...) {  // back in the level nothing would be left to do
    Logger().Error("The result can't be shown", std::current_exception());
    // Completes the state in place of the buttons, so the wait for a result below can still end.
    Complete(_exitStates->ExitToPlayNextLevel(*_levelIndex, _oldStarsCount, _finish.CountStars));
  }
  _financeAnalytics->EnableSendingAnalytics();
  co_return co_await State::RunningForResult(token);
}

void WinFinishPlayfieldState::UpdatePlayerDataByWon() {
  auto player = _player->Get();
  player->LastLevelLost = false;
  Common::IncrementLevelsWonSinceLastSupportHelpingHand(*player);
  Common::DecrementEasierLevels(*player);
  Common::DecrementProgressLevelsDrawWinningGames(*player);
  // Has to come before UpdateLevelProperty, which writes the new result for the same level.
  _oldStarsCount = _winBehaviour->GetOldStarsCount(*_levelIndex);
  _winBehaviour->UpdateLevelProperty(*_levelIndex, _finish);
  ++player->LevelsWonSinceLastPurchase;
  _player->Update(player);
  _crops->Update(_crops->Get());
}

Task<> WinFinishPlayfieldState::CheckLevelUp() {
  if (!_startLevelConfig->IsProgressLevel()) co_return;
  // Reads the level index after the win has been recorded.
  co_await Children().Run(_checkLevelUp, _player->Get()->LevelIndex);
}

Task<> WinFinishPlayfieldState::RunWonPopup(CancellationToken token) {
  Resources().Attach(_assets);
  auto key = Finish::GetFinishLevelWithWinPrefabKey(_startLevelConfig->LevelType);
  auto popup = co_await _assets->LoadAsync<WinView>(key, token);
  _popup = Self(&popup.MakeUnder(_background->BackgroundCanvasTransform()));
  _popup->InitOnlyNextButton(IsOnlyNextButton());
  auto stats = Children().Create(_stats);
  co_await stats->Initialize({_popup, _finish}, token);
  Subscriptions().Attach(_popup->OnNext.Subscribe(this, [this] { OnNextButtonClick().Forget(); }));
  Subscriptions().Attach(_popup->OnReplay.Subscribe(this, [this] { OnReplayButtonClick().Forget(); }));
  // The rewards are optional; an empty list stands in when there are none.
  for (auto& reward : _finish.ResultBoneRewards.value_or(ResultBoneRewards())) {
    if (reward.CollectedInCurrentSession) _popup->InitReward(reward.Type, reward.RewardsCount);
  }
  // The statistics start only after the animation has ended, and nobody waits for them.
  co_await _popup->PlayAnim(_oldStarsCount, _finish.CountStars);
  stats->Execute(token).Forget();
}

bool WinFinishPlayfieldState::IsOnlyNextButton() const {
  switch (_startLevelConfig->LevelType) {
    case GameLevelType::MainMap:
      return Common::GetLevelNumber(*_player->Get(), *_levelIndex) < Common::MainMapLevelNumber(ReplayButtonOpenLevel);
    case GameLevelType::Glade: return false;
    case GameLevelType::MastersLeague: return true;
    // Thrown while the window is being set up, so RunningForResult catches it, logs an error and
    // goes on to the next level.
    default: throw InvalidOperation("IsOnlyNextButton is not supported for this level type");
  }
}

Task<> WinFinishPlayfieldState::OnNextButtonClick() {
  if (!co_await LeavePopup()) co_return;
  Complete(_exitStates->ExitToPlayNextLevel(*_levelIndex, _oldStarsCount, _finish.CountStars));
}
Task<> WinFinishPlayfieldState::OnReplayButtonClick() {
  if (!co_await LeavePopup()) co_return;
  Complete(_exitStates->ExitToRetryPlayLevel(*_levelIndex, _oldStarsCount));
}

Task<bool> WinFinishPlayfieldState::LeavePopup() {
  // The first click gets false from the exchange and goes on; a second one, on either button, gets
  // true and is dropped. Thus the state is completed by one click only.
  if (std::exchange(_isLeaving, true)) co_return false;
  co_await _endBehaviour->FinishBehaviour();
  Finish::CloseLevelEndWindow(_popup).Forget();
  co_return true;
}

Task<> WinFinishPlayfieldState::OnStop(bool) {
  // Once a click has begun to leave, LeavePopup does the closing; without the check the window
  // would be closed twice.
  if (_popup && !_isLeaving) Finish::CloseLevelEndWindow(_popup).Forget();
  return {};
}

}  // namespace Features::Playfield
