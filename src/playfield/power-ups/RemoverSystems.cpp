/*
 * Takes obstacles of one kind off the board for each remover that is enabled. The three
 * constructors supply the enabling flag, the holding flag and a matcher; the shared Execute checks
 * both flags and hands each match to the subclass's Remove.
 */
#include "playfield/power-ups/RemoverSystems.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::PowerUps {

static constexpr auto kInPlay = M::AllOf(M::PlayfieldCard, M::Opened).NoneOf(M::PlayedCard, M::UnplayableCard);

void RemoverSystem::Execute() {
  if (!_playField->Single(_enabled) || _playField->Single(_held)) return;
  // Remove makes an entity drop out of its own matcher, by losing the component or by gaining
  // HiddenCard, so later ticks meet only newcomers.
  for (auto& entity : _active) Remove(entity);
}

RemoveBombs::PowerUpRemoveBombSystem::PowerUpRemoveBombSystem(Ref<PlayFieldContext> playField)
    : RemoverSystem(std::move(playField), M::EnabledPowerUpRemoveBomb, M::BlockVisualApplyingPowerUpRemoveBomb,
                    kInPlay.AllOf(M::Bomb)) {}

// A code breaker that is out of the viewport or unplayable by scroll stays untouched until those
// flags go.
RemoveCodeBreakers::PowerUpRemoveCodeBreakerSystem::PowerUpRemoveCodeBreakerSystem(Ref<PlayFieldContext> playField)
    : RemoverSystem(std::move(playField), M::EnabledPowerUpRemoveCodeBreaker,
                    M::BlockVisualApplyingPowerUpRemoveCodeBreaker,
                    M::AllOf(M::CodeBreaker, M::CodeBreakerValues, M::CodeBreakerElementBreakingCardsIds)
                        .NoneOf(M::UnplayableCard, M::HiddenCard, M::OutOfViewport, M::UnplayableCardByScroll)) {}

RemoveValueChangers::PowerUpRemoveValueChangersSystem::PowerUpRemoveValueChangersSystem(Ref<PlayFieldContext> playField)
    : RemoverSystem(std::move(playField), M::EnabledPowerUpRemoveValueChanger,
                    M::BlockVisualApplyingPowerUpRemoveValueChanger, kInPlay.AllOf(M::ValueChanger)) {}

}  // namespace Features::Playfield::PowerUps
