/*
 * Steps the dice number on the button one by one toward the balance, and has a filled energy bar
 * converted. OnInitialize sets the number and the bar without a count, then subscribes to the
 * updates. These lead to FollowBalance, which replaces a running count with a new one. Both share
 * _currentDiceCount, so the new one starts from the number on show.
 */
#include "events/dice/canvas/DiceQuestBoardCounterController.h"

namespace Features::DiceQuest {

int ShownDice(const DiceQuestDataProviderService& data, const Common::DiceQuestPlayerData& player) {
  auto config = data.EventConfig();
  // With 5 start dice and a balance of 7 the button shows 2 until the kit is collected, then 7. A
  // balance of 3 shows 0, not -2.
  int keptBack = config && !player.StarterKitCollected ? std::max(config->StartDiceAmount, 0) : 0;
  return std::max(data.UserProgress().DiceBalance - keptBack, 0);
}

Task<> DiceQuestBoardCounterController::OnInitialize(CancellationToken) {
  auto player = DicePlayerOf(*_use.Player);
  auto config = _use.Data->EventConfig();
  _currentDiceCount = _targetDiceCount = ShownDice(*_use.Data, player);
  Button().SetAmount(_currentDiceCount);
  Button().UpdateButtonState(_currentDiceCount < 1);
  auto& bar = Button().EnergyBar();
  bar.SetBarSize(config ? config->BarSize : 1);
  bar.SetEnergy(player.Energy);

  Listen(bar.BarFilled, &DiceQuestBoardCounterController::OnBarFilled);
  Listen(_use.Monitor->DiceBalanceUpdated, &DiceQuestBoardCounterController::FollowBalance);
  Listen(_use.Monitor->EnergyUpdated,
         [this] { Button().EnergyBar().UpdateEnergy(DicePlayerOf(*_use.Player).Energy, GetCancellationToken()); });
  // Collecting the kit changes the shown number even when the balance stays the same. hasKit lives
  // on between calls, so other updates of the player start nothing here.
  Listen(_use.Player->OnUpdated, [this, hasKit = player.StarterKitCollected](auto&) mutable {
    bool hasNow = DicePlayerOf(*_use.Player).StarterKitCollected;
    if (std::exchange(hasKit, hasNow) != hasNow) FollowBalance();
  });
  return {};
}

void DiceQuestBoardCounterController::OnBarFilled() {
  _use.Sounds->Play(DiceQuestAudio::BarFilled);
  _use.Energy->Convert();
}

void DiceQuestBoardCounterController::FollowBalance() {
  int target = ShownDice(*_use.Data, DicePlayerOf(*_use.Player));
  if (std::exchange(_targetDiceCount, target) == target) return;
  // The old count may be in the middle of a step. It finishes that step, sees its cancelled token
  // and leaves the number alone.
  std::exchange(_count, CancellationSource::Linked({GetCancellationToken()})).Cancel();
  Count(_count.Token()).Forget();
}

Task<> DiceQuestBoardCounterController::Count(CancellationToken token) {
  Engine::Link<DiceQuestRollDiceButtonView> button = Button();
  int target = _targetDiceCount;
  // 4 dice take 0.25 s each, 30 take 0.1 s each. The 1 avoids a division by zero when the new
  // target is the number already shown.
  float seconds = StepTime(std::max(std::abs(target - _currentDiceCount), 1));
  if (target > _currentDiceCount) {
    button->PlayCollectDice();
    _use.Sounds->Play(DiceQuestAudio::RollAccumulation);
  }
  button->SetIsCountUpdateInProgress(true);
  while (_currentDiceCount != target && !token.IsCancelled()) {
    _currentDiceCount += target > _currentDiceCount ? 1 : -1;
    _use.Sounds->Play(DiceQuestAudio::RollAccumulationCounter, 0.2);
    co_await button->UpdateDiceCount(_currentDiceCount, seconds);
  }
  if (token.IsCancelled()) co_return;  // the next count goes on from here
  // Only a count that wasn't cancelled unlocks the button. A replaced one leaves it locked for its
  // successor.
  button->SetIsCountUpdateInProgress(false);
  button->UpdateButtonState(_currentDiceCount < 1);
}

}  // namespace Features::DiceQuest
