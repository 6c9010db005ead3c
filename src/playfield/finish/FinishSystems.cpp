#include "playfield/finish/FinishSystems.h"

#include "common/random/WeightedPick.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Finish.h"
#include "ecs/components/Statistics.h"
#include "playfield/core/Stars.h"
#include "playfield/data/StarLogicConfiguration.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Finish {

FinishLevelWithWinSystem::FinishLevelWithWinSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _left(_playField->GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::HiddenCard))) {}
void FinishLevelWithWinSystem::Execute() {
  if (!_left.IsEmpty()) return;
  _playField->isPlayfieldCleared(true);
  _playField->isRequestFinish(true);
}

ProposeLooseSystem::ProposeLooseSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _stack(_playField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard, M::HiddenCard))),
      _board(_playField->GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::StackCard))),
      _blownAway(_playField->GetGroup(M::AllOf(M::PlayfieldCard, M::PlayedByWindmillCard).NoneOf(M::PlayedCard))) {}
void ProposeLooseSystem::Execute() {
  // A windmill that was the last card of the stack may still clear the board.
  bool isWindmillAtWork = !_blownAway.IsEmpty() || _playField->isPowerUpAnimationProcess();
  bool isOutOfMoves = _stack.IsEmpty() && !_playField->isRequestFinish() && !isWindmillAtWork;
  _playField->isProposeLoose(isOutOfMoves);
  if (!isOutOfMoves || _playField->isOutOfMovesTriggered()) return;
  _playField->isOutOfMovesTriggered(true);
  _playField->ReplacePlayfieldCardsAfterOutOfMovesTriggeredCount(_board.Count());
}

CalculateStarsOnFinishSystem::CalculateStarsOnFinishSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::RequestFinish).Added()}),
      _playField(playField),
      _random(std::move(random)),
      _unplayed(playField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard))) {}

void CalculateStarsOnFinishSystem::Execute(EntitySpan<PlayFieldEntity>) {
  auto& rules = *_playField->starLogicConfiguration().Value;
  float points = _playField->starPoints().Value;
  for (auto& card : _unplayed) points += float(rules.ScoreForCardLeft * (card.isWildCard() ? 2 : 1));
  if (_playField->isPlayfieldCleared()) {
    float least = Extensions::GetPointsForStar(*_playField, LeastStars(points));
    points += float(rules.ScoreForWinning);
    // A little more than needed, so that it doesn't look given.
    if (points < least) points = std::ceil(least * Common::NextFloat(*_random, 1, 1.05f));
  }
  _playField->ReplaceStarPoints(points);
  _playField->ReplaceStarsGained(Extensions::GetCurrentStarsCount(*_playField, points));
}

int CalculateStarsOnFinishSystem::LeastStars(float points) {
  bool usedWild = _playField->hasUsedCornerWildCardCount() && _playField->usedCornerWildCardCount().Value > 0;
  bool usedPlus5 = _playField->hasUsedPlus5Count() && _playField->usedPlus5Count().Value > 0;
  if (!usedWild && !usedPlus5) return 1;
  auto& rules = *_playField->starLogicConfiguration().Value;
  auto progress = Extensions::GetProgressPerStar(*_playField, points);
  if (progress[2] >= rules.BoostToThreeStarsThreshold) return 3;
  return progress[1] >= rules.BoostToTwoStarsThreshold ? 2 : 1;
}

}  // namespace Features::Playfield::Finish
