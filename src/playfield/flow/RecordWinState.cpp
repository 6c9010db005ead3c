#include "playfield/flow/RecordWinState.h"

#include "base/FrameLoop.h"
#include "common/player/queries/PlayerQueries.h"
#include "playfield/flow/LevelListeners.h"
#include "playfield/flow/PlayfieldStateMachine.h"

namespace Features::Playfield {

Task<StackInstruction> RecordWinState::RunningForResult(CancellationToken token) {
  co_await NextFrame(token);  // the level's systems still read the record of the level in play
  TellListeners(_use.Listeners, &ILevelListener::OnLevelWon, Payload());
  UpdatePlayerDataByWon();
  if (_use.Start->IsProgressLevel()) co_await Children().Run(_use.CheckLevelUp, _use.Player->Get()->LevelIndex);
  _use.Save->RequestSave();
  co_return GoBack();
}

void RecordWinState::UpdatePlayerDataByWon() {
  Update(*_use.Player, [this](auto& player) {
    player.LastLevelLost = false;
    Common::IncrementLevelsWonSinceLastSupportHelpingHand(player);
    Common::DecrementEasierLevels(player);
    Common::DecrementProgressLevelsDrawWinningGames(player);
    PlayfieldStateMachine::Of(*this).StarsBeforeWin = _use.WinBehaviour->GetOldStarsCount(*_use.LevelIndex);
    _use.WinBehaviour->UpdateLevelProperty(*_use.LevelIndex, Payload());
    _use.Purchases->IncrementLevelsWonSinceLastPurchase();
  });
  _use.Crops->Update(_use.Crops->Get());
}

}  // namespace Features::Playfield
