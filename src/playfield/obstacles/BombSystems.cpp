/*
 * Counts bombs down with the player's moves and ends the level when one runs out. The countdown
 * marks a bomb as exploded, and that mark triggers the finishing system. Playing a bomb's card
 * takes the bomb off it, which ends its count.
 */
#include "playfield/obstacles/BombSystems.h"

#include "ecs/components/CardAddons.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "playfield/data/PlayfieldStates.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Bomb {

BombCountDownSystem::BombCountDownSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _ticking(_playField->GetGroup(
          M::AllOf(M::Bomb, M::PlayfieldCard, M::Opened).NoneOf(M::PlayedCard, M::UnplayableCard))) {}

void BombCountDownSystem::Execute() {
  // Without a regular card played, the bombs keep their count.
  if (!_playField->isRegularCardPlayed()) return;
  for (auto& card : _ticking) {
    card.isRequestCreateUndoStep(true);  // first: it records the count as it is now
    auto [start, left] = card.bomb();
    card.ReplaceBomb(start, left - 1);
    // Tests the count from before the step: 3 becomes 2 quietly, 1 becomes 0 and explodes. A bomb
    // already at 0 is not marked again.
    if (left == 1) card.isExplodedBomb(true);
  }
}

RemovePlayedBombSystem::RemovePlayedBombSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PlayedCard, M::Bomb).Added()}) {}

void RemovePlayedBombSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) card.RemoveBomb();
}

BombExplodeFinishSystem::BombExplodeFinishSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::ExplodedBomb).Added()}),
      _playField(playField),
      _cornerWilds(playField->GetGroup(
          M::AllOf(M::CornerWildCard, M::CardView, M::CardCancellationTokenSource).NoneOf(M::PlayedCard))) {}

void BombExplodeFinishSystem::Execute(EntitySpan<PlayFieldEntity> bombs) {
  // An ending already requested keeps its own explosion type and finish flags.
  if (_playField->isRequestFinish()) return;
  _playField->ReplacePlayfieldExplosionType(Data::PlayfieldExplosionType::Suicide);
  _playField->isRequestFinish(true);
  _playField->isBombFinish(true);
  // Several bombs may explode together; the first gives the position, and all of them get the
  // resistance below.
  _playField->ReplaceFlyoutPosition(glm::vec3(bombs[0].cardPosition().Position, 0));
  for (auto& card : bombs) card.isCardExplodeResistance(true);
  for (auto& card : _cornerWilds) card.isCardExplodeResistance(true);
}

}  // namespace Features::Playfield::Bomb
