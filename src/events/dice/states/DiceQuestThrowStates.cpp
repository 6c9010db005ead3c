/*
 * Carries one throw from the online check to the prizes. The roll state plays the die's animation
 * around the request to the service, then hands the face and the starting tile to the marker state
 * as payload. That state walks the token, collects and shows what the tile gives, runs the jackpot
 * lesson, and goes on to the task reward or back to the board.
 */
#include "events/dice/states/DiceQuestThrowStates.h"

#include "base/WhenAll.h"
#include "tutorials/core/RunLesson.h"

namespace Features::DiceQuest {

Task<StackInstruction> DiceQuestRollDiceState::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  if (!_use.Online->IsOnline()) {
    _use.Errors->NoInternetConnection();
    co_return BackToBoard();
  }
  auto before = _use.Data->UserProgress();
  // A result outside 1 to FacesCount counts as unknown. A 0, for example, leads to a status update
  // instead of a roll.
  bool isThrowKnown = before.NextThrowResult >= 1 && before.NextThrowResult <= RollingDiceView::FacesCount;
  if (_use.Service->IsPlaceUnknown() || !isThrowKnown) {
    auto asked = co_await _use.Service->UpdateDiceQuestStatus(token);
    if (!asked.IsCompleted) _use.Errors->NetworkError();
    co_return BackToBoard();  // where the token may stand elsewhere now
  }

  _use.Sounds->Play(DiceQuestAudio::DiceRolling, 0.3);
  auto& die = *_use.Board->View().RollingDice;
  // Started ahead of the request and awaited after it, even when the throw fails, so the die is
  // hidden only once its roll has ended.
  auto roll = die.RollDice(before.NextThrowResult);
  auto thrown = co_await _use.Service->ThrowDice(token);
  co_await std::move(roll);
  token.ThrowIfCancelled();
  if (!thrown.IsCompleted) {
    die.HideDice().Forget();
    _use.Errors->NetworkError();
    co_return BackToBoard();
  }
  // Both values were read before the throw, so the walk starts from the tile where the token stood
  // then.
  co_return GoTo(_use.Marker).Forward().WithPayload({before.NextThrowResult, before.TileId});
}

Task<StackInstruction> DiceQuestPlayerMarkerState::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  co_await _use.Board->Walk(Payload().StartTile, Payload().ThrowResult, token);
  _use.Board->View().RollingDice->HideDice().Forget();

  if (auto won = _use.Data->CollectableRewards(DiceQuestRewardType::TILE_REWARD); !won.empty()) {
    if (!co_await _use.Prizes->WaitToCollect(token)) {
      _use.Errors->CannotCall(_use.Prizes->IsOnline());
      co_return BackToBoard();
    }
    auto collected = co_await _use.Prizes->Collect(won, Common::SkuChangeSource::DiceQuestTile, token);
    if (!collected.IsCompleted) {
      _use.Errors->NetworkError();
      co_return BackToBoard();
    }
    // Collected first and shown afterwards, one reward at a time: a cancel here cuts short the
    // show, not the collecting.
    for (auto& prize : collected.Paid) {
      for (auto& reward : _use.Prizes->Convert(prize.Rewards)) {
        co_await _use.Board->CollectTileReward(prize.TileId, reward, token);
        token.ThrowIfCancelled();
      }
    }
  }
  co_await Common::Tutorial::HoweverItEnds(Children().RunToDispose(_use.JackpotTutorial, {}, {.Token = token}), token);
  if (!_use.Data->HasRewards(DiceQuestRewardType::TASK_REWARD)) co_return BackToBoard();
  co_return GoTo(_use.TaskReward).Forward().WithoutPayload();
}

}  // namespace Features::DiceQuest
