/*
 * Checks at the end of each tick whether the simulated game is over and, if so, gathers the card
 * counts, prizes and stars from the play field and sends them up as one event.
 * PlayfieldEcsSimulator takes that event, which ends its loop. A second system supplies prices
 * where the play field has none.
 */
#include "playfield/simulator/SessionSystems.h"

#include "common/rewards/Transactions.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Finish.h"
#include "playfield/core/LevelRewards.h"
#include "playfield/simulator/SimulatorResultEvent.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Simulator::Systems {

EndSimulationSessionSystem::EndSimulationSessionSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _unplayedPlayfieldCards(_playField->GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::HiddenCard))),
      _unplayedStackCards(_playField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard, M::HiddenCard))),
      _pulledCards(_playField->GetGroup(M::AllOf(M::RequestAutoplayCard, M::ConnectedCardId))) {}

void EndSimulationSessionSystem::Cleanup() {
  // The equality logs the error once. IsCompleted tests the same limit with >=, so the game ends
  // in this very tick with the counts as they stand, and a stuck game cannot run forever.
  if (++_countEcsUpdates == MaxCountEcsUpdateCycles) Logger().Error("Overflow countEcsUpdates");
  if (!IsCompleted()) return;
  SimulatorResultEvent result;
  result.IsSucceed = _playField->isPlayfieldCleared();
  result.NumberOfPlayfieldCardsOnEnd = _unplayedPlayfieldCards.Count();
  result.NumberOfStackCardsOnEnd = _unplayedStackCards.Count();
  result.IsBombFinished = _playField->isBombFinish();
  result.NumberOfTicks = _countEcsUpdates;
  result.PrizePlayfieldCardsPlayed = Extensions::PlayedPlayfieldCardReward(*_playField);
  result.PrizeStackCardsLeft = Extensions::UnplayedStackCardReward(*_playField);
  result.PrizeStreaks = Extensions::StreakCreditsReward(*_playField) + Extensions::StreakTreasureReward(*_playField);
  // Without this component the result keeps its default for Stars.
  if (_playField->hasStarsGained()) result.Stars = _playField->starsGained().Value;
  BubbleEvent(result);
}

bool EndSimulationSessionSystem::IsCompleted() const {
  if (_countEcsUpdates >= MaxCountEcsUpdateCycles || !CanDoNextStep()) return true;
  // A bomb or an unsolvable code does not end the game while a connected card still waits for its
  // automatic play.
  return (_playField->isBombFinish() || _playField->isCodeBreakerUnsolvable()) && _pulledCards.IsEmpty();
}
/// Where nothing is left to do, moves of the rules may still be pending.
bool EndSimulationSessionSystem::CanDoNextStep() const {
  bool isOver = _playField->isPlayfieldCleared() || _playField->isNoPlayableCards();
  return !isOver || _playField->isDisallowPlayerStepByLogic();
}

MockupPricesSystem::MockupPricesSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _cachedPrice(std::make_shared<Common::PriceWithAmount>(Common::RewardSkuId::Undefined, 0)) {}
void MockupPricesSystem::Execute() {
  // A price that is already set stays. Otherwise both components are given the one object made in
  // the constructor, with amount 0, so no new price is created per tick.
  if (!_playField->hasPlus5Price()) _playField->SetPlus5Price(_cachedPrice);
  if (!_playField->hasCornerWildPrice()) _playField->SetCornerWildPrice(_cachedPrice);
}

}  // namespace Features::Playfield::Simulator::Systems
