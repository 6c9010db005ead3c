/*
 * Marks the playable cards that the simulated player should consider in a tick. The shared Execute
 * checks that the rule has playable cards and that no automatic play is pending, then calls the
 * rule's own UpdatePriority. Special rules mark through SetSpecialPriority, which also raises a
 * flag on the play field. The base rule stays out when it finds that flag, so it has to run after
 * the special ones; the clean-up systems remove flag and marks again.
 */
#include "playfield/simulator/PrioritySystems.h"

#include "ecs/ContextsExtensions.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Obstacles.h"
#include "playfield/core/ObstacleRules.h"
#include "playfield/data/Cards.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Simulator::Systems::PlayCard::Priority {

using Data::Cards::CardFaceType;

// PlayField is declared before Playable and is therefore already set when the group is requested;
// the parameter has been moved from by then.
UpdatePrioritySystem::UpdatePrioritySystem(Ref<PlayFieldContext> playField, const Common::Ecs::Matcher& kinds)
    : PlayField(std::move(playField)), Playable(PlayField->GetGroup(kinds.AllOf(M::AvailableToPlay))) {}

void UpdatePrioritySystem::Execute() {
  if (!Playable.IsEmpty() && !PlayField->isDisallowPlayerStepByLogic()) UpdatePriority();
}
// Rules call this while looping over Playable. That works because none of their matchers asks for
// PriorityCard, so a mark does not change the group.
void UpdatePrioritySystem::SetSpecialPriority(PlayFieldEntity& card) {
  PlayField->isPresentSpecialPlayableCard(true);
  card.isPriorityCard(true);
}

UpdatePriorityForBombSystem::UpdatePriorityForBombSystem(Ref<PlayFieldContext> playField)
    : UpdatePrioritySystem(std::move(playField), M::AllOf(M::TreeDepth, M::Bomb)) {}
void UpdatePriorityForBombSystem::UpdatePriority() {
  // Two passes are needed because bombs can tie: with 3, 2 and 2 moves left, both cards at 2 are
  // marked.
  int least = std::numeric_limits<int>::max();
  for (auto& card : Playable) least = std::min(least, card.bomb().LeftMovesToExplode);
  for (auto& card : Playable) {
    if (card.bomb().LeftMovesToExplode == least) SetSpecialPriority(card);
  }
}

UpdatePriorityForScrollingSystem::UpdatePriorityForScrollingSystem(Ref<PlayFieldContext> playField)
    : UpdatePrioritySystem(std::move(playField), M::AllOf(M::TreeDepth)) {}
void UpdatePriorityForScrollingSystem::UpdatePriority() {
  if (!Extensions::IsScrollingActive(*PlayField)) return;
  auto faceOf = [](const PlayFieldEntity& card) {
    return card.hasClassicCard() ? card.classicCard().CardFace : CardFaceType::NONE;
  };
  // The direction's sign turns the axis, so that the smaller value is left behind first either
  // way. For x of 2.0 and 2.5 that is 2.0 with direction 1, and 2.5 with -1.
  auto placeOf = [direction = float(PlayField->scrollDirection().Value)](const PlayFieldEntity& card) {
    return card.cardPosition().Position.x * direction;
  };
  // A card is passed over for one of its face that is left behind before it and lies as high or higher.
  auto isPassedOver = [&](const PlayFieldEntity& card) {
    for (auto& other : Playable) {
      // Cards without a ClassicCard share the face NONE and so compete with each other. The
      // minimum distance of 0.1 keeps a card from excluding itself, and two cards at nearly the
      // same place from excluding one another.
      if (!other.hasBigCard() && faceOf(other) == faceOf(card) && other.treeDepth().Value >= card.treeDepth().Value &&
          placeOf(card) - placeOf(other) >= 0.1f) {
        return true;
      }
    }
    return false;
  };
  for (auto& card : Playable) {
    if (card.hasBigCard() || !isPassedOver(card)) SetSpecialPriority(card);
  }
}

