/*
 * Marks the face-up cards under mice and squirrels as unplayable and frees them again once no
 * visible hunter lies directly on them. On each Execute the system walks the hunters of one kind,
 * and every face-up card they lock looks back up through its own lockers to settle its flag.
 */
#include "playfield/animals/Hunters.h"

#include "ecs/components/Cards.h"
#include "playfield/core/EntitiesWithId.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
namespace Extensions::HunterExtension {

// The upper card has the greater depth and the gap must be exactly one: 5 over 4 counts, 5 over 3
// does not.
bool IsDirectChild(const PlayFieldEntity& potentialParent, const PlayFieldEntity& potentialChild) {
  return potentialParent.treeDepth().Value - potentialChild.treeDepth().Value == 1;
}

static bool IsHeldByHunter(const PlayFieldContext& playField, const PlayFieldEntity& card) {
  if (!card.hasLockedByCards()) return false;
  return std::ranges::any_of(
      GetEntitiesWithId(playField, card.lockedByCards().EntitiesCreationIndex), [&](auto* above) {
        return (above->isMouse() || above->isSquirrel()) && !above->isHiddenCard() && IsDirectChild(*above, card);
      });
}

// The card asks all hunters above it: two may share it, and a dropped wild card may have come in between.
void CheckPlayabilityCardsUnderHunter(PlayFieldContext& playField, const PlayFieldEntity& hunter) {
  for (auto* card : GetEntitiesWithId(playField, hunter.locksCards().EntitiesCreationIndex)) {
    if (card->isAlwaysShowFront()) card->isUnplayableCardByHunter(IsHeldByHunter(playField, *card));
  }
}

void LeaveOut(PlayFieldEntity& card) {
  card.isHiddenCard(true);
  // Without its kind flag the card drops out of the groups that look for mice, cheeses or
  // squirrels.
  for (auto flag :
       {M::Mouse, M::Cheese, M::Squirrel, M::PlayfieldCard, M::PresentVisuallyOnPlayfield, M::VisibleCardView}) {
    card.SetFlag(flag, false);
  }
}

}  // namespace Extensions::HunterExtension

// Hidden hunters are not excluded: the pass over a hunter that has just been hidden is what sets
// its cards' flag back to false.
CheckPlayabilityCardsUnderHunterSystem::CheckPlayabilityCardsUnderHunterSystem(Ref<PlayFieldContext> playField,
                                                                               Common::Ecs::Kind animal)
    : _playField(std::move(playField)), _hunters(_playField->GetGroup(M::AllOf(animal, M::LocksCards))) {}
void CheckPlayabilityCardsUnderHunterSystem::Execute() {
  for (auto& hunter : _hunters) Extensions::HunterExtension::CheckPlayabilityCardsUnderHunter(*_playField, hunter);
}

}  // namespace Features::Playfield
