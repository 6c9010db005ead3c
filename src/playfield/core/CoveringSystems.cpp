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

static bool IsCollision(const PlayFieldEntity& a, const PlayFieldEntity& b) {
  return Tools::MathUtilities::MathUtility::IsCollisionWithCard(a.cardPosition().Position, a.cardSize().Size,
                                                                a.vertices().Value, b.cardPosition().Position,
                                                                b.cardSize().Size, b.vertices().Value);
}

void Cards::InitializeLockedCardsSystem::CalculateLockedCardsStatus() {
  size_t count = 0;
  for (auto& card : _lying) {
    if (count == _piles.size()) _piles.emplace_back();
    auto& pile = _piles[count++];
    pile.Card = &card;
    pile.LockedBy.clear();
    pile.Locks.clear();
  }
  std::span piles(_piles.data(), count);
  for (size_t i = 0; i < count; ++i) {
    for (size_t j = 0; j < i; ++j) {
      Pile *upper = &piles[i], *lower = &piles[j];
      int above = upper->Card->cardSortingOrder().Value, below = lower->Card->cardSortingOrder().Value;
      if (above == below || !IsCollision(*upper->Card, *lower->Card)) continue;
      if (above < below) std::swap(upper, lower);
      lower->LockedBy.push_back(upper->Card->id().Id);
      upper->Locks.push_back(lower->Card->id().Id);
    }
  }
  for (auto& [card, lockedBy, locks] : piles) {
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

Depth::UpdateTreeDepthSystem::UpdateTreeDepthSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _unplayed(_playField->GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard))) {}

void Depth::UpdateTreeDepthSystem::Initialize() {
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
  if (card.treeDepth().Value >= depth) return;
  card.ReplaceTreeDepth(depth);
  if (!card.hasLockedByCards()) return;
  for (int id : card.lockedByCards().EntitiesCreationIndex) {
    auto& above = *GetEntityWithId(*_playField, id);
    if (!above.hasPlayedCard()) Raise(above, depth + 1);
  }
}

}  // namespace Features::Playfield