UpdatePriorityForValueChangerAndCodeBreakerCardSystem::UpdatePriorityForValueChangerAndCodeBreakerCardSystem(
    Ref<PlayFieldContext> playField)
    : UpdatePrioritySystem(std::move(playField), M::AllOf(M::TreeDepth)),
      _valueChangers(PlayField->GetGroup(M::AllOf(M::AvailableToPlay, M::TreeDepth, M::ValueChanger))),
      _normal(PlayField->GetGroup(M::AllOf(M::AvailableToPlay, M::TreeDepth, M::NormalCard))),
      _codeBreakers(PlayField->GetGroup(M::CodeBreaker)),
      _activeCodeBreakers(PlayField->GetGroup(M::AllOf(M::CodeBreaker).NoneOf(M::HiddenCard))) {}

void UpdatePriorityForValueChangerAndCodeBreakerCardSystem::UpdatePriority() {
  // A hidden code breaker is enough to let the rule go on, but BreaksCode compares only with those
  // that are not hidden.
  if (_valueChangers.IsEmpty() || _codeBreakers.IsEmpty()) return;
  bool isAnyBreaking = false;
  for (auto& card : Playable) {
    if (!BreaksCode(card)) continue;
    SetSpecialPriority(card);
    isAnyBreaking = true;
  }
  if (isAnyBreaking) return;
  for (auto& card : Playable) {
    // Value changers are held back only while a normal card is playable. Without one they are
    // marked too, as otherwise this rule might mark nothing at all.
    if (!card.hasValueChanger() || _normal.IsEmpty()) SetSpecialPriority(card);
  }
}
bool UpdatePriorityForValueChangerAndCodeBreakerCardSystem::BreaksCode(const PlayFieldEntity& card) const {
  for (auto& codeBreaker : _activeCodeBreakers) {
    for (auto* value : Extensions::GetLeftCardValues(codeBreaker)) {
      if (Extensions::CardValueEquals(card, *value)) return true;
    }
  }
  return false;
}

UpdatePriorityForSquirrelSystem::UpdatePriorityForSquirrelSystem(Ref<PlayFieldContext> playField)
    : UpdatePrioritySystem(std::move(playField), M::AllOf(M::Nut, M::UnblockStep)),
      _squirrels(PlayField->GetGroup(M::AllOf(M::TreeDepth, M::Squirrel))) {}
void UpdatePriorityForSquirrelSystem::UpdatePriority() {
  if (_squirrels.IsEmpty()) return;
  for (auto& nut : Playable) {
    // The lookup may give null, or an entity without TreeDepth; the nut then gets no mark. A
    // squirrel at depth 1 does not count either, one at 2 does.
    auto* squirrel = GetEntityWithId(*PlayField, nut.unblockStep().IndexEntityWithBlockCard);
    if (squirrel && squirrel->hasTreeDepth() && squirrel->treeDepth().Value > 1) SetSpecialPriority(nut);
  }
}

UpdatePriorityForFrogSystem::UpdatePriorityForFrogSystem(Ref<PlayFieldContext> playField)
    : UpdatePrioritySystem(std::move(playField), M::AllOf(M::TreeDepth, M::Lily)) {}
void UpdatePriorityForFrogSystem::UpdatePriority() {
  for (auto& card : Playable) SetSpecialPriority(card);
}

UpdatePriorityForBaseCardsSystem::UpdatePriorityForBaseCardsSystem(Ref<PlayFieldContext> playField)
    : UpdatePrioritySystem(std::move(playField), M::AllOf(M::TreeDepth)) {}
void UpdatePriorityForBaseCardsSystem::UpdatePriority() {
  // Without this exit every playable card would be marked, and the choice made by the special
  // rules would have no effect.
  if (PlayField->isPresentSpecialPlayableCard()) return;
  for (auto& card : Playable) card.isPriorityCard(true);
}

}  // namespace Features::Playfield::Simulator::Systems::PlayCard::Priority
