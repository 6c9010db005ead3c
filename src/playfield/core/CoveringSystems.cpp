/*
 * Finds which card covers which by comparing the lying cards in pairs, and from that how high each
 * card lies. The covering is written to the cards as two lists of ids, LockedByCards for those
 * above and LocksCards for those beneath. Each step answers a request flag, and the covering sets
 * the flag for the depth, so it has to run first. The last comparison is kept and used again while
 * nothing has moved.
 */
#include "playfield/core/CoveringSystems.h"

#include "common/geometry/CardGeometry.h"
#include "ecs/ContextsExtensions.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {

Cards::InitializeLockedCardsSystem::InitializeLockedCardsSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _lying(_playField->GetGroup(M::AllOf(M::Vertices, M::CardPosition, M::CardSize, M::CardSortingOrder)
                                      .NoneOf(M::PlayedCard, M::HiddenCard))) {}

void Cards::InitializeLockedCardsSystem::Execute() {
  if (!_playField->isRequestUpdateLockedCards()) return;
  CalculateLockedCardsStatus();
  _playField->isRequestUpdateLockedCards(false);
  _playField->isRequestUpdateCardsDepthOrder(true);
}

void Cards::InitializeLockedCardsSystem::CalculateLockedCardsStatus() {
  size_t count = size_t(_lying.Count()), next = 0;
  // The old result holds only if there are as many cards as before and each has the same place at
  // the same position in the group.
  bool isKnown = _piles.size() == count;
  _piles.resize(count);
  for (auto& card : _lying) {
    auto& pile = _piles[next++];
    Place at{card.id().Id, card.cardSortingOrder().Value, card.cardPosition().Position, card.cardSize().Size,
             card.vertices().Value};
    // Compared before pile.At is overwritten. There is no early exit, since every pile must take
    // its new place even after the first difference.
    isKnown &= at == pile.At;
    pile.Card = &card;
    pile.At = at;
  }
  // This is the costly part: 40 cards make 780 pairs.
  if (!isKnown) Compare(_piles);
  // Written even when the comparison was skipped, as the piles may now point to other entities. An
  // empty list becomes an absent component, which is what UpdateTreeDepthSystem asks for.
  for (auto& [card, at, lockedBy, locks] : _piles) {
    if (!lockedBy.empty()) {
      card->ReplaceLockedByCards(lockedBy);
    } else if (card->hasLockedByCards()) {
      card->RemoveLockedByCards();
    }
    if (!locks.empty()) {
      card->ReplaceLocksCards(locks);
    } else if (card->hasLocksCards()) {
      card->RemoveLocksCards();
    }
  }
}

void Cards::InitializeLockedCardsSystem::Compare(std::span<Pile> piles) {
  for (auto& pile : piles) {
    pile.LockedBy.clear();
    pile.Locks.clear();
  }
  for (size_t i = 0; i < piles.size(); ++i) {
    for (size_t j = 0; j < i; ++j) {
      Pile *upper = &piles[i], *lower = &piles[j];
      const Place &a = upper->At, &b = lower->At;
      // Cards of equal order do not cover each other, whether they touch or not; testing the order
      // first saves the collision test.
      if (a.Order == b.Order || !Tools::MathUtilities::MathUtility::IsCollisionWithCard(
                                    a.Position, a.Size, a.Vertices, b.Position, b.Size, b.Vertices)) {
        continue;
      }
      // For orders 2 and 5, the card with 5 ends up as upper: its id goes to LockedBy of the
      // other, and the other's id to its Locks.
      if (a.Order < b.Order) std::swap(upper, lower);
      lower->LockedBy.push_back(upper->At.Id);
      upper->Locks.push_back(lower->At.Id);
    }
  }
}

Depth::UpdateTreeDepthSystem::UpdateTreeDepthSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _unplayed(_playField->GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard))) {}

void Depth::UpdateTreeDepthSystem::Initialize() {
  // All are reset before any is raised. -1 is below every real depth, so the first visit always
  // gets through, even with 0.
  for (auto& card : _unplayed) card.ReplaceTreeDepth(-1);
  for (auto& card : _unplayed) {
    if (!card.hasLocksCards()) Raise(card, 0);
  }
}
void Depth::UpdateTreeDepthSystem::Execute() {
  if (!_playField->isRequestUpdateCardsDepthOrder()) return;
  Initialize();
  _playField->isRequestUpdateCardsDepthOrder(false);
}

// What lies on a card that is high enough already was raised with it: following every way up would take for ever in
// thick piles.
void Depth::UpdateTreeDepthSystem::Raise(PlayFieldEntity& card, int depth) {
  // Say B lies on A, and C on both. C may be reached from A with 1 and from B with 2; the higher
  // one wins in either order, and a later visit with 1 ends here.
  if (card.treeDepth().Value >= depth) return;
  card.ReplaceTreeDepth(depth);
  if (!card.hasLockedByCards()) return;
  for (int id : card.lockedByCards().EntitiesCreationIndex) {
    auto& above = *GetEntityWithId(*_playField, id);
    // A played card was not reset with the others, so its depth is left as it is.
    if (!above.hasPlayedCard()) Raise(above, depth + 1);
  }
}

}  // namespace Features::Playfield
